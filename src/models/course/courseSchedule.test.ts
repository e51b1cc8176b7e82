/*
 * Checks which week of a schedule counts as ongoing and which item is the first to start after a
 * plan ends. The schedules are built from offsets in hours to a fixed NOW, which is also handed to
 * getOngoingWeek, so the day of the run doesn't matter.
 */
import { expect, it } from 'vitest';
import { getFirstUidAfter, getOngoingWeek } from './courseSchedule';

const NOW = Date.parse('2024-03-10T12:00:00Z');
const hours = (count: number) => new Date(NOW + count * 3_600_000).toISOString();

const lesson = (week: number, properties: object) => ({
  type: 'post',
  week,
  rank: week * 10,
  properties: { ...properties },
});
const quiz = (week: number, start: number) => ({
  type: 'quiz',
  week,
  properties: { start_time: hours(start), duration: 3600 },
});
/**
 * Its state alone makes it over: a start two hours ago is still within the three hours allowed to
 * a class that hasn't started.
 */
const over = lesson(1, { state: 20, live_at: hours(-2) });

it.each([
  ['a class to come', [over, lesson(2, { state: 0, live_at: hours(9) }), lesson(3, { state: 0 })], 2],
  ['a class that runs late', [lesson(1, { state: 10, live_at: hours(-9) }), quiz(2, 1)], 1],
  ['a class that waits for its educator', [lesson(1, { state: 0, live_at: hours(-2) }), quiz(2, 1)], 1],
  ['the week after one that fell out', [lesson(1, { state: 0, live_at: hours(-4) }), quiz(2, 1)], 2],
  ['an open quiz', [over, quiz(2, -0.5), quiz(3, 1)], 2],
  ['the last week of a course that is over', [over, quiz(2, -2)], 2],
  [
    'the first recorded lesson that the learner has not watched',
    [1, 2, 3].map((week) => lesson(week, { state: 20, class_type: 2, has_watched: week === 1 })),
    2,
  ],
  ['no week of an undated item', [{ type: 'quiz', week: 1, properties: {} }, quiz(2, 1)], 2],
  ['no week without items', [], undefined],
])('is in the week of %s', (_, items, week) => {
  // The quizzes last an hour, so one begun at -0.5 is open until 12:30, while one begun at -2
  // closed at 11:00.
  expect(getOngoingWeek(items, NOW)).toBe(week);
});

it('finds the first item after the end of a plan, by the attached class’s start too', () => {
  // An offset of 0.001 hours is 3.6 seconds after NOW.
  const late = lesson(4, { uid: 'LATE', live_class: { live_at: hours(0.001) } });
  const items = [over, lesson(2, {}), late, quiz(5, 3)];
  expect(getFirstUidAfter(items, hours(0))).toBe('LATE');
  // The start must be later than the expiry, and the quiz begins exactly at it.
  expect(getFirstUidAfter(items, hours(3))).toBeUndefined();
  expect(getFirstUidAfter(items, '')).toBeUndefined();
});
