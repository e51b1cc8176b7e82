/*
 * Checks timers that have to survive the background, with a fake clock and a simulated cover in
 * place of a real phone. The cover is shared module state, so it is lifted after each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { installHost, sendHostEvent } from '../host';
import { setAppCovered } from './appState';
import { backgroundTimer } from './backgroundTimer';

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  setAppCovered(false);
  vi.useRealTimers();
});

/** Simulates the system suspending timers while the app is in the background. */
function pauseFor(milliseconds: number): void {
  setAppCovered(true);
  // Moves the clock without running the fake timers, as if they had been suspended.
  vi.setSystemTime(Date.now() + milliseconds);
  setAppCovered(false);
}

it('runs overdue timers once on return to the foreground, and keeps the interval’s rhythm', () => {
  const late = vi.fn();
  const later = vi.fn();
  const cleared = vi.fn();
  const beat = vi.fn();
  backgroundTimer.setTimeout(late, 3000);
  backgroundTimer.setTimeout(later, 8000);
  backgroundTimer.clearTimeout(backgroundTimer.setTimeout(cleared, 3000));
  const interval = backgroundTimer.setInterval(beat, 1000);

  pauseFor(5500);
  // After 5.5 s the 3 s timer is overdue and the 8 s one isn't. The interval missed five beats but
  // makes up for them with one.
  expect([late, later, cleared, beat].map((timer) => timer.mock.calls.length)).toEqual([1, 0, 0, 1]);
  vi.advanceTimersByTime(500);
  expect(beat).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(2000);
  backgroundTimer.clearInterval(interval);
  vi.advanceTimersByTime(10_000);
  // Beats at 6, 7 and 8 s bring the count to 4, and the 8 s timer has run too.
  expect([late, later, cleared, beat].map((timer) => timer.mock.calls.length)).toEqual([1, 1, 0, 4]);
});

it("uses the host's timers in the background, once per interval", () => {
  const startTimer = vi.fn();
  const beat = vi.fn();
  installHost({ OpenHouseModule: { startTimer } });
  const interval = backgroundTimer.setInterval(beat, 1000);
  const [id] = startTimer.mock.lastCall ?? [];

  setAppCovered(true);
  vi.setSystemTime(Date.now() + 1000);
  sendHostEvent('OpenHouseTimer', { id });
  sendHostEvent('OpenHouseTimer', { id });
  backgroundTimer.clearInterval(interval);
  // The repeated event is ignored, and the second startTimer call is for the next beat.
  expect([beat.mock.calls.length, startTimer.mock.calls.length]).toEqual([1, 2]);
});
