/*
 * Keeps an animated slide at the position that fits the class's time. The store decides its speed
 * and whether it runs; once the GIF has loaded, an effect moves it to the time passed since
 * playTime, and does so again after each seek of the player.
 */
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import type { TimelinePlayer } from '@kovani/class-player/timeline/TimelinePlayer';
import { GifView } from '@kovani/platform/media/GifView';
import type { GifHandle } from '@kovani/platform/media/gifProps';
import { settings } from '@kovani/platform/settings';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

interface Props {
  readonly url: string;
  /** Without a player the GIF is paused. */
  readonly player?: TimelinePlayer;
  /** When the educator started it, in timeline milliseconds. */
  readonly playTime: number | null;
  readonly onLoad: () => void;
}

/** An animated slide, in step with the class. Give it its URL as `key`. */
export function SlideGifView({ url, player, playTime, onLoad }: Props) {
  const gif = useRef<GifHandle>(null);
  const [isLoaded, setIsLoaded] = useState(false);
  const isDownloaded = useClassSelector(({ classData }) => classData.isDownloaded ?? false);
  const speed = useClassSelector(({ classData, screen }) => (classData.isReplay ? screen.playbackSpeed : 1));
  // A replay or live DVR follows the video, and otherwise the GIF runs while the app is active. A
  // return to the app changes this value, so the effect below seeks again and catches up.
  const isRunning = useClassSelector(({ classData, screen, video }) =>
    classData.isReplay || classData.isLiveDVR
      ? video.isVideoPlaying && !video.isVideoBuffering
      : screen.appState === 'ACTIVE',
  );

  useEffect(() => {
    if (!isLoaded) return;
    if (!player || playTime === null) return gif.current?.pauseGif();
    // Reads the player's time at each call, so the same function serves later seeks. A time before
    // the GIF's start gives 0.
    const seek = () => gif.current?.seekToTime(Math.max(0, player.time - playTime), isRunning);
    seek();
    if (!isRunning) gif.current?.pauseGif();
    // Removes the listener before the effect runs again, or it would go on seeking with an
    // outdated isRunning.
    return player.onSeek(seek).remove;
  }, [player, playTime, isLoaded, isRunning]);

  return (
    <GifView
      ref={gif}
      src={url.replace(settings.documentHost, () => `${BaseUrlUtil.getURLs().DATA_URL}/zamzar`)}
      playBackSpeed={speed}
      isDownloaded={isDownloaded}
      style={StyleSheet.absoluteFill}
      onLoad={() => {
        // Nothing sets this back to false, which is why a new URL needs a new key.
        setIsLoaded(true);
        onLoad();
      }}
    />
  );
}
