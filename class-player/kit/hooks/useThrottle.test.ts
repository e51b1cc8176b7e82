/*
 * Checks the hook's timing on fake timers, with one callback throughout so that the throttle isn't
 * replaced.
 */
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useThrottle } from './useThrottle';

it('runs the first call at once and the latest at the end of the time, but not after unmounting', () => {
  vi.useFakeTimers();
  const callback = vi.fn();
  const { result, unmount } = renderHook(() => useThrottle(callback, 500));
  // 1 runs at once; 3 replaces 2 as the call that waits.
  for (const value of [1, 2, 3]) result.current(value);
  expect(callback.mock.calls).toEqual([[1]]);
  vi.advanceTimersByTime(500);
  expect(callback.mock.calls).toEqual([[1], [3]]);
  // Still held back, because 3 has only just run; unmounting then drops it.
  result.current(4);
  unmount();
  vi.advanceTimersByTime(5000);
  expect(callback).toHaveBeenCalledTimes(2);
});
