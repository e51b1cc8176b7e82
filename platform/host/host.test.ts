import { afterEach, expect, it, vi } from 'vitest';
import { ShareHelper } from '../device/share';
import { activity, installHost, promisifyHostCall, withTimeLimit } from '.';
import { nativeHelper } from './nativeHelper';

afterEach(() => {
  installHost({});
  vi.useRealTimers();
});

it.each([
  [
    'answers',
    { getSharedPreferenceString: (key: string, answer: (text: string) => void) => answer(`my ${key}`) },
    ['my goal'],
  ],
  ['never answers', { getSharedPreferenceString: () => {} }, undefined],
  ['lacks the method', {}, undefined],
])('asks a host that %s', async (_host, Activity, expected) => {
  vi.useFakeTimers();
  installHost({ Activity });
  const asked = withTimeLimit(promisifyHostCall(activity.getSharedPreferenceString, 'goal'), 1000);
  await vi.advanceTimersByTimeAsync(1000);
  expect(await asked).toEqual(expected);
});

it('always answers what is downloaded', async () => {
  const ask = () => new Promise((resolve) => nativeHelper.getDownloadCourses(false, resolve));
  expect(await ask()).toEqual([]);
  installHost({ DownloadHelper: { getDownloadCourses: (_only, answer) => answer(['a course']) } });
  expect(await ask()).toEqual(['a course']);
});

it('shares through the host where the phone lacks the app', async () => {
  const openShareDialog = vi.fn();
  installHost({ Activity: { openShareDialog } });
  await ShareHelper.shareSingle({ social: 'whatsapp', url: 'https://kovani.example/a', message: 'Join me' });
  expect(openShareDialog).toHaveBeenCalledWith('', 'https://kovani.example/a', 'Join me', '');
});
