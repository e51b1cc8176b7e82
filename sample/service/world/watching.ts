import type { LearnerState } from './learnerState';
import { choices } from './random';

/** Seconds of learning that make a day count for the streak. */
export const DAILY_GOAL = 1800;

/** By length and by how many days ago they ended, latest first. */
const STREAKS = [
  { days: 4, ended: 1 },
  { days: 2, ended: 6 },
  { days: 5, ended: 9 },
  { days: 1, ended: 15 },
  { days: 3, ended: 18 },
  { days: 23, ended: 26 },
  { days: 9, ended: 60 },
] as const;

const daysSinceJoined = ({ learner: { joined } }: LearnerState) => ('day' in joined ? -joined.day : 0);

/** The learner's streaks until yesterday. */
export const streaksOf = (state: LearnerState) =>
  state.hasHistory ? STREAKS.filter(({ days, ended }) => days + ended <= daysSinceJoined(state)) : [];

/** The length of the running streak. */
export const streakDaysOf = (state: LearnerState) =>
  streaksOf(state).find(({ ended }) => ended === 1)?.days ?? 0;

/**
 * The seconds that the learner has watched on each day since joining, today first. Every count of minutes, polls
 * and lessons comes from these, and so do the milestones.
 */
export function watchedDays(state: LearnerState): readonly number[] {
  const streaks = streaksOf(state);
  const earlier = Array.from({ length: daysSinceJoined(state) }, (_, index) => {
    if (!state.hasHistory) return 0;
    const daysAgo = index + 1;
    const chosen = choices(`watched ${daysAgo}`);
    const isInStreak = streaks.some(({ days, ended }) => daysAgo >= ended && daysAgo < ended + days);
    return isInStreak ? DAILY_GOAL + 60 * chosen.whole(0, 25) : 60 * chosen.whole(0, 18);
  });
  return [(state.hasHistory ? 720 : 0) + state.secondsToday, ...earlier];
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
