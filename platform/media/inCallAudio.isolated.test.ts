/*
 * Runs the phone's `inCallAudio` against a fake call library to check that a call leaves the
 * screen flag as `keepScreenOn` had set it. The fake and the stubbed host both write
 * `phone.isScreenKeptOn`, and each write waits for a timer, so the order of the timers decides
 * which value remains.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { keepScreenOn } from '../device/keepScreenOn';
import { installHost } from '../host';
// The extension picks the phone's version.
import { inCallAudio } from './inCallAudio.ts';

const phone = vi.hoisted(() => ({ isScreenKeptOn: false, isInCall: false }));

// As in the library's InCallManagerModule.java: requests wait for the main thread, and there the window's flag changes one
// turn later. Without a proximity sensor, `stop` leaves the flag set.
vi.mock('react-native-incall-manager', () => {
  const onMainThread = (run: () => void) => void setTimeout(run);
  const setKeepScreenOn = (isOn: boolean) =>
    onMainThread(() => {
      phone.isScreenKeptOn = isOn;
    });
  const setInCall = (isInCall: boolean) =>
    onMainThread(() => {
      // During `start` this queues a second timer from inside the first, so the flag turns true
      // after `start` has long returned.
      if (phone.isInCall !== isInCall) setKeepScreenOn(isInCall);
      phone.isInCall = isInCall;
    });
  return {
    default: {
      start: () => setInCall(true),
      stop: () => setInCall(false),
      setKeepScreenOn,
      chooseAudioRoute: () => new Promise<void>((resolve) => onMainThread(resolve)),
    },
  };
});

beforeEach(() => {
  const setFlag = (isOn: boolean) => () =>
    void setTimeout(() => {
      phone.isScreenKeptOn = isOn;
    });
  installHost({
    Activity: { activateKeepScreenOn: setFlag(true), deactivateKeepScreenOn: setFlag(false) },
  });
  return () => installHost({});
});

/**
 * Leaves time for nested timers to run before the flag is read.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));

it.each([
  ['a class that plays', true],
  ['an open house, which is only sound', false],
])('leaves the screen as it was before and after a call in %s', async (_place, isPlaying) => {
  const player = {};
  keepScreenOn(player, isPlaying);
  await settle();
  // `stop` must follow `start`, because the fake touches the flag only when `isInCall` flips.
  for (const step of ['start', 'stop'] as const) {
    await inCallAudio[step]();
    await settle();
    expect([step, phone.isScreenKeptOn]).toEqual([step, isPlaying]);
  }
  keepScreenOn(player, false);
});
