/*
 * Turns watched seconds, goals and credits into the texts of the streak page, for a listed day and
 * for today. Both functions take the remaining minutes from `minutesLeft`, and leave a text empty
 * when the number behind it is unknown.
 */
import type { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { minutesLeft } from '@kovani/app/models/rewards/streakWeek';
import type { StreakDay } from '@kovani/app/store/slices/creditStreak';
import { minutesDone } from '@kovani/app/utils/durations';

export function dayResult({
  is_completed,
  duration,
  threshold,
  credits,
}: Omit<StreakDay, 'date' | 'day'>): string {
  const done = duration === undefined ? '' : `${minutesDone(duration)} minutes`;
  const earned = credits === undefined ? '' : `${credits} credits`;
  // Filtering out empty parts keeps the separator from dangling: a completed day without a
  // duration shows just "5 credits".
  if (is_completed) return [done, earned].filter(Boolean).join('  •  ');
  if (duration === undefined || threshold === undefined) return done;
  return `${minutesLeft(duration, threshold)} minutes remaining`;
}

export function todaysProgress(
  watchedSeconds: number | undefined,
  {
    todayThresholdSec,
    todayCompleted,
    creditsEarned,
  }: Pick<StreakStatus, 'todayThresholdSec' | 'todayCompleted' | 'creditsEarned'>,
) {
  const earned = creditsEarned === undefined ? '' : `+${creditsEarned} credits earned`;
  if (todayThresholdSec === undefined || watchedSeconds === undefined) {
    const [title, note] = todayCompleted ? ['Daily goal complete', earned] : ['', ''];
    return { minutes: minutesDone(watchedSeconds), isComplete: todayCompleted, title, note };
  }
  const goal = Math.trunc(todayThresholdSec);
  // With both numbers known, completion follows from the seconds and not from `todayCompleted`. At
  // 2400 seconds of 1800, the minutes below count 1800 at most.
  const missing = minutesLeft(watchedSeconds, goal);
  return {
    minutes: minutesDone(Math.min(watchedSeconds, goal)),
    isComplete: missing === 0,
    title: missing > 0 ? `${missing} minutes remaining` : 'Daily goal complete',
    note: missing > 0 ? `Your learning goal is ${goal / 60} minutes` : earned,
  };
}
