/*
 * Checks the wording for a streak day and for today's progress. The same durations go through both
 * functions, so a day in the list and the progress title must agree on the minutes remaining.
 */
import { expect, it } from 'vitest';
import { dayResult, todaysProgress } from './streakTexts';

// 1775 of 1800 seconds leaves 25 seconds, which must read as 1 minute: a remainder rounds up, or
// an unfinished goal would show 0.
it.each([
  [1775, '1 minutes remaining'],
  [0, '30 minutes remaining'],
])('keeps %i seconds of a goal of 1800 incomplete: %s', (duration, text) => {
  const day = { duration, threshold: 1800, is_completed: false, credits: 5 };
  expect(dayResult(day)).toBe(text);
  const status = { todayThresholdSec: 1800, todayCompleted: false, creditsEarned: 5 };
  expect(todaysProgress(duration, status).title).toBe(text);
  expect(todaysProgress(duration, { ...status, todayThresholdSec: undefined }).isComplete).toBe(false);
});

it('says nothing about a time that did not come', () => {
  const status = { todayThresholdSec: 1800, todayCompleted: false, creditsEarned: 5 };
  expect(todaysProgress(undefined, status)).toMatchObject({ minutes: undefined, title: '' });
  const day = { duration: undefined, threshold: 1800, credits: 5 };
  expect(dayResult({ ...day, is_completed: false })).toBe('');
  expect(dayResult({ ...day, is_completed: true })).toBe('5 credits');
});
