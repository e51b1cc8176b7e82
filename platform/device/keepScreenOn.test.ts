/*
 * Runs one check twice, so that a user left over from the first run fails the second.
 */
import { expect, it } from 'vitest';
import { isScreenKeptOn, keepScreenOn } from './keepScreenOn';

it.each(['one test', 'the next'])('is needed by nobody when %s begins', () => {
  expect(isScreenKeptOn()).toBe(false);
  keepScreenOn({}, true);
  expect(isScreenKeptOn()).toBe(true);
});
