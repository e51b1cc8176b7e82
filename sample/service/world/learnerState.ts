import { type Clock, DAY } from './clock';
import { type Course, programmes } from './courses';
import { type CourseCollection, courseCollections, freeCourses, freeLessons } from './freeContent';
import { type Goal, goals, slugOf } from './goals';
import type { Learner } from './learners';
import { educators } from './people';
import { questionsOf } from './questions';
import { choices } from './random';
import { type ScheduleItem, scheduleOf } from './schedule';
import { earlierAttempts, type TestSession } from './testSessions';

/** Credits earned, or spent if the amount is negative. */
interface CreditChange {
  readonly amount: number;
  readonly title: string;
  readonly time: number;
}

/** What a learner did, as the service remembers it while it runs. */
export interface LearnerState {
  /** With what the learner changed in the profile. */
  learner: Learner;
  /** The learner had a plan before the service started, and so has earlier classes, tests and tickets. */
  readonly hasHistory: boolean;
  /** The courses taken before the service started, with the last day of their plan, counted from today. */
  readonly earlierCourses: ReadonlyMap<string, number>;
  /** Seconds watched since the service started, by the class's uid. */
  readonly watchedToday: Map<string, number>;
  /** Where the learner left a recording since then, in seconds and as a share of it, by the class's uid. */
  readonly positions: Map<string, { readonly position: number; readonly share: number }>;
  credits: number;
  /** Since the service started, the latest first. */
  readonly creditChanges: CreditChange[];
  unlockedWith: string | null;
  /** The phone that was sent a one-time code, until the code is used. */
  phoneToVerify?: string;
  readonly followedGoals: Set<string>;
  readonly followedEducators: Set<string>;
  /** Subscription courses, test series, special classes and batches, by uid. */
  readonly enrolled: Set<string>;
  /** Courses in the planner, with the first day as a time. */
  readonly planner: Map<string, number>;
  /** Free courses, lessons and lists, by uid, with the time of saving. */
  readonly bookmarks: Map<string, number>;
  /** Classes, tests and questions of a plan, by uid, with the time of saving. */
  readonly saved: Map<string, number>;
  /** The learner's own lists, by uid. */
  readonly lists: Map<string, CourseCollection>;
  /** Free courses that the learner took out of continue watching. */
  readonly discontinued: Set<string>;
  /** What the learner searched for, the latest last. */
  readonly searches: Set<string>;
  readonly likedStories: Set<string>;
  readonly readNotifications: Set<string>;
  /** Kinds of notifications that the learner doesn't want on a channel, as "kind channel". */
  readonly mutedChannels: Set<string>;
  /** The bell has been looked at. */
  hasSeenNotifications: boolean;
  /** Reached milestones that the learner hasn't seen, by id. */
  readonly newMilestones: Set<string>;
  /** Dedicated milestones, by id. */
  readonly dedications: Map<string, { readonly educator: string; readonly text: string }>;
  /** Content language by goal. */
  readonly languages: Map<string, number>;
  readonly preferences: Set<string>;
  readonly sessions: Map<string, TestSession>;
  /** Answers to feedback forms and to the talk-to-us questions, by form or question. */
  readonly answers: Map<string, unknown>;
}

export function startLearner(learner: Learner, clock: Clock): LearnerState {
  const now = clock.now();
  const chosen = choices(learner.uid);
  const hasHistory = learner.subscriptions.length > 0;
  const hasPlan = learner.subscriptions.some(({ expires }) => clock.at(expires) > now);
  const subscribed = new Set(learner.subscriptions.map(({ goal_uid }) => goal_uid));
  const enrolled = programmes
    .filter(({ goal }) => subscribed.has(goal.uid))
    .filter(({ number }) => [1, 3].includes(number % 5))
    // The free class that has begun today clashes with one of the plan's.
    .filter(({ is_special, first_day, todays_class }) => !is_special || first_day !== 0 || todays_class > 0);
  const lastDayOf = (goal: Goal) =>
    Math.max(
      ...learner.subscriptions
        .filter(({ goal_uid }) => goal_uid === goal.uid)
        .map(({ expires }) => ('day' in expires ? expires.day : 0)),
    );
  const free = [...freeCourses.slice(0, 32), ...freeLessons.slice(0, 60), ...courseCollections.slice(0, 9)];
  return {
    learner,
    hasHistory,
    earlierCourses: new Map(enrolled.map(({ uid, goal }) => [uid, lastDayOf(goal)])),
    watchedToday: new Map(),
    positions: new Map(),
    credits: learner.credits,
    creditChanges: [],
    unlockedWith: learner.is_platform_unlocked && !hasHistory ? 'KOVANI' : null,
    followedGoals: new Set(learner.goal_uids),
    followedEducators: new Set(hasHistory ? chosen.some(educators, 6).map(({ username }) => username) : []),
    enrolled: new Set(enrolled.map(({ uid }) => uid)),
    planner: new Map([['CRS0000016', clock.now()]]),
    // One a day, courses, lessons and lists in turn.
    bookmarks: new Map(
      ofOwnGoals(learner, hasHistory ? chosen.some(free, free.length) : []).map(({ uid }, index) => [
        uid,
        now - index * DAY,
      ]),
    ),
    saved: new Map(enrolled.flatMap(savedOf).map((uid, index) => [uid, now - index * DAY])),
    lists: new Map(hasHistory ? ownLists(learner).map((list) => [list.uid, list]) : []),
    discontinued: new Set(),
    searches: new Set(hasHistory ? ['Photosynthesis', 'kinematics', 'हिंदी'] : []),
    likedStories: new Set(),
    readNotifications: new Set(),
    mutedChannels: new Set(['TestReminder sms', 'DailyDigest email']),
    hasSeenNotifications: false,
    newMilestones: new Set(hasHistory && !hasPlan ? ['40'] : []),
    dedications: new Map(),
    languages: new Map(hasHistory ? learner.goal_uids.map((uid) => [uid, 1]) : []),
    preferences: new Set(),
    sessions: new Map(
      enrolled.flatMap((course) => earlierAttempts(course, clock)).map((session) => [session.uid, session]),
    ),
    answers: new Map(),
  };
}

export function changeCredits(state: LearnerState, change: CreditChange) {
  if (change.amount === 0) return;
  state.credits += change.amount;
  state.creditChanges.unshift(change);
}

/** The uids of the classes, tests and questions that were saved of a course before the service started. */
function savedOf(course: Course): string[] {
  const items = scheduleOf(course).slice(1, 4);
  if (course.uid === 'CRS0000018') return items.map(({ uid }) => uid);
  if (course.uid !== 'TSR0000003') return [];
  const questions = items.slice(0, 1).flatMap(questionsOf);
  return [...items, ...questions.slice(0, 2)].map(({ uid }) => uid);
}

function ownLists(learner: Learner): CourseCollection[] {
  const [goal] = goals;
  if (!goal) return [];
  const courses = freeCourses.filter((course) => course.goal === goal);
  const names = ['Revise before Sunday', 'पसंदीदा वीडियो', 'For the train'];
  return names.map((name, index) => ({
    uid: `LST${learner.uid.slice(3)}${index + 1}`,
    name,
    slug: slugOf(name),
    goal,
    author: learner,
    courses: courses.slice(index * 4, index * 4 + 3 - index),
  }));
}

/** Those of the goals that the learner prepares for. */
export const ofOwnGoals = <T extends { readonly goal: Goal }>({ goal_uids }: Learner, all: readonly T[]) =>
  all.filter(({ goal }) => goal_uids.includes(goal.uid));

/** Seconds that the learner has watched of a class that is over. */
export function secondsWatched(state: LearnerState, item: ScheduleItem): number {
  const share = state.positions.get(item.uid)?.share ?? 0;
  const today = Math.min(item.seconds, state.watchedToday.get(item.uid) ?? 0);
  return Math.max(Math.round(share * item.seconds), today, secondsWatchedEarlier(state, item));
}

/**
 * Of the earlier courses, about half of the classes since the learner joined were watched until yesterday, most of
 * them to the end.
 */
export function secondsWatchedEarlier(state: LearnerState, item: ScheduleItem): number {
  const { joined } = state.learner;
  const lastDay = Math.min(-1, state.earlierCourses.get(item.course.uid) ?? Number.NEGATIVE_INFINITY);
  if (item.type === 'quiz' || item.is_cancelled || !('day' in item.begins) || !('day' in joined)) return 0;
  if (item.begins.day > lastDay || (item.is_recorded ? item.rank > 6 : item.begins.day <= joined.day))
    return 0;
  const chosen = choices(`${state.learner.uid} ${item.uid}`);
  if (chosen.likely(0.5)) return 0;
  return chosen.likely(0.8) ? item.seconds : Math.round(item.seconds * (chosen.integer(1, 9) / 10));
}
