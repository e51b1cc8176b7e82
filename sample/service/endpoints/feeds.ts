import * as at from '@kovani/app/services/endpoints/feeds';
import { storyRecord } from '../records/freeContent';
import { nodeRecord } from '../records/goals';
import { personRecord } from '../records/people';
import { findCourse } from '../world/courses';
import { educators, educatorsOf } from '../world/people';
import { type Story, storiesOf } from '../world/stories';
import { type Ask, type Endpoint, found, get, page, patch, post, Refusal, remove } from './endpoint';
import { goalIn } from './goals';

interface FeedItem {
  readonly type: string;
  readonly data: () => unknown;
}

/** The free feed of a goal: stories, and between them the goal's topics, educators and the plan's poster. */
function goalFeed(ask: Ask) {
  const goal = goalIn(ask);
  const items: FeedItem[] = storiesOf(goal.uid).map((story) => ({
    type: 'story',
    data: () => storyRecord(ask, story),
  }));
  const topics = goal.children.flatMap(({ children }) => children);
  items.splice(2, 0, { type: 'topology', data: () => topics.map((topic) => nodeRecord(ask, topic)) });
  const teachers = goal.subjects.flatMap(educatorsOf);
  items.splice(5, 0, {
    type: 'recommended_educators',
    data: () => [...new Set(teachers)].map((educator) => personRecord(ask, educator)),
  });
  if (goal.offer.is_zelra_available) items.splice(8, 0, { type: 'zelra_masthead', data: () => null });
  return page(ask, items, ({ type, data }) => ({ type, data: data() }), 7);
}

function storyIn(ask: Ask<unknown>): Story {
  const uid = ask.value('story');
  return found(
    storiesOf(uid.slice(3, -3)).find((story) => story.uid === uid),
    uid,
  );
}

/** Keeps what an educator published and gives its uid. */
function keep({ state, body }: Ask<unknown>, kind: 'STR' | 'POL') {
  const uid = `${kind}OWN${state.answers.size + 1}`;
  state.answers.set(uid, body);
  return { uid };
}

export const feedEndpoints: readonly Endpoint[] = [
  get(at.goalFeedPath(':goal'), goalFeed),
  get(at.homeFeedPath(), (ask) => {
    const all = [...ask.state.followedGoals].flatMap(storiesOf);
    return page(ask, all, (story) => ({ type: 'story', data: storyRecord(ask, story) }));
  }),
  get(at.updatesSeenPath(':channel'), ({ state, value }) => ({
    is_unread: !state.readNotifications.has(value('channel')),
  })),
  get(at.followedChannelsPath(':goal'), (ask) => {
    const { subjects } = goalIn(ask);
    return educators
      .filter(({ username }) => ask.state.followedEducators.has(username))
      .filter((educator) => educator.subjects.some((name) => subjects.includes(name)))
      .map((educator) => ({
        uid: `CHN${educator.uid.slice(3)}`,
        user: personRecord(ask, educator),
        has_new_story: true,
      }));
  }),
  post(at.pollAnswerPath(), { q_uid: 'text', answer_rank: 'number' }, ({ body, state }) => {
    state.answers.set(body.q_uid, body.answer_rank);
    return { success: true };
  }),
  post(at.storyLikePath(':story'), { is_liked: 'flag' }, (ask) => {
    const { uid } = storyIn(ask);
    if (ask.body.is_liked) ask.state.likedStories.add(uid);
    else ask.state.likedStories.delete(uid);
    return { success: true };
  }),

  get(at.storiesPath(':channel'), (ask) => {
    const channel = ask.value('channel');
    const course = found(findCourse(channel.replace('CHN', 'CRS')), channel);
    ask.state.readNotifications.add(channel);
    const [author = educators[0]] = course.authors;
    const texts = storiesOf(course.goal.uid).filter(({ object_type }) => object_type === 0);
    return page(ask, texts, (story) => storyRecord(ask, author ? { ...story, author } : story));
  }),
  post(
    at.storiesPath(':channel'),
    { message: 'text', object_type: 'number', object_meta: 'text?', scheduled_at: 'number?' },
    (ask) => {
      const { message, object_meta } = ask.body;
      const channel = ask.value('channel');
      found(
        educators.find(({ uid }) => uid === channel),
        channel,
      );
      if (!message.trim() && !object_meta) throw new Refusal(400, 'A story needs a text or an attachment');
      return keep(ask, 'STR');
    },
  ),
  patch(at.storyPath(':story'), { message: 'text' }, ({ state, value, body }) => {
    state.answers.set(value('story'), body);
    return { uid: value('story') };
  }),
  remove(at.storyPath(':story'), () => ({ success: true })),
  post(at.pollPath(), { questions: 'list' }, (ask) => {
    if (ask.body.questions.length === 0) throw new Refusal(400, 'A poll needs a question');
    return keep(ask, 'POL');
  }),
];
