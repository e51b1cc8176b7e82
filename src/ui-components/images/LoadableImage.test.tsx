/*
 * Checks when LoadableImage shows its placeholder, which callbacks it calls and how it retries,
 * and what pressing an Avatar reports. A stub replaces the global Image, and fake timers drive
 * both its loading and the component's own delays. Each test therefore installs the stub before it
 * renders, then moves the clock to a chosen moment.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { KvText } from '../primitives/KvPrimitives';
import { Avatar } from './Avatar';
import { LoadableImage } from './LoadableImage';

/**
 * The asynchronous variant also lets promises settle between timers, and act applies the state
 * updates before the next assertion.
 */
const advanceTime = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));

beforeEach(() => {
  vi.useFakeTimers();
});

/** Makes images load, or fail, after a time in milliseconds. */
function stubImageLoading(loads: boolean, after = 800) {
  class Picture {
    naturalWidth = 320;
    naturalHeight = 180;
    onload?: (event: object) => void;
    onerror?: () => void;
    decode = async () => undefined;
    constructor() {
      // The handlers are looked up when the timer fires, so they can be assigned after
      // construction.
      setTimeout(() => (loads ? this.onload?.({}) : this.onerror?.()), after);
    }
  }
  vi.stubGlobal('Image', Picture);
}

test.each([
  { title: 'loads', uri: 'https://pictures.example/a.png', loads: true, atLast: false },
  {
    title: "doesn't come",
    uri: 'https://pictures.example/b.png',
    loads: false,
    meanwhile: true,
    atLast: true,
  },
  { title: 'is missing', uri: '', loads: true, atLast: true },
])('shows a placeholder for an image that $title', async ({ uri, loads, atLast }) => {
  stubImageLoading(loads);
  const [onLoad, onError] = [vi.fn(), vi.fn()];
  const placeholder = <KvText>No picture yet</KvText>;
  render(<LoadableImage source={{ uri }} defaultSource={placeholder} onLoad={onLoad} onError={onError} />);
  const isShown = () => screen.queryByText('No picture yet') !== null;
  // At 600 ms the placeholder's 500 ms delay is over, but the stub's 800 ms load is not.
  await advanceTime(600);
  expect(isShown()).toBe(true);
  // The clock now stands at 1600 ms. A picture loaded at 800 ms has finished its 300 ms fade at
  // 1100 ms, so its placeholder is gone.
  await advanceTime(1000);
  expect(isShown()).toBe(atLast);
  expect(onLoad.mock.calls).toMatchObject(uri && loads ? [[{ width: 320, height: 180 }]] : []);
  expect(onError).toHaveBeenCalledTimes(loads ? 0 : 1);
});

test('shows the placeholder as soon as an image fails', async () => {
  stubImageLoading(false, 50);
  const source = { uri: 'https://pictures.example/d.png' };
  render(<LoadableImage source={source} defaultSource={<KvText>No picture yet</KvText>} />);
  // The picture fails at 50 ms, and 100 ms is well before the usual 500 ms delay, so only the
  // failure itself can have brought up the placeholder.
  await advanceTime(100);
  expect(screen.getByText('No picture yet')).toBeTruthy();
});

test('loads an image that failed without internet once the connection returns', async () => {
  const [onLoad, onLine] = [vi.fn(), vi.spyOn(navigator, 'onLine', 'get')];
  onLine.mockReturnValue(false);
  stubImageLoading(false);
  render(<LoadableImage source={{ uri: 'https://pictures.example/c.png' }} onLoad={onLoad} />);
  await advanceTime(1000);
  // The new stub must be in place before the event, because the retry mounts a new image.
  stubImageLoading(true);
  onLine.mockReturnValue(true);
  act(() => void fireEvent(window, new Event('online')));
  await advanceTime(1000);
  expect(onLoad).toHaveBeenCalledOnce();
});

test.each([
  { username: 'meera', calls: [['meera']] },
  { username: '', calls: [] },
])('pressing the photo of "$username" reports $calls', ({ username, calls }) => {
  const onPress = vi.fn();
  render(<Avatar username={username} onPress={onPress} />);
  fireEvent.click(screen.getByRole('button'));
  expect(onPress.mock.calls).toEqual(calls);
});
