import { type Course, courses, specialClasses, testSeries } from './courses';
import {
  type CourseCollection,
  courseCollections,
  type FreeCourse,
  type FreeLesson,
  freeCourses,
} from './freeContent';
import { type Goal, goals } from './goals';
import { educators, type Person } from './people';
import { choices } from './random';
import { type ScheduleItem, scheduleOf } from './schedule';

/** What an educator posted into a goal's feed, with the server's code of its kind. */
export type Story = {
  readonly uid: string;
  readonly goal: Goal;
  readonly author: Person;
  readonly message: string;
  readonly hours_ago: number;
  readonly reactions_count: number;
  readonly comments_count: number;
  readonly share_count: number;
} & (
  | { readonly object_type: 0 }
  | { readonly object_type: 4; readonly object: FreeCourse | Course }
  | { readonly object_type: 5; readonly object: FreeLesson }
  | { readonly object_type: 6 | 7; readonly object: ScheduleItem }
  | { readonly object_type: 8; readonly object: CourseCollection }
  | { readonly object_type: 17; readonly object: { readonly name: string } }
  | {
      readonly object_type: 13;
      readonly object: { readonly question: string; readonly answers: readonly string[] };
    }
);

const MESSAGES = [
  'New today. Tell me in the comments which part I should explain again.',
  'Many of you asked for this one. Watch it before Sunday’s test!',
  'बहुत सारे विद्यार्थियों ने यह विषय माँगा था। देखिए और अपने प्रश्न लिखिए।',
  'Ten minutes that save you an hour of revision.',
  '',
];

const THOUGHTS = [
  'Small steps every day beat one long night before the exam. What did you finish today?',
  'Office hours are back: bring one question that nobody could answer for you.\n\nI read all of them.',
  'Results are out. Congratulations to everybody who kept going!',
];

const POLLS = [
  {
    question: 'How many hours do you study on a normal day?',
    answers: ['Up to 2', '3 to 5', '6 to 8', 'More'],
  },
  { question: 'Which subject needs more practice?', answers: ['The first', 'The second', 'All of them'] },
];

function makeStories(goal: Goal): Story[] {
  const ofGoal = freeCourses.filter((course) => course.goal === goal);
  const lists = courseCollections.filter((list) => list.goal === goal);
  const ofPlan = (list: readonly Course[]) => list.filter((course) => course.goal === goal);
  const firstItems = (list: readonly Course[]) =>
    ofPlan(list)
      .slice(0, 2)
      .flatMap((one) => scheduleOf(one)[0] ?? []);
  const contents = [
    ...ofPlan(courses)
      .slice(0, 4)
      .flatMap((object) =>
        object.authors.slice(0, 1).map((author) => ({ object_type: 4 as const, object, author })),
      ),
    ...firstItems(specialClasses).map((object) => ({ object_type: 6 as const, object })),
    ...firstItems(testSeries).map((object) => ({ object_type: 7 as const, object })),
    ...ofGoal.map((object) => ({ object_type: 4 as const, object, author: object.author })),
    ...ofGoal.flatMap(({ lessons, author }) =>
      lessons.slice(0, 1).map((object) => ({ object_type: 5 as const, object, author })),
    ),
    ...lists.map((object) => ({ object_type: 8 as const, object, author: object.author })),
    ...POLLS.map((object) => ({ object_type: 13 as const, object })),
    ...THOUGHTS.map((message) => ({ object_type: 0 as const, message })),
  ];
  const order = choices(`feed of ${goal.uid}`).some(contents, contents.length);
  return order.map((content, index) => {
    const uid = `STO${goal.uid}${String(index + 1).padStart(3, '0')}`;
    const chosen = choices(uid);
    return {
      uid,
      goal,
      author: chosen.one(educators),
      message: chosen.one(MESSAGES),
      hours_ago: index * 5 + chosen.whole(0, 4),
      reactions_count: chosen.whole(0, 4000),
      comments_count: chosen.whole(0, 120),
      share_count: chosen.whole(0, 90),
      ...content,
    };
  });
}

const stories = new Map(goals.map((goal) => [goal.uid, makeStories(goal)]));

export const storiesOf = (goalUid: string): readonly Story[] => stories.get(goalUid) ?? [];
