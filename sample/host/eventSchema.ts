const object = (path: string) => ({ context: 'list_item', path });
const goal = { context: 'app', path: 'currentGoal.name', default: 'NA' };

/** The UI events that the host wants, by screen, UI key and interaction. */
const schema = {
  SyllabusTopicGroupScreen: {
    topic_group_card: {
      onclick: [
        {
          name: 'Syllabus - Topic Group Clicked',
          sdk: 'segment',
          data: { Goal: goal, 'Topic Group': object('name'), 'No of Courses': object('total_count') },
        },
      ],
    },
  },
  ZelraSubscriptionCourseScreen: {
    share: { onclick: [{ name: 'Course - Share Clicked', data: { Goal: goal, Course: object('name') } }] },
  },
};

/** The host's bridge sends a long text in chunks. */
export function eventSchemaPieces(): readonly string[] {
  const text = JSON.stringify(schema);
  const middle = text.length / 2;
  return [text.slice(0, middle), text.slice(middle)];
}
