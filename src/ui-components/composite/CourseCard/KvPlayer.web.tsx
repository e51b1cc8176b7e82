import { type MouseEvent, useEffect, useRef } from 'react';
import { type KvPlayerProps, lessonVideoUrl } from './lessonVideo';

/** Plays a lesson inline, over the course thumbnail. */
export function KvPlayer(props: KvPlayerProps) {
  const { play = false } = props;
  const url = lessonVideoUrl(props);
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    // The browser may block autoplay; the learner can then use the controls.
    if (play) video.current?.play().catch(() => undefined);
    else video.current?.pause();
  }, [play]);
  if (!url) return null;
  return (
    // biome-ignore lint/a11y/useMediaCaption: lessons come without captions
    <video ref={video} src={url} controls playsInline onClick={stopClick} style={FILL_PARENT} />
  );
}

/** Keeps clicks in the player from reaching the card. */
const stopClick = (event: MouseEvent) => event.stopPropagation();

const FILL_PARENT = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  background: '#000',
} as const;
