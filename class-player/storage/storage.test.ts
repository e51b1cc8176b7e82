/*
 * Checks the in-memory class state and the stored player flags. The memory belongs to its module
 * and carries over from test to test, so each test writes the values it reads.
 */
import { expect, it, vi } from 'vitest';
import { getState, modifyState, resetForNewClass, saveState } from './persistentState';
import { ASYNC_STORAGE_KEYS, fetchDataFromAsyncStorage, getItem, setItem } from './playerStorage';

it('merges the fields of a stored record and replaces other values', () => {
  saveState('RAH_REASON', { type: 'DOUBT', description: 'Forces' });
  modifyState('RAH_REASON', { description: 'Energy' });
  modifyState('VIDEO_PROGRESS', 12);
  expect(getState('RAH_REASON')).toEqual({ type: 'DOUBT', description: 'Energy' });
  expect(getState('VIDEO_PROGRESS')).toBe(12);
});

it('keeps only the playback speed for the next class', () => {
  saveState('REPLAY_PLAYBACK_SPEED', { speed: 1.5 });
  saveState('REPORT_MODAL_OPEN', { text: 'No sound' });
  resetForNewClass();
  expect(getState('REPLAY_PLAYBACK_SPEED')).toEqual({ speed: 1.5 });
  expect(getState('REPORT_MODAL_OPEN')).toBeUndefined();
});

it('reads values that an entry point has stored, until they expire', async () => {
  const { RH_GUIDELINES, LEARNER_NOTE_WALK_THROUGH_DONE, OPEN_HOUSE_GUIDELINES_ACCEPTED } =
    ASYNC_STORAGE_KEYS;
  // A clock fixed at 0 makes the seven-day limit exact and agrees with the timestamps written by
  // hand below.
  vi.useFakeTimers({ now: 0 });
  await setItem(RH_GUIDELINES, true, 7);
  // Written straight to local storage, past the module's own setter, so that the fetch has to find
  // it.
  localStorage.setItem(LEARNER_NOTE_WALK_THROUGH_DONE, '{"value":true,"timestamp":0,"expiry":null}');
  localStorage.setItem(OPEN_HOUSE_GUIDELINES_ACCEPTED, '{"value":true,"timestamp":0,"expiry":null}');
  await fetchDataFromAsyncStorage();
  expect(getItem(LEARNER_NOTE_WALK_THROUGH_DONE)).toBe(true);
  // The default fetch loads the classroom group, and this key belongs to the other one.
  expect(getItem(OPEN_HOUSE_GUIDELINES_ACCEPTED)).toBeNull();
  await fetchDataFromAsyncStorage('OPEN_HOUSE');
  expect(getItem(OPEN_HOUSE_GUIDELINES_ACCEPTED)).toBe(true);

  // One millisecond past seven days, at 604,800,001. No fetch comes in between, so the limit must
  // apply at the time of reading.
  vi.setSystemTime(7 * 86_400_000 + 1);
  expect(getItem(RH_GUIDELINES)).toBeNull();
  vi.useRealTimers();
  localStorage.clear();
});
