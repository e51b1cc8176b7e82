import { setAppCovered } from '@kovani/platform/device/appState.web';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { PageUpdater } from './PageUpdater';

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));

const advanceClock = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);

function openPage(request = vi.fn(async (): Promise<unknown> => 'response')) {
  let isFocused = true;
  const listeners: (() => void)[] = [];
  const screen = {
    isFocused: () => isFocused,
    addListener(_event: string, listener: () => void) {
      listeners.push(listener);
      return { remove() {} };
    },
  };
  const updater = new PageUpdater(screen, request);
  for (const subscription of updater.start()) onTestFinished(() => subscription.remove());
  const cover = () => {
    isFocused = false;
  };
  const returnToPage = () => {
    isFocused = true;
    for (const notify of listeners) notify();
  };
  return { updater, request, cover, returnToPage };
}

it('repeats the request on return to an old page, and once after a change elsewhere', () => {
  const { updater, request, cover, returnToPage } = openPage();
  cover();
  advanceClock(1);
  returnToPage();
  expect(request).toHaveBeenCalledTimes(0);
  cover();
  advanceClock(5);
  setAppCovered(true);
  setAppCovered(false);
  expect(request).toHaveBeenCalledTimes(0);
  returnToPage();
  returnToPage();
  expect(request).toHaveBeenCalledTimes(1);
  cover();
  updater.update();
  expect(request).toHaveBeenCalledTimes(1);
  returnToPage();
  expect(request).toHaveBeenCalledTimes(2);

  updater.updateOnReturn();
  expect(request).toHaveBeenCalledTimes(2);
  returnToPage();
  expect(request).toHaveBeenCalledTimes(3);
});

it.each([
  ['counts the age from a request of the page', 'response', 0],
  ['repeats a request of the page that has failed', undefined, 1],
])('%s', async (_, response, times) => {
  const { updater, request, cover, returnToPage } = openPage();
  advanceClock(5);
  updater.follow(Promise.resolve(response));
  cover();
  await Promise.resolve();
  returnToPage();
  expect(request).toHaveBeenCalledTimes(times);
});

it('repeats it when the phone wakes up, and again after a failure', async () => {
  const { request } = openPage(vi.fn(async () => undefined));
  for (const times of [1, 2]) {
    setAppCovered(true);
    advanceClock(times === 1 ? 60 : 0);
    setAppCovered(false);
    expect(request).toHaveBeenCalledTimes(times);
    await Promise.resolve();
  }
});
