/*
 * Runs the GIF view against a fake GIF and checks which commands its handle gets as a replay
 * plays, buffers and seeks.
 */
import { setIsVideoBuffering, setIsVideoPlaying } from '@kovani/class-player/store/slices/video';
import type { GifProps } from '@kovani/platform/media/gifProps';
import { createTimelinePlayer } from '@kovani/sample/testTimeline';
import { act, render } from '@testing-library/react';
import { useEffect, useImperativeHandle } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { SlideGifView } from './SlideGifView';

/**
 * Hoisted because vi.mock is moved above the imports, where an ordinary constant wouldn't be set
 * yet.
 */
const gif = vi.hoisted(() => ({ seekToTime: vi.fn(), pauseGif: vi.fn() }));

vi.mock('@kovani/platform/media/GifView', () => ({
  GifView({ ref, onLoad }: GifProps) {
    useImperativeHandle(ref, () => gif);
    // Reports the load straight after mounting, as the view sends no commands before it.
    useEffect(onLoad, [onLoad]);
    return null;
  },
}));

it('keeps a GIF in sync with a replay, also through buffering and a seek', () => {
  const player = createTimelinePlayer('replay');
  const { store, clock } = player;
  store.dispatch(setIsVideoPlaying(true));
  clock.report(12.5);
  render(
    <Provider store={store}>
      <SlideGifView url="http://127.0.0.1/a.gif" player={player} playTime={10_000} onLoad={() => {}} />
    </Provider>,
  );
  // 12.5 seconds less the start at 10 seconds leaves 2500 ms.
  expect(gif.seekToTime).toHaveBeenLastCalledWith(2500, true);

  act(() => void store.dispatch(setIsVideoBuffering(true)));
  expect(gif.pauseGif).toHaveBeenCalledOnce();

  clock.report(9);
  act(() => player.seek(clock.time));
  // The clock is now a second before the GIF's start, so the position is held at 0. The false is
  // there because the video is still buffering.
  expect(gif.seekToTime).toHaveBeenLastCalledWith(0, false);
});
