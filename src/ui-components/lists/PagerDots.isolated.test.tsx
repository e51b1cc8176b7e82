import { act, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { PagerDots } from './PagerDots';

// On the web, animations finish immediately when NODE_ENV is "test".
vi.hoisted(() => vi.stubEnv('NODE_ENV', 'development'));

const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));

beforeEach(() => {
  vi.useFakeTimers();
});

test("a story's bar asks for the next page when it is full, and only then", async () => {
  const onNext = vi.fn();
  const draw = (activeDot: number) => (
    <PagerDots exp noOfDots={3} activeDot={activeDot} onNext={() => onNext()} />
  );
  const { rerender } = render(draw(0));
  await pass(3000);
  rerender(draw(0));
  await pass(3100);
  expect(onNext).toHaveBeenCalledTimes(1);

  rerender(draw(1));
  await pass(3000);
  rerender(draw(2));
  await pass(3100);
  expect(onNext).toHaveBeenCalledTimes(1);
  await pass(3000);
  expect(onNext).toHaveBeenCalledTimes(2);

  rerender(draw(3));
  await pass(10_000);
  expect(onNext).toHaveBeenCalledTimes(2);
});
