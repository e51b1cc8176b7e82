import { getTodayStreakDetails } from '@kovani/app/models/practice/streaks';
import { beforeEach, expect, it, vi } from 'vitest';
import { streakDayName } from './streakCalendar';

const day = (start_date: string, attempted: number, days: number) => ({
  start_date,
  attempted,
  days,
  threshold: 10,
  is_completed: days > 0,
  xp: 0,
});

const places: readonly [string, string, string][] = [
  ['Asia/Dubai', '22:45 on 8 March', '2026-03-08T18:45:00Z'],
  ['Asia/Kolkata', '0:15 on 9 March', '2026-03-08T18:45:00Z'],
  ['Asia/Singapore', '1:30 on 10 March', '2026-03-09T17:30:00Z'],
  ['America/Los_Angeles', '11:45 on 8 March', '2026-03-08T18:45:00Z'],
];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
});

it.each(places)('counts India’s days in %s at %s', (zone, _, now) => {
  vi.stubEnv('TZ', zone);
  vi.setSystemTime(now);
  const names = ['2026-03-09', '2026-03-08T06:30:00Z', '2026-03-06T18:30:00Z'].map(streakDayName);
  expect(names).toEqual(['Today', 'Yesterday', 'Saturday, Mar 07']);
  for (const time of ['', 'T00:30:00', 'T00:30:00+05:30']) {
    const records = [day(`2026-03-09${time}`, 4, 0), day(`2026-03-08${time}`, 12, 3)];
    expect(getTodayStreakDetails(records), time).toEqual({ questionsAttemptedToday: 4, streak: 3 });
  }
});

it('takes nothing from yesterday for today while the learner hasn’t practised yet', () => {
  vi.stubEnv('TZ', 'Asia/Kolkata');
  vi.setSystemTime('2026-03-09T09:00:00Z');
  const records = [day('2026-03-08', 12, 3), day('2026-03-07', 15, 2)];
  expect(getTodayStreakDetails(records)).toEqual({ questionsAttemptedToday: 0, streak: 3 });
});
