import { act } from '@testing-library/react';
import { vi } from 'vitest';

let signal: AbortSignal | undefined;
let timePassed = Promise.resolve();

/**
 * Advances the fake timers and renders. A test that has run out of time goes on in the background, and two overlapping
 * calls of `act` break it for all later tests, so such a test ends here.
 */
export async function passTime(milliseconds: number): Promise<void> {
  signal?.throwIfAborted();
  const advance = async () => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    await vi.dynamicImportSettled();
  };
  timePassed = Promise.resolve(act(advance));
  await timePassed;
}

/** `ofTest` is aborted when the test has run out of time. */
export function beginTest(ofTest: AbortSignal): void {
  signal = ofTest;
}

/** Waits until a test that has run out of time no longer does anything. */
export async function endLateTest(): Promise<void> {
  if (!signal?.aborted) return;
  await timePassed.catch(() => {});
  await new Promise(setImmediate);
}
