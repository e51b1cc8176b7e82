import { useEffect, useRef } from 'react';
import type { SoundProps } from './soundProps';

/** Plays a sound while mounted. */
export function Sound({ source, repeat = false, paused = false, onEnd }: SoundProps) {
  const audio = useRef<HTMLAudioElement>(null);
  useEffect(() => {
    const element = audio.current;
    if (paused || !element) return undefined;
    // A browser refuses to play before the first tap on the page; the sound is then skipped.
    element.play().catch(() => {});
    return () => element.pause();
  }, [paused]);
  // biome-ignore lint/a11y/useMediaCaption: a signal tone has no words.
  return <audio ref={audio} src={String(source)} loop={repeat} onEnded={onEnd} />;
}
