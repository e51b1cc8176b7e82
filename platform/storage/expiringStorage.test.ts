/*
 * Tests the expiring cache against the browser's `localStorage`, which AsyncStorage uses here, so
 * entries can be planted there directly and device failures come from spies.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { expect, it, vi } from 'vitest';
import { getItem, hasItem, load, removeItem, setItem } from './expiringStorage';

const DAY = 24 * 60 * 60 * 1000;

it('reads only complete entries that haven’t expired', async () => {
  // `changes` comes last, so a test can replace the current timestamp.
  const entry = (changes: object) => JSON.stringify({ value: 'kept', timestamp: Date.now(), ...changes });
  localStorage.setItem('good', entry({ expiry: 1 }));
  localStorage.setItem('endless', entry({ timestamp: 0, expiry: null }));
  localStorage.setItem('old', entry({ timestamp: Date.now() - 2 * DAY, expiry: 1 }));
  localStorage.setItem('bare', 'true');
  localStorage.setItem('cut', '{"value":');
  const keys = ['good', 'endless', 'old', 'bare', 'cut', 'missing'];
  // Malformed and expired entries were still read, so `load` doesn't list them as failed.
  expect(await load(keys)).toEqual([]);
  expect(keys.map(getItem)).toEqual(['kept', 'kept', null, null, null, null]);
});

it('keeps a value until it expires, also after a restart', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await setItem('tip', { shown: true }, 3);
  // Replaces the entry in memory with the one parsed from the device, as after a restart.
  await load(['tip']);
  expect(getItem('tip')).toEqual({ shown: true });
  // One millisecond past three days, since an entry is still valid at exactly its expiry.
  vi.setSystemTime(Date.now() + 3 * DAY + 1);
  expect([getItem('tip'), hasItem('tip')]).toEqual([null, false]);
});

it('changes nothing in memory when the device fails', async () => {
  await setItem('tip', 'first');
  vi.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('The disk is full'));
  vi.spyOn(AsyncStorage, 'removeItem').mockRejectedValue(new Error('The disk is broken'));
  await expect(setItem('tip', 'second')).rejects.toThrow('full');
  await expect(removeItem('tip')).rejects.toThrow('broken');
  expect(getItem('tip')).toBe('first');
});

it('returns the keys that the device could not read, and prefers newer values in memory', async () => {
  // Fails just the first read, which is that of `broken`, as `load` starts its reads in the order
  // of the keys.
  vi.spyOn(AsyncStorage, 'getItem').mockRejectedValueOnce(new Error('The disk is broken'));
  // Not awaited yet, so that `setItem` starts while the reads are in flight.
  const loading = load(['broken', 'tip']);
  await setItem('tip', 'newer');
  expect(await loading).toEqual(['broken']);
  expect(getItem('tip')).toBe('newer');
});
