import type { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import type { StreakDay } from '@kovani/app/store/slices/creditStreak';
import { readDate, shortMonth, twoDigits } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

const FULL_WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

export function dayLabel(text: string): string {
  if (DateTimeUtils.checkIfToday(text)) return 'Today';
  if (DateTimeUtils.checkIfYesterday(text)) return 'Yesterday';
  const date = readDate(text);
  return date ? `${FULL_WEEKDAYS[date.getDay()]}, ${shortMonth(date)} ${twoDigits(date.getDate())}` : '';
}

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
