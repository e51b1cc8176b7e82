import type { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { minutesLeft } from '@kovani/app/models/rewards/streakWeek';
import type { StreakDay } from '@kovani/app/store/slices/creditStreak';
import { minutesDone } from '@kovani/app/utils/durations';

export const dayResult = ({ is_completed, duration, threshold, credits }: Omit<StreakDay, 'date' | 'day'>) =>
  is_completed
    ? `${minutesDone(duration)} minutes  •  ${credits} credits`
    : `${minutesLeft(duration, threshold)} minutes remaining`;

export function todaysProgress(
  watchedSeconds: number,
  status: Pick<StreakStatus, 'todayThresholdSec' | 'creditsEarned'>,
) {
  const goal = Math.trunc(status.todayThresholdSec);
  const missing = minutesLeft(watchedSeconds, goal);
  return {
    minutes: minutesDone(Math.min(watchedSeconds, goal)),
    isComplete: missing === 0,
    title: missing > 0 ? `${missing} minutes remaining` : 'Daily goal complete',
    note:
      missing > 0 ? `Your learning goal is ${goal / 60} minutes` : `+${status.creditsEarned} credits earned`,
  };
}
