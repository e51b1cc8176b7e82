import { getTodayStreakDetails } from '@kovani/app/models/practice/streaks';
import { loadStreakData } from '@kovani/app/store/slices/creditStreak';
import { fetchLevelDetails } from '@kovani/app/store/slices/practiceSet';
import { createTestStore } from '@kovani/sample/testStore';
import { beforeEach, expect, it, vi } from 'vitest';
import { learningCalendar } from './streakCalendar';

const day = (start_date: string, attempted: number, days: number) => ({
  start_date,
  attempted,
  days,
  threshold: 10,
  is_completed: days > 0,
});

/** The server is in India. */
const places: readonly [string, string, string][] = [
  ['Asia/Dubai', '22:45 on 8 March', '2026-03-08T18:45:00Z'],
  ['Asia/Kolkata', '0:15 on 9 March', '2026-03-08T18:45:00Z'],
  ['Asia/Singapore', '1:30 on 10 March', '2026-03-09T17:30:00Z'],
];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
});

it.each(places)('takes the server’s day for today in %s at %s', async (zone, _, now) => {
  vi.stubEnv('TZ', zone);
  vi.setSystemTime(now);
  const { store, service } = createTestStore();
  const daily_streaks = [day('2026-03-09', 4, 0), day('2026-03-08', 12, 3)];
  vi.spyOn(service, 'handle').mockImplementation(async () =>
    Response.json({ date: '2026-03-09', practice_streak: { daily_streaks } }),
  );
  await store.dispatch(loadStreakData());
  const names = ['2026-03-09', '2026-03-08', '2026-03-07'].map((date) => learningCalendar.nameOf(date));
  expect(names).toEqual(['Today', 'Yesterday', 'Saturday, Mar 07']);
  const level = await store.dispatch(fetchLevelDetails('GOAL'));
  expect(getTodayStreakDetails(level?.data.daily_streaks ?? [])).toEqual({
    questionsAttemptedToday: 4,
    streak: 3,
  });
});

it('keeps the server’s day when the phone’s date changes', () => {
  vi.stubEnv('TZ', 'Asia/Dubai');
  vi.setSystemTime('2026-03-08T18:45:00Z');
  learningCalendar.noteToday('2026-03-09');
  vi.setSystemTime('2026-03-08T20:15:00Z');
  expect(learningCalendar.nameOf('2026-03-09')).toBe('Today');
});

it('takes nothing from yesterday for today while the learner hasn’t practised yet', async () => {
  vi.stubEnv('TZ', 'Asia/Kolkata');
  vi.setSystemTime('2026-03-09T09:00:00Z');
  const { store, service } = createTestStore();
  const daily_streaks = [day('2026-03-08', 12, 3), day('2026-03-07', 15, 2)];
  vi.spyOn(service, 'handle').mockImplementation(async () =>
    Response.json({ practice_streak: { daily_streaks } }),
  );
  const level = await store.dispatch(fetchLevelDetails('GOAL'));
  expect(getTodayStreakDetails(level?.data.daily_streaks ?? [])).toEqual({
    questionsAttemptedToday: 0,
    streak: 3,
  });
});
