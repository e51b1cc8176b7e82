import { type MouseEvent, useEffect, useRef } from 'react';
import { type KvPlayerProps, videoAddress } from './lessonVideo';

/** Plays a lesson of the course over the picture that it stands on. */
export function KvPlayer(props: KvPlayerProps) {
  const { play = false } = props;
  const address = videoAddress(props);
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    // A browser may want a tap first; the controls are there for it.
    if (play) video.current?.play().catch(() => undefined);
    else video.current?.pause();
  }, [play]);
  if (!address) return null;
  return (
    // biome-ignore lint/a11y/useMediaCaption: lessons come without captions
    <video ref={video} src={address} controls playsInline onClick={keepTap} style={FILLING} />
  );
}

/** What the learner taps in the player is not for the card. */
const keepTap = (event: MouseEvent) => event.stopPropagation();

const FILLING = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  background: '#000',
} as const;
