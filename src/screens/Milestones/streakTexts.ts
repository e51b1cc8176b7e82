import type { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import type { StreakDay } from '@kovani/app/store/slices/creditStreak';

export const dayResult = ({ is_completed, duration, threshold, credits }: Omit<StreakDay, 'date' | 'day'>) =>
  is_completed
    ? `${Math.round(duration / 60)} minutes  •  ${credits} credits`
    : `${Math.max(0, Math.round((threshold - duration) / 60))} minutes remaining`;

export function todaysProgress(
  watchedSeconds: number,
  status: Pick<StreakStatus, 'todayThresholdSec' | 'creditsEarned'>,
) {
  const goal = Math.trunc(status.todayThresholdSec);
  const counted = Math.min(Math.trunc(watchedSeconds), goal);
  const missing = Math.ceil((goal - counted) / 60);
  return {
    minutes: Math.floor(counted / 60),
    isComplete: missing === 0,
    title: missing > 0 ? `${missing} minutes remaining` : 'Daily goal complete',
    note:
      missing > 0 ? `Your learning goal is ${goal / 60} minutes` : `+${status.creditsEarned} credits earned`,
  };
}
