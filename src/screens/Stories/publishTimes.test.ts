/*
 * Checks the offered days and times, and the move of a chosen time to another day, against fixed
 * local times in one month.
 */
import { expect, it } from 'vitest';
import { dayChoices, moveToDay, timeChoices } from './publishTimes';

/**
 * Months count from 0 in `Date`, so the 2 means March.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2026, 2, day, hour, minute).getTime();

// The last half hour of a day is 23:30. At 23:40 today has none left, so the first day offered is
// tomorrow.
it.each([
  ['in the morning', at(11, 8, 10), 'Today', '8:30 am'],
  ['on the half hour', at(11, 8, 30), 'Today', '9:00 am'],
  ['before dawn', at(11, 3), 'Today', '6:00 am'],
  ['just before midnight', at(11, 23, 40), 'Tomorrow', '6:00 am'],
])('offers only future times %s', (_, now, day, time) => {
  const [first] = dayChoices(now);
  expect([first?.label, timeChoices(first?.value ?? 0, now)[0]?.label]).toEqual([day, time]);
});

it.each([
  ['9 AM at first', undefined, at(12, 0), at(12, 9)],
  ['the same time of another day', at(12, 18, 30), at(14, 0), at(14, 18, 30)],
  ['the next time if that has passed', at(12, 9), at(11, 0), at(11, 14, 30)],
])('chooses %s', (_, time, day, chosen) => {
  expect(moveToDay(time, day, at(11, 14, 10))).toBe(chosen);
});
