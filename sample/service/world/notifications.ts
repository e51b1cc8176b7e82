import { courses, specialClasses, testSeries } from './courses';
import { freeCourses } from './freeContent';
import { goals } from './goals';
import { educators, type Person } from './people';
import { scheduleOf } from './schedule';

/** A message to the learner; its texts are HTML. */
export interface Notification {
  readonly id: string;
  readonly type: string;
  readonly title: string;
  readonly body: string;
  readonly hours_ago: number;
  /** The parts of the app's address that it opens, and what follows them. */
  readonly path: readonly string[];
  readonly query?: string;
  readonly state?: 'not_started' | 'started' | 'ended';
  readonly educator?: Person;
  readonly button?: string;
  /** Belongs to the learner's plan. */
  readonly is_of_plan: boolean;
}

type Draft = Omit<Notification, 'id' | 'hours_ago' | 'is_of_plan' | 'educator'>;

const STATES = ['started', 'not_started', 'ended'] as const;
const STATE_TEXTS = { started: 'has begun', not_started: 'begins in an hour', ended: 'is over' };

function reminders(type: string, what: string, title: string, path: readonly string[]): Draft[] {
  return STATES.map((state) => ({
    type,
    title: `${what} <b>${title}</b> ${STATE_TEXTS[state]}`,
    body: state === 'ended' ? 'You can still catch up.' : 'See you there!',
    path,
    state,
  }));
}

function drafts(): Draft[] {
  const [goal] = goals;
  const [course] = courses;
  const [special] = specialClasses;
  const [series] = testSeries;
  const [free] = freeCourses;
  const test = series && scheduleOf(series)[0];
  if (!goal || !course || !special || !series || !free || !test) return [];
  const coursePath = ['course', course.slug, course.uid];
  return [
    ...reminders('LiveClassReminder', 'Your class', special.name, ['course', special.slug, special.uid]),
    {
      type: 'TestResultsReady',
      title: `Results of <b>${test.title}</b> are out`,
      body: 'You did better than <b>72 %</b> of all learners &#127881;',
      path: ['test', series.topic.slug, test.uid],
    },
    ...reminders('TestReminder', 'The test', test.title, ['test', series.topic.slug, test.uid]),
    {
      type: 'LiveClassRescheduled',
      title: `<b>${course.name}</b> has a new time`,
      body: 'The next class begins <i>half an hour later</i>.',
      path: coursePath,
    },
    ...reminders('QuizReminder', 'The quiz', `${course.topic.name} in Ten Questions`, coursePath),
    {
      type: 'NewCoursesByEducators',
      title: 'An educator whom you follow has a new course',
      body: `<b>${free.name}</b>`,
      path: ['course', free.slug, free.uid],
    },
    {
      type: 'NewCoursesThisWeek',
      title: 'New this week',
      body: `12 courses for ${goal.name}`,
      path: ['goal', goal.slug, goal.uid],
    },
    {
      type: 'DailyDigest',
      title: 'Yesterday you watched <b>48 minutes</b>',
      body: 'Two more and your streak is a week long.',
      path: ['goal', goal.slug, goal.uid],
      query: 'change_tab=planner',
    },
    {
      type: 'RecommendedCourse',
      title: 'Chosen for you',
      body: `<b>${course.name}</b> fits what you are learning.`,
      path: coursePath,
      button: 'See the course',
    },
    {
      type: 'PlanOffer',
      title: 'शिक्षक दिवस की शुभकामनाएँ!',
      body: 'इस सप्ताह सभी योजनाओं पर छूट। A message of a kind that this version of the app does not know.',
      path: ['goal', goal.slug, goal.uid, 'subscribe'],
      button: 'View plans',
    },
    {
      type: 'WelcomeMessage',
      title: 'Welcome to Kovani',
      body: 'Here you find all that is new for you.',
      path: [],
    },
  ];
}

/** The general ones, and those of the learner's plan; each edition has every type, the latest first. */
export const notifications: readonly Notification[] = [false, true].flatMap((is_of_plan) =>
  [...drafts().slice(0, -1), ...drafts()].map((draft, index) => ({
    ...draft,
    id: `${is_of_plan ? 'PLAN' : 'FREE'}${index + 1}`,
    hours_ago: index * 7,
    educator: educators[index % educators.length],
    is_of_plan,
  })),
);
