/*
 * Builds a learner's notifications afresh on each request from the schedule, the learner's state
 * and the world's clock; nothing is stored here. Messages about the plan and general ones are
 * gathered separately, and many are dated without regard to the present. `notificationsOf` then
 * keeps those whose time has come and is less than a fortnight past, and sorts them. The settings
 * page uses the same builders through `examplesFor`, which dates the results to now instead. Ids
 * come from uids, days or times, so a builder has to keep its messages apart by these.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import type { Viewer } from '../records/viewer';
import { type Clock, DAY, type Moment } from './clock';
import { type Course, courses, specialClasses, testSeries } from './courses';
import { findGoal } from './goals';
import { type LearnerState, secondsWatched } from './learnerState';
import type { Educator, Person } from './people';
import { choices } from './random';
import { findScheduleItem, phaseOf, RECORDING_TIME, type ScheduleItem, scheduleOf } from './schedule';
import { watchedDays } from './watching';

/** A message to the learner; its texts are HTML. */
export interface Notification {
  readonly id: string;
  readonly type: string;
  readonly title: string;
  readonly body: string;
  /**
   * In milliseconds, on the world's clock. Both the fortnight's window and the order of the list
   * depend on it.
   */
  readonly sent: number;
  /** The path segments of the app's URL that it opens, and the query. */
  readonly path: readonly string[];
  readonly query?: string;
  /** The URL of a document that it opens instead. */
  readonly document?: string;
  /**
   * The examples in `notificationKinds` are written as the type followed by this state, as in
   * "TestReminder not_started", or as the type alone for a message without a state.
   */
  readonly state?: 'not_started' | 'started' | 'ended';
  readonly educator?: Person;
  readonly button?: string;
}

const HOUR = DAY / 24;
const FORTNIGHT = 14 * DAY;

/** With this query, the app loads the class's details itself. */
const CLASS_QUERY = 'live_class_details=default&liveClassMetaData=%7B%22lpss%22%3A%22Notification%22%7D';

/**
 * The keys are the phases for which there is a reminder. `reminderOf` looks up its sending time by
 * the same keys, so a new phase needs an entry in both places.
 */
const REMINDERS = {
  toCome: { state: 'not_started', text: 'begins in an hour', body: 'See you there!' },
  live: { state: 'started', text: 'has begun', body: 'See you there!' },
  over: { state: 'ended', text: 'is over', body: 'You can still catch up.' },
} as const;

/** The latest reminder of a class or test. */
function reminderOf(item: ScheduleItem, clock: Clock, phase: keyof typeof REMINDERS): Notification {
  const { uid, type, title, course, seconds } = item;
  const { state, text, body } = REMINDERS[phase];
  const begins = clock.at(item.begins);
  const isClass = type === 'post';
  // The recording is what the learner can catch up with.
  const untilOver = seconds * 1000 + (isClass ? RECORDING_TIME : 0);
  // The state in the id keeps the reminders of one item apart. For a class of 3,600 seconds that
  // begins at 18:00, the time sent is 17:00 for `toCome`, 18:00 for `live`, and 19:00 plus the
  // recording time for `over`. For a test the last one is simply the end.
  return {
    id: `${uid}-${state}`,
    type: isClass ? 'LiveClassReminder' : 'TestReminder',
    title: `${isClass ? 'Your class' : 'The test'} <b>${title}</b> ${text}`,
    body,
    sent: { toCome: begins - HOUR, live: begins, over: begins + untilOver }[phase],
    path: isClass ? ['class', uid] : ['test', course.topic.slug, uid],
    query: isClass ? CLASS_QUERY : undefined,
    state,
    educator: course.authors[0],
  };
}

/** Reminders of what begins soon, what runs, and the few things that the learner missed. */
function remindersOf(programmes: readonly Course[], state: LearnerState, clock: Clock) {
  // Sessions count whether finished or not, so a test that the learner has merely started gets no
  // more reminders.
  const taken = new Set([...state.sessions.values()].map(({ quiz_uid }) => quiz_uid));
  return programmes
    .flatMap((course) => scheduleOf(course))
    .filter(({ uid, type, course }) => !taken.has(uid) && (type === 'post' || testSeries.includes(course)))
    .flatMap((item) => {
      const phase = phaseOf(item, clock);
      // A missed item is over and was not watched at all. About one in ten of these gets a
      // reminder; the draw is keyed by the item's uid, so the same ones are picked on each request
      // instead of coming and going.
      const isMissed = phase === 'over' && secondsWatched(state, item) === 0 && choices(item.uid).likely(0.1);
      return phase === 'live' || phase === 'toCome' || isMissed ? [reminderOf(item, clock, phase)] : [];
    });
}

/**
 * The sending time is part of the id, so two attempts at one test give two distinct messages.
 */
const resultOf = ({ title, uid }: ScheduleItem, sent: number): Notification => ({
  id: `${uid}-results-${sent}`,
  type: 'TestResultsReady',
  title: `Results of <b>${title}</b> are out`,
  body: 'See which topics to revise.',
  sent,
  path: ['test', 'mock', uid],
});

/**
 * A result is dated two hours after the start plus the session's seconds: a session started at
 * 9:00 with 10,800 seconds gives 14:00. Unfinished sessions, and those whose quiz is not in the
 * schedule, give no message.
 */
function resultsOf({ sessions }: LearnerState): Notification[] {
  return [...sessions.values()].flatMap(({ finished, quiz_uid, started, seconds }) => {
    const test = finished && findScheduleItem(quiz_uid);
    return test ? [resultOf(test, started + seconds * 1000 + 2 * HOUR)] : [];
  });
}

/** What the learner watched on the day before it was sent. */
function digest(viewer: Viewer, day: number): Notification {
  // The list of watched days counts back from today at index 0. The digest of day 0 therefore
  // reads index 1, yesterday, and that of day -7 reads index 8. A day without an entry counts as
  // zero, and part minutes are dropped: 1,799 seconds show as 29 minutes.
  const seconds = watchedDays(viewer.state)[1 - day] ?? 0;
  const date = DateTimeUtils.formatDateMonth(viewer.world.clock.at({ day: day - 1, hour: 12 }), 'full');
  return {
    ...sentAt(viewer, { day, hour: 8 }),
    type: 'DailyDigest',
    title: `On ${date} you watched <b>${Math.floor(seconds / 60)} minutes</b>`,
    body: 'Half an hour a day keeps your streak.',
    path: ['goal', 'home', goalOf(viewer).uid],
    query: 'change_tab=planner',
  };
}

/**
 * Day -4 at hour 20 gives the id "day4-20", and day 0 at hour 8 gives "day0-8". Nothing else goes
 * into the id, so messages in one list must differ in day or hour. The type admits just those
 * moments that name a day, since the id needs one.
 */
const sentAt = ({ world }: Viewer, moment: Extract<Moment, { readonly day: number }>) => ({
  id: `day${-moment.day}-${moment.hour}`,
  sent: world.clock.at(moment),
});

/**
 * If the learner's first goal is not found, the goal of the first course stands in. Without that
 * too it throws, so callers can use the result unchecked.
 */
function goalOf({ state }: Viewer) {
  const goal = findGoal(state.learner.goal_uids[0] ?? '') ?? courses[0]?.goal;
  if (!goal) throw new Error('There is no goal');
  return goal;
}

/** An educator's course that is to begin. */
const newCourse = (
  viewer: Viewer,
  { name, slug, uid }: Course,
  educator: Educator,
  day: number,
): Notification => ({
  ...sentAt(viewer, { day, hour: 11 }),
  type: 'NewCoursesByEducators',
  title: `${educator.first_name} ${educator.last_name} has a new course`,
  body: `<b>${name}</b>`,
  path: ['course', slug, uid],
  educator,
});

function newCoursesOfFollowed(viewer: Viewer): Notification[] {
  // Goals are compared as objects, not by uid, so this works only while courses share the goal
  // objects that `goalOf` returns.
  const coming = courses.filter(({ goal, first_day }) => goal === goalOf(viewer) && first_day > 0);
  // Two messages at most, dated to days -2 and -10. A third would fall on day -18, outside the
  // fortnight, and would be dropped.
  return coming
    .flatMap((course) => {
      const educator = course.authors.find(({ username }) => viewer.state.followedEducators.has(username));
      return educator ? [{ course, educator }] : [];
    })
    .slice(0, 2)
    .map(({ course, educator }, index) => newCourse(viewer, course, educator, -2 - 8 * index));
}

/** Of the learner's courses and tests. */
function planMessages(viewer: Viewer): Notification[] {
  const { state, world } = viewer;
  // Courses come before test series, so the message about a new time names a course whenever the
  // learner is enrolled in one. An empty plan gives no messages, not even a digest.
  const own = [...courses, ...testSeries].filter(({ uid }) => state.enrolled.has(uid));
  const [course] = own;
  if (!course) return [];
  // This takes the last listed class that is over, so it is the latest one only if the schedule
  // runs in order of time.
  const lastClass = scheduleOf(course).findLast(
    (item) => item.type === 'post' && phaseOf(item, world.clock) === 'over',
  );
  // The message about a new time is dated 20 hours before that class: for 18:00 it is 22:00 on the
  // evening before, which fits the word "Tomorrow" in its text. If no class is over yet, noon of
  // day -3 serves, which gives 16:00 on day -4.
  return [
    ...remindersOf(own, state, world.clock),
    ...resultsOf(state),
    {
      id: `${course.uid}-moved`,
      sent: world.clock.at(lastClass?.begins ?? { day: -3, hour: 12 }) - 20 * HOUR,
      type: 'LiveClassRescheduled',
      title: `<b>${course.name}</b> has a new time`,
      body: 'Tomorrow’s class begins <i>half an hour later</i>.',
      path: ['course', course.slug, course.uid],
      educator: course.authors[0],
    },
    digest(viewer, 0),
    digest(viewer, -7),
  ];
}

/** Of what is free, and of what is new. */
function generalMessages(viewer: Viewer): Notification[] {
  const { state, world } = viewer;
  const goal = goalOf(viewer);
  const special = specialClasses.filter((course) => course.goal === goal);
  const [first] = special;
  // The goal can stand in for a missing second class because it too has the name and slug that the
  // notes message reads.
  const topic = special[1]?.topic ?? goal;
  const count = courses.filter((course) => course.goal === goal && course.first_day > 0).length;
  return [
    ...remindersOf(special, state, world.clock),
    ...newCoursesOfFollowed(viewer),
    {
      ...sentAt(viewer, { day: -4, hour: 20 }),
      type: 'QuizReminder',
      title: `The quiz <b>${first?.topic.name ?? goal.name} in Ten Questions</b> is over`,
      body: 'The next one begins soon.',
      path: ['live-quiz', goal.slug, goal.uid],
      state: 'ended',
      educator: first?.authors[0],
    },
    {
      ...sentAt(viewer, { day: -5, hour: 9 }),
      type: 'NewCoursesThisWeek',
      title: 'New this week',
      body: `${count} courses for ${goal.name} begin soon.`,
      path: ['goal', goal.slug, goal.uid, 'syllabus'],
    },
    {
      ...sentAt(viewer, { day: -7, hour: 16 }),
      type: 'ClassNotes',
      title: `Notes of <b>${topic.name}</b>`,
      body: 'From the free class, <b>12 pages</b>',
      path: [],
      document: `https://static.kovani.example/notes/${topic.slug}.pdf`,
      button: 'Read',
    },
  ];
}

/** The last fortnight, the latest first. A learner who joined today has only the welcome message. */
export function notificationsOf(viewer: Viewer, isOfPlan: boolean): readonly Notification[] {
  const now = viewer.world.clock.now();
  // A joining moment without a day means today. This returns before the window and the sorting, so
  // the welcome message is dated now on each request.
  if (!('day' in viewer.state.learner.joined)) {
    const welcome = {
      type: 'WelcomeMessage',
      title: 'Welcome to Kovani',
      body: 'Here you find all that is new for you.',
    };
    return [{ ...welcome, id: 'welcome', sent: now, path: [] }];
  }
  // The window also holds back what is still to come: the reminder of a class that begins in three
  // hours is dated two hours ahead, so it is dropped until then.
  return (isOfPlan ? planMessages(viewer) : generalMessages(viewer))
    .filter(({ sent }) => sent <= now && sent > now - FORTNIGHT)
    .toSorted((one, other) => other.sent - one.sent);
}

/** One notification of each kind, for the page on which learners choose what they get. */
export function examplesFor(viewer: Viewer): readonly Notification[] {
  const { clock } = viewer.world;
  const [course] = courses;
  const [educator] = course?.authors ?? [];
  // The first scheduled item of the first course and of the first test series. A missing course or
  // series stays undefined here, and the check below then returns an empty list.
  const [lesson, test] = [course, testSeries[0]].map((one) => one && scheduleOf(one)[0]);
  if (!course || !educator || !lesson || !test) return [];
  // The phases are given outright, whatever the real times of the items are, and the last step
  // puts the present in place of the computed times.
  return [
    reminderOf(lesson, clock, 'toCome'),
    reminderOf(lesson, clock, 'live'),
    reminderOf(test, clock, 'toCome'),
    resultOf(test, clock.now()),
    newCourse(viewer, course, educator, 0),
    digest(viewer, 0),
  ].map((notification) => ({ ...notification, sent: clock.now() }));
}

/**
 * The kinds share these channel objects, so a change here shows under each kind that lists the
 * channel.
 */
const PUSH = { key: 'push', name: 'Notification', icon: { name: 'notifications', kvIcon: true } };
const SMS = { key: 'sms', name: 'SMS', icon: { name: 'sms', kvIcon: false } };
const WHATSAPP = { key: 'whatsapp', name: 'WhatsApp', icon: { name: 'whatsapp', kvIcon: true } };
const EMAIL = { key: 'email', name: 'Email', icon: { name: 'mail-outline', kvIcon: false } };

/** What learners can switch off, kind by kind; the examples are notifications like those that it brings. */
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
