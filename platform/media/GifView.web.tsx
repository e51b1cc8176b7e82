/*
 * Decodes a GIF into frames and paints them on a canvas, timed by their own lengths. One effect
 * fetches and decodes `src`; a second paints when the frames, `playback` or the speed change, and
 * sets a timer for the next frame while playing. `position` carries the time between the painting
 * and the handle's methods. If decoding fails, an `img` shows the GIF and the handle has no effect
 * on it.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { View } from 'react-native';
import { useEffectEvent } from '../useEffectEvent';
import type { GifProps } from './gifProps';

interface Frame {
  readonly image: VideoFrame;
  /** Milliseconds into the animation. */
  readonly end: number;
}

const DEFAULT_FRAME_TIME = 100;
const FILL = { width: '100%', height: '100%', objectFit: 'contain' } as const;

async function decode(src: string): Promise<Frame[]> {
  const data = await (await fetch(src)).arrayBuffer();
  const decoder = new ImageDecoder({ data, type: 'image/gif' });
  const frames: Frame[] = [];
  try {
    await decoder.tracks.ready;
    for (let frameIndex = 0; frameIndex < (decoder.tracks.selectedTrack?.frameCount ?? 1); frameIndex++) {
      const { image } = await decoder.decode({ frameIndex });
      // A frame's duration is in microseconds, and a missing or zero one counts as 100 ms:
      // durations of 50000 and null give ends of 50 and 150.
      frames.push({
        image,
        end: (frames.at(-1)?.end ?? 0) + ((image.duration ?? 0) / 1000 || DEFAULT_FRAME_TIME),
      });
    }
    return frames;
  } finally {
    decoder.close();
  }
}

/** A GIF that can be paused and sought. A browser that can't decode its frames shows a plain image. */
export function GifView({ ref, src, playBackSpeed, style, onLoad }: GifProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const [frames, setFrames] = useState<readonly Frame[] | 'unavailable'>([]);
  // An object, so that a seek while paused is a state change too and repaints.
  const [playback, setPlayback] = useState({ isPlaying: false });
  const position = useRef(0);
  const reportLoad = useEffectEvent(onLoad);

  useImperativeHandle(
    ref,
    () => ({
      seekToTime(time, isPlaying) {
        position.current = time;
        setPlayback({ isPlaying });
      },
      pauseGif: () => setPlayback({ isPlaying: false }),
    }),
    [],
  );

  useEffect(() => {
    let isCurrent = true;
    const decoding = decode(src).catch(() => undefined);
    void decoding.then((decoded) => {
      if (!isCurrent) return;
      setFrames(decoded ?? 'unavailable');
      if (decoded) reportLoad();
    });
    return () => {
      isCurrent = false;
      // Waits for the decoding, so that frames which arrive after the cleanup are closed too; a
      // VideoFrame holds its memory until then.
      void decoding.then((decoded = []) => {
        for (const { image } of decoded) image.close();
      });
    };
  }, [src]);

  useEffect(() => {
    if (frames === 'unavailable') return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const paint = () => {
      // With ends of 50 and 150, position 170 wraps to 20: the first frame, with 30 ms left, or 15
      // at double speed.
      const time = position.current % (frames.at(-1)?.end ?? 1);
      const frame = frames.find(({ end }) => time < end);
      if (!frame || !canvas.current) return;
      Object.assign(canvas.current, { width: frame.image.displayWidth, height: frame.image.displayHeight });
      canvas.current.getContext('2d')?.drawImage(frame.image, 0, 0);
      if (!playback.isPlaying) return;
      timer = setTimeout(
        () => {
          // The last frame's end wraps to 0, which starts the loop again.
          position.current = frame.end;
          paint();
        },
        (frame.end - time) / playBackSpeed,
      );
    };
    paint();
    return () => clearTimeout(timer);
  }, [frames, playback, playBackSpeed]);

  return (
    <View style={style}>
      {frames === 'unavailable' ? (
        <img src={src} alt="" style={FILL} onLoad={onLoad} />
      ) : (
        <canvas ref={canvas} style={FILL} />
      )}
    </View>
  );
}
