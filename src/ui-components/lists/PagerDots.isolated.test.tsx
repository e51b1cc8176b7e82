/*
 * Runs a three-page story on fake timers to pin down when `PagerDots` calls `onNext`: after a bar
 * has filled for its whole 6000 ms, and not for a page that is left early.
 */
import { act, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { PagerDots } from './PagerDots';

// On the web, animations finish immediately when NODE_ENV is "test".
vi.hoisted(() => vi.stubEnv('NODE_ENV', 'development'));

const advanceTime = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));

beforeEach(() => {
  vi.useFakeTimers();
});

test("a story's progress bar requests the next page only when it is full", async () => {
  const onNext = vi.fn();
  const draw = (activeDot: number) => (
    <PagerDots exp noOfDots={3} activeDot={activeDot} onNext={() => onNext()} />
  );
  const { rerender } = render(draw(0));
  await advanceTime(3000);
  // This passes a new `onNext` function, which must not restart the fill: 3000 + 3100 ms exceeds
  // 6000 only if the time before the re-render counts.
  rerender(draw(0));
  await advanceTime(3100);
  expect(onNext).toHaveBeenCalledTimes(1);

  rerender(draw(1));
  await advanceTime(3000);
  rerender(draw(2));
  await advanceTime(3100);
  expect(onNext).toHaveBeenCalledTimes(1);
  await advanceTime(3000);
  expect(onNext).toHaveBeenCalledTimes(2);

  // No bar has index 3, so nothing fills however long it waits.
  rerender(draw(3));
  await advanceTime(10_000);
  expect(onNext).toHaveBeenCalledTimes(2);
});
