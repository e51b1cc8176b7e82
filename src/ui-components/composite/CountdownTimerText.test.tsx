/*
 * Runs one countdown of 32 seconds on fake time, through a clock change, a plain re-render, its
 * end and a restart. The steps build on each other, so their order and the seconds between them
 * matter.
 */
import { act, render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { CountdownTimerText } from './CountdownTimerText';

it('warns, ends once, ignores changes of the phone’s clock and restarts for a new key', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance', 'Date'] });
  const [onEndWarning, onTimerEnds] = [vi.fn(), vi.fn()];
  const clock = (parentId: number) => (
    <CountdownTimerText hideIcon remainingTime={32} {...{ parentId, onEndWarning, onTimerEnds }} />
  );
  const advanceTime = (seconds: number) => act(() => void vi.advanceTimersByTime(1000 * seconds));
  const { container, rerender } = render(clock(1));
  // An hour's jump of the wall clock, which would end the count at once if it were read from
  // `Date`.
  vi.setSystemTime(Date.now() + 3_600_000);
  advanceTime(3);
  // The same key again, so the count goes on: 32 - 3 = 29.
  rerender(clock(1));
  expect(container.textContent).toBe('00:29');
  advanceTime(40);
  expect([onEndWarning.mock.calls.flat(), onTimerEnds.mock.calls.length, container.textContent]).toEqual([
    [30, 20, 10, 5],
    1,
    '',
  ]);
  // Only the key differs; `remainingTime` is still 32.
  rerender(clock(2));
  advanceTime(32);
  expect(onTimerEnds).toHaveBeenCalledTimes(2);
});
