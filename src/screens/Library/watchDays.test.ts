/*
 * Checks isFirstOfDay at each index of a list and joins the answers into a text, 1 for a lesson
 * that starts a day and a dot for one that doesn't.
 */
import { expect, it } from 'vitest';
import { isFirstOfDay } from './watchDays';

/**
 * Months count from 0, so 2 is March. The division turns milliseconds into epoch seconds.
 */
const at = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime() / 1000;
const [evening, noon, morning, dayBefore] = [at(5, 20), at(5, 12), at(5, 0), at(4, 23)];

// A missing time gets a heading and so does the lesson after it: null, evening, noon gives '11.'.
it.each([
  ['of two days', [evening, noon, morning, dayBefore, dayBefore], '1..1.'],
  ['watched again later', [evening, dayBefore, evening], '111'],
  ['without a time', [null, evening, noon], '11.'],
])('finds the first of each day among lessons %s', (_name, times, expected) => {
  const lessons = times.map((watchedAtEpoch) => ({ watchedAtEpoch }));
  expect(lessons.map((_lesson, index) => (isFirstOfDay(lessons, index) ? '1' : '.')).join('')).toBe(expected);
});
