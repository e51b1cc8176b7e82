import { programmes } from './courses';
import { type LearnerState, secondsWatchedEarlier } from './learnerState';
import { choices } from './random';
import { scheduleOf } from './schedule';

/** Seconds of learning that make a day count for the streak. */
export const DAILY_GOAL = 1800;

/** Days on which the learner watched free lessons, by their number and by how many days ago they ended. */
const FREE_LESSONS = [
  { days: 4, ended: 1 },
  { days: 2, ended: 6 },
  { days: 5, ended: 9 },
  { days: 3, ended: 18 },
  { days: 23, ended: 26 },
  { days: 9, ended: 60 },
] as const;

function secondsOfFreeLessons(daysAgo: number): number {
  const isBusy = FREE_LESSONS.some(({ days, ended }) => daysAgo >= ended && daysAgo < ended + days);
  const chosen = choices(`watched ${daysAgo}`);
  return isBusy ? DAILY_GOAL + 60 * chosen.integer(0, 15) : 60 * chosen.integer(0, 4);
}

const daysSinceJoined = ({ learner: { joined } }: LearnerState) => ('day' in joined ? -joined.day : 0);

const earlierDays = new WeakMap<LearnerState, readonly number[]>();

/** The seconds watched on each day from yesterday back to the day of joining: classes and free lessons. */
function watchedEarlier(state: LearnerState): readonly number[] {
  const known = earlierDays.get(state);
  if (known) return known;
  const days = Array.from({ length: daysSinceJoined(state) }, (_, index) =>
    state.hasHistory ? secondsOfFreeLessons(index + 1) : 0,
  );
  for (const item of programmes.filter(({ uid }) => state.earlierCourses.has(uid)).flatMap(scheduleOf)) {
    const index = 'day' in item.begins ? -item.begins.day - 1 : -1;
    const day = days[index];
    if (day !== undefined) days[index] = day + secondsWatchedEarlier(state, item);
  }
  earlierDays.set(state, days);
  return days;
}

interface Streak {
  readonly days: number;
  /** How many days ago its last day was. */
  readonly ended: number;
}

/** The learner's streaks until yesterday, latest first. */
export function streaksOf(state: LearnerState): readonly Streak[] {
  const streaks: Streak[] = [];
  for (const [index, seconds] of watchedEarlier(state).entries()) {
    const last = streaks.at(-1);
    if (seconds < DAILY_GOAL) continue;
    if (last && last.ended + last.days === index + 1) streaks.splice(-1, 1, { ...last, days: last.days + 1 });
    else streaks.push({ days: 1, ended: index + 1 });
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
export const watchedDays = (state: LearnerState): readonly number[] => [
  (state.hasHistory ? 720 : 0) + state.secondsToday,
  ...watchedEarlier(state),
];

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
