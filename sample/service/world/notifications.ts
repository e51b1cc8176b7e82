import { courses, specialClasses, testSeries } from './courses';
import { goals } from './goals';
import { educators, type Person } from './people';
import { scheduleOf } from './schedule';
import { TEST_UIDS, testPlans } from './testPlans';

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
  /** The address of a document that it opens instead. */
  readonly document?: string;
  readonly state?: 'not_started' | 'started' | 'ended';
  readonly educator?: Person;
  readonly button?: string;
  /** Belongs to the learner's plan. */
  readonly is_of_plan: boolean;
}

type Draft = Omit<Notification, 'id' | 'hours_ago' | 'is_of_plan'>;

const STATES = ['started', 'not_started', 'ended'] as const;
const STATE_TEXTS = { started: 'has begun', not_started: 'begins in an hour', ended: 'is over' };

/** With this query, the app loads the class's details itself. */
const CLASS_QUERY = 'live_class_details=default&liveClassMetaData=%7B%22lpss%22%3A%22Notification%22%7D';

function reminders(
  type: string,
  what: string,
  title: string,
  path: readonly string[],
  query?: string,
): Draft[] {
  return STATES.map((state) => ({
    type,
    title: `${what} <b>${title}</b> ${STATE_TEXTS[state]}`,
    body: state === 'ended' ? 'You can still catch up.' : 'See you there!',
    path,
    query,
    state,
  }));
}

function drafts(): Draft[] {
  const [goal] = goals;
  const [course, , upcoming] = courses;
  const [special, nextSpecial] = specialClasses;
  const [series] = testSeries;
  const takenTest = testPlans[TEST_UIDS.olderReports];
  const test = series && scheduleOf(series)[0];
  const [liveClass, nextClass] = [course, nextSpecial].map(
    (one) => one && scheduleOf(one).find(({ begins }) => 'minutes' in begins),
  );
  const pastClass = course && scheduleOf(course)[0];
  if (!course || !liveClass || !nextClass || !pastClass) return [];
  if (!goal || !special || !upcoming || !takenTest || !test) return [];
  const coursePath = ['course', course.slug, course.uid];
  return [
    // One reminder per state, each for another class.
    ...[liveClass, nextClass, pastClass].flatMap(({ uid, title, course }, index) =>
      reminders('LiveClassReminder', 'Your class', title, ['class', uid], CLASS_QUERY)
        .slice(index, index + 1)
        .map((reminder) => ({ ...reminder, educator: course.authors[0] })),
    ),
    {
      type: 'TestResultsReady',
      title: `Results of <b>${takenTest.title}</b> are out`,
      body: 'You did better than <b>72 %</b> of all learners &#127881;',
      path: ['test', 'mock', TEST_UIDS.olderReports],
    },
    ...reminders('TestReminder', 'The test', test.title, ['test', series.topic.slug, test.uid]),
    {
      type: 'LiveClassRescheduled',
      title: `<b>${course.name}</b> has a new time`,
      body: 'The next class begins <i>half an hour later</i>.',
      path: coursePath,
    },
    ...reminders('QuizReminder', 'The quiz', `${course.topic.name} in Ten Questions`, [
      'live-quiz',
      goal.slug,
      goal.uid,
    ]),
    {
      type: 'NewCoursesByEducators',
      title: 'An educator whom you follow has a new course',
      body: `<b>${upcoming.name}</b>`,
      path: ['course', upcoming.slug, upcoming.uid],
    },
    {
      type: 'NewCoursesThisWeek',
      title: 'New this week',
      body: `12 courses for ${goal.name}`,
      path: ['goal', goal.slug, goal.uid, 'syllabus'],
    },
    {
      type: 'DailyDigest',
      title: 'Yesterday you watched <b>48 minutes</b>',
      body: 'Two more and your streak is a week long.',
      path: ['goal', goal.slug, goal.uid],
      query: 'change_tab=planner',
    },
    {
      type: 'ClassNotes',
      title: `Notes of <b>${special.name}</b>`,
      body: 'Photosynthesis &amp; respiration, <b>12 pages</b>',
      path: [],
      document: 'https://static.kovani.example/notes/photosynthesis.pdf',
      button: 'Read',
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
    educator: draft.educator ?? educators[index % educators.length],
    is_of_plan,
  })),
);

const PUSH = { key: 'push', name: 'Notification', icon: { name: 'notifications', kvIcon: true } };
const SMS = { key: 'sms', name: 'SMS', icon: { name: 'sms', kvIcon: false } };
const WHATSAPP = { key: 'whatsapp', name: 'WhatsApp', icon: { name: 'whatsapp', kvIcon: true } };
const EMAIL = { key: 'email', name: 'Email', icon: { name: 'mail-outline', kvIcon: false } };

/** What learners can switch off, kind by kind; the examples are named by a notification's type and state. */
export const notificationKinds = [
  {
    key: 'LiveClassReminder',
    name: 'Classes',
    description: 'Reminders before your classes begin, and word when a class gets a new time.',
    icon: { name: 'schedule', kvIcon: true },
    channels: [PUSH, SMS, WHATSAPP],
    examples: {
      'An hour before': 'LiveClassReminder not_started',
      'When it begins': 'LiveClassReminder started',
    },
  },
  {
    key: 'TestReminder',
    name: 'Tests and results',
    description: 'Reminders of the tests in your plan, and word when your results are out.',
    icon: { name: 'notes', kvIcon: true },
    channels: [PUSH, SMS],
    examples: { 'Before a test': 'TestReminder not_started', 'After a test': 'TestResultsReady' },
  },
  {
    key: 'NewCoursesByEducators',
    name: 'New courses by educators whom you follow',
    description: 'Be among the first in a new course.',
    icon: { name: 'people', kvIcon: true },
    channels: [PUSH, EMAIL],
    examples: { 'For example': 'NewCoursesByEducators' },
  },
  {
    key: 'DailyDigest',
    name: 'Your progress',
    description: 'How much you learned yesterday, and what is next.',
    icon: { name: 'insights', kvIcon: true },
    channels: [EMAIL],
    examples: { 'Every morning': 'DailyDigest' },
  },
] as const;
