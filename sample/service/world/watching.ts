import { programmes } from './courses';
import { type FreeCourse, type FreeLesson, findFreeCourse, freeCourses } from './freeContent';
import { type LearnerState, ofOwnGoals, secondsWatched, secondsWatchedEarlier } from './learnerState';
import { choices } from './random';
import { findScheduleItem, type ScheduleItem, scheduleOf } from './schedule';

/** Seconds of learning that make a day count for the streak. */
export const DAILY_GOAL = 1800;

/** What the learner watched of a class or lesson, and how many days ago. */
interface Viewing<Lesson> {
  readonly lesson: Lesson;
  readonly seconds: number;
  readonly daysAgo: number;
}

/** Days on which the learner watched free lessons, by their number and by how many days ago they ended. */
const FREE_LESSONS = [
  { days: 4, ended: 1 },
  { days: 2, ended: 6 },
  { days: 5, ended: 9 },
  { days: 3, ended: 18 },
  { days: 23, ended: 26 },
  { days: 9, ended: 60 },
] as const;

const daysSinceJoined = ({ learner: { joined } }: LearnerState) => ('day' in joined ? -joined.day : 0);

/** Free courses that the learner hasn't finished, the latest first. */
const BEGUN = freeCourses.slice(0, 29);

/** The free lessons that the learner watched, the latest first. */
function lessonsDone({ learner }: LearnerState): FreeLesson[] {
  return ofOwnGoals(learner, freeCourses).flatMap((course) => {
    const { uid, lessons } = course;
    const some = choices(`begun ${uid}`).integer(1, lessons.length - 1);
    return lessons.slice(0, BEGUN.includes(course) ? some : lessons.length).reverse();
  });
}

/**
 * One free lesson today, and enough of them on the days of `FREE_LESSONS`. With a plan, they only follow a class, so
 * that each day of a streak has one in the plan's watch history.
 */
function watchFreeLessons(
  state: LearnerState,
  classes: readonly Viewing<ScheduleItem>[],
): Viewing<FreeLesson>[] {
  const lessons = lessonsDone(state);
  const viewings: Viewing<FreeLesson>[] = [];
  const classDays = new Set(classes.map(({ daysAgo }) => daysAgo));
  const planEnded = -Math.max(...state.earlierCourses.values());
  for (let daysAgo = 0; daysAgo <= daysSinceJoined(state); daysAgo++) {
    const isBusy =
      FREE_LESSONS.some(({ days, ended }) => daysAgo >= ended && daysAgo < ended + days) &&
      (daysAgo < planEnded || classDays.has(daysAgo));
    for (let left = isBusy ? DAILY_GOAL : Number(daysAgo === 0); left > 0; ) {
      const lesson = lessons.shift();
      if (!lesson) return viewings;
      viewings.push({ lesson, seconds: lesson.seconds, daysAgo });
      left -= lesson.seconds;
    }
  }
  return viewings;
}

/** Of several classes on one day, the others were watched as recordings, on the week's next days without a class. */
function watchClasses(state: LearnerState): Viewing<ScheduleItem>[] {
  const schedules = programmes.filter(({ uid }) => state.earlierCourses.has(uid)).flatMap(scheduleOf);
  const viewings = schedules.flatMap((lesson) => {
    const seconds = secondsWatchedEarlier(state, lesson);
    if (seconds === 0 || !('day' in lesson.begins)) return [];
    const daysAgo = lesson.is_recorded ? 7 * lesson.rank : -lesson.begins.day;
    return [{ lesson, seconds, daysAgo: Math.min(daysAgo, daysSinceJoined(state)) }];
  });
  const classDays = new Set(viewings.map(({ daysAgo }) => daysAgo));
  const attended = new Set<number>();
  return viewings
    .toSorted((one, other) => other.daysAgo - one.daysAgo)
    .map((viewing) => {
      const { daysAgo } = viewing;
      const isFirst = !attended.has(daysAgo);
      attended.add(daysAgo);
      const freeDay = [1, 2, 3, 4, 5, 6, 7]
        .map((days) => daysAgo - days)
        .find((day) => day > 0 && !classDays.has(day));
      if (isFirst || freeDay === undefined) return viewing;
      classDays.add(freeDay);
      return { ...viewing, daysAgo: freeDay };
    });
}

interface History {
  readonly classes: readonly Viewing<ScheduleItem>[];
  /** The latest first. */
  readonly freeLessons: readonly Viewing<FreeLesson>[];
  /** The seconds of each day since joining, today first. */
  readonly days: readonly number[];
}

const histories = new WeakMap<LearnerState, History>();

/** What the learner watched before the service started. */
function historyOf(state: LearnerState): History {
  const known = histories.get(state);
  if (known) return known;
  const classes = state.hasHistory ? watchClasses(state) : [];
  const freeLessons = state.hasHistory ? watchFreeLessons(state, classes) : [];
  const days = Array<number>(daysSinceJoined(state) + 1).fill(0);
  for (const { daysAgo, seconds } of [...classes, ...freeLessons])
    days[daysAgo] = (days[daysAgo] ?? 0) + seconds;
  const history = { classes, freeLessons, days };
  histories.set(state, history);
  return history;
}

/** A class that was watched on several days has a viewing for each. */
export function watchedClasses(state: LearnerState): readonly Viewing<ScheduleItem>[] {
  const today = [...state.watchedToday.keys()].flatMap((uid) => findScheduleItem(uid) ?? []);
  return [
    ...today.map((lesson) => ({ lesson, seconds: secondsWatched(state, lesson), daysAgo: 0 })),
    ...historyOf(state).classes,
  ];
}

/** Since the service started. */
export const secondsWatchedNow = ({ watchedToday }: LearnerState) =>
  [...watchedToday.values()].reduce((sum, seconds) => sum + seconds, 0);

/** Free lessons that the learner watched, the latest first. */
export const watchedFreeLessons = (state: LearnerState) => historyOf(state).freeLessons;

/** Classes and free lessons that the learner watched to the end. */
export const lessonsCompleted = (state: LearnerState) =>
  [...watchedClasses(state), ...watchedFreeLessons(state)].filter(
    ({ lesson, seconds, daysAgo }) =>
      seconds >= lesson.seconds && (daysAgo === 0 || !state.watchedToday.has(lesson.uid)),
  );

/** The free lessons of one course that the learner watched. */
export const watchedLessonsOf = (state: LearnerState, { uid }: FreeCourse) =>
  watchedFreeLessons(state).filter(({ lesson }) => lesson.course_uid === uid);

/** The free courses that the learner has begun or finished, the latest first. */
export function watchedFreeCourses(state: LearnerState, areFinished: boolean): FreeCourse[] {
  const begun = new Set(watchedFreeLessons(state).map(({ lesson }) => lesson.course_uid));
  return [...begun]
    .flatMap((uid) => findFreeCourse(uid) ?? [])
    .filter((course) => (watchedLessonsOf(state, course).length === course.lessons.length) === areFinished);
}

interface Streak {
  readonly days: number;
  /** How many days ago its last day was. */
  readonly ended: number;
}

/** The learner's streaks until yesterday, latest first. */
export function streaksOf(state: LearnerState): readonly Streak[] {
  const streaks: Streak[] = [];
  for (const [daysAgo, seconds] of historyOf(state).days.entries()) {
    const last = streaks.at(-1);
    if (daysAgo === 0 || seconds < DAILY_GOAL) continue;
    if (last && last.ended + last.days === daysAgo) streaks.splice(-1, 1, { ...last, days: last.days + 1 });
    else streaks.push({ days: 1, ended: daysAgo });
  }
  return streaks;
}

/** The length of the running streak. */
export const streakDaysOf = (state: LearnerState) =>
  streaksOf(state).find(({ ended }) => ended === 1)?.days ?? 0;

/**
 * The seconds that the learner has watched on each day since joining, today first. Every count of minutes, polls
 * and lessons comes from these, and so do the milestones.
 */
export function watchedDays(state: LearnerState): readonly number[] {
  const [today = 0, ...earlier] = historyOf(state).days;
  return [today + secondsWatchedNow(state), ...earlier];
}

/** The seconds of the latest days, today among them; of all days without a number. */
export const secondsInLast = (state: LearnerState, days?: number) =>
  watchedDays(state)
    .slice(0, days)
    .reduce((sum, seconds) => sum + seconds, 0);

/** How many days ago the learner had watched for so many minutes; undefined if that is still to come. */
export function daysSinceReached(state: LearnerState, minutes: number): number | undefined {
  const days = watchedDays(state);
  let left = 60 * minutes;
  const daysAgo = days.findLastIndex((seconds) => {
    left -= seconds;
    return left <= 0;
  });
  return daysAgo < 0 ? undefined : daysAgo;
}
