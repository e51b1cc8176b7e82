import { expect, it, vi } from 'vitest';
// The extension picks the phone's version.
import { askForMicrophone, readMicrophoneState } from './microphone.ts';

const android = vi.hoisted(() => ({ secondsToAnswer: 0 }));

// Both who leaves the question and who is no longer asked get the same result, as in React Native's PermissionsModule.kt.
vi.mock('react-native', () => ({
  PermissionsAndroid: {
    PERMISSIONS: {},
    RESULTS: { GRANTED: 'granted', NEVER_ASK_AGAIN: 'never_ask_again' },
    check: async () => false,
    async request() {
      vi.advanceTimersByTime(android.secondsToAnswer * 1000);
      return 'never_ask_again';
    },
  },
}));

it.each([
  ['asks again after the learner has left the question with the back key', 2, 'DENIED'],
  ['knows that Android no longer asks', 0.3, 'BLOCKED'],
])('%s', async (_title, secondsToAnswer, state) => {
  vi.useFakeTimers();
  Object.assign(android, { secondsToAnswer });
  expect(await askForMicrophone()).toBe(false);
  expect(await readMicrophoneState()).toBe(state);
});
