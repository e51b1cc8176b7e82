import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { act, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ANIMATIONS } from '../pictures/animations';
import { AnswerAnimation } from './AnswerAnimation';

// On the web, animations finish immediately when NODE_ENV is "test".
vi.hoisted(() => vi.stubEnv('NODE_ENV', 'development'));

const advanceTime = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));

beforeEach(() => {
  vi.useFakeTimers();
});

test.each([
  { title: 'at its own speed', props: {}, end: 900 },
  { title: 'in a given time', props: { duration: 2000 }, end: 2000 },
  { title: 'from the middle', props: { progress: 0.5 }, end: 450 },
  { title: 'after a delay', props: { delay: 300 }, end: 1200 },
  { title: 'without an end', props: { loop: true }, end: undefined },
  { title: 'not at all', props: { autoPlay: false }, end: undefined },
  {
    title: 'not at all on Android 7, but a still picture',
    props: { name: 'correct' },
    end: 0,
    isNougat: true,
  },
  { title: 'not later on Android 7', props: { delay: 300 }, end: undefined, isNougat: true },
])('plays $title', async ({ props, end, isNougat = false }) => {
  vi.spyOn(deviceUtils, 'isNougat').mockReturnValue(isNougat);
  const onFinish = vi.fn();
  render(<AnswerAnimation source={ANIMATIONS.correct} onAnimationFinish={onFinish} {...props} />);
  if (end) {
    await advanceTime(end - 50);
    expect(onFinish).not.toHaveBeenCalled();
  }
  await advanceTime(100);
  expect(onFinish).toHaveBeenCalledTimes(end === undefined ? 0 : 1);
  await advanceTime(10_000);
  expect(onFinish).toHaveBeenCalledTimes(end === undefined ? 0 : 1);
});

test('reports each animation once, and none after unmount', async () => {
  const onFinish = vi.fn();
  const draw = (source: typeof ANIMATIONS.correct | typeof ANIMATIONS.wrong) => (
    <AnswerAnimation source={source} delay={300} onAnimationFinish={() => onFinish()} />
  );
  const { rerender, unmount } = render(draw(ANIMATIONS.correct));
  await advanceTime(2000);
  rerender(draw(ANIMATIONS.correct));
  await advanceTime(2000);
  expect(onFinish).toHaveBeenCalledTimes(1);
  rerender(draw(ANIMATIONS.wrong));
  await advanceTime(2000);
  expect(onFinish).toHaveBeenCalledTimes(2);
  rerender(draw(ANIMATIONS.correct));
  unmount();
  await advanceTime(2000);
  expect(onFinish).toHaveBeenCalledTimes(2);
});
