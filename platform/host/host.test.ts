/*
 * Checks that calls into the host finish whether it answers, stays silent or lacks the method.
 * Each test installs a fake host holding just the methods it needs.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { ShareHelper } from '../device/share';
import { activity, installHost, promisifyHostCall, withTimeLimit } from '.';
import { nativeHelper } from './nativeHelper';

// The fake host and the fake clock are shared by the whole module, so both are reset for the next
// test.
afterEach(() => {
  installHost({});
  vi.useRealTimers();
});

// An answer arrives as the array of the callback's arguments, hence `['my goal']` and not `'my
// goal'`; silence and a missing method both give undefined.
it.each([
  [
    'returns',
    { getSharedPreferenceString: (key: string, callback: (text: string) => void) => callback(`my ${key}`) },
    ['my goal'],
  ],
  ['never returns', { getSharedPreferenceString: () => {} }, undefined],
  ['is missing', {}, undefined],
])('calls a host method that %s', async (_host, Activity, expected) => {
  // Must precede `withTimeLimit`, so that its timer runs on the fake clock.
  vi.useFakeTimers();
  installHost({ Activity });
  // Not awaited yet: the silent host's promise settles only once the clock has moved by the full
  // limit.
  const asked = withTimeLimit(promisifyHostCall(activity.getSharedPreferenceString, 'goal'), 1000);
  await vi.advanceTimersByTimeAsync(1000);
  expect(await asked).toEqual(expected);
});

it('always returns the downloads, even from a host without the method', async () => {
  const getCourses = () => new Promise((resolve) => nativeHelper.getDownloadCourses(false, resolve));
  expect(await getCourses()).toEqual([]);
  // The helper looks the method up at each call, so a host installed between two calls is used by
  // the second.
  installHost({ DownloadHelper: { getDownloadCourses: (_only, callback) => callback(['a course']) } });
  expect(await getCourses()).toEqual(['a course']);
});

it('shares through the host where the phone lacks the app', async () => {
  const openShareDialog = vi.fn();
  installHost({ Activity: { openShareDialog } });
  await ShareHelper.shareSingle({ social: 'whatsapp', url: 'https://kovani.example/a', message: 'Join me' });
  // The first and last arguments are the title and the extra, which are empty here.
  expect(openShareDialog).toHaveBeenCalledWith('', 'https://kovani.example/a', 'Join me', '');
});
