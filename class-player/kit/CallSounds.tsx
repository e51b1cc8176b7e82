/*
 * Plays the sound that belongs to a change of the learner's hand state. `CallSounds` compares the
 * state with the one it saw last, and `soundAfter` picks the next sound from the two and from what
 * is playing. A sound leaves when it ends, when a later change replaces or stops it, or, for the
 * drop sound, when a timer runs out.
 */
import type { RaiseHandState } from '@kovani/class-player/store/models/raiseHand';
import { backgroundTimer } from '@kovani/platform/device/backgroundTimer';
import type { SoundProps } from '@kovani/platform/media/soundProps';
import { useEffect, useState } from 'react';
import { SOUNDS, SoundPlayer } from './SoundPlayer';

const DROP_SOUND_MS = 2000;

const DEFAULT_SOUNDS = {
  INVITED: SOUNDS.callInvite,
  CALL_CONNECTED: SOUNDS.callPicked,
  CALL_DROPPED: SOUNDS.callDropped,
};

type AudioType = keyof typeof DEFAULT_SOUNDS;

/** The invitation rings until it is answered; the other sounds play to their end. */
function soundAfter(
  previous: RaiseHandState | undefined,
  state: RaiseHandState | undefined,
  playing: AudioType | undefined,
): AudioType | undefined {
  if (state === 'APPROVED') return 'INVITED';
  if (state === 'IN_CALL' && previous === 'ACCEPTED_CALL') return 'CALL_CONNECTED';
  // A hand lowered from PENDING had no invitation or call to lose, so it makes no drop sound.
  if (!state && previous !== 'PENDING') return 'CALL_DROPPED';
  // Leaving APPROVED stops the ringing. Any other change lets the current sound go on, so muting
  // right after connecting doesn't cut it off.
  return previous === 'APPROVED' ? undefined : playing;
}

interface Props extends Pick<SoundProps, 'playInBackground'> {
  /** Of the learner's own hand; undefined while it is down. */
  readonly state: RaiseHandState | undefined;
  /** Replaces default sounds. */
  readonly sounds?: Readonly<Partial<Record<AudioType, SoundProps['source']>>>;
}

/** The sounds of the learner's own invitation and call. */
export function CallSounds({ state, sounds, playInBackground }: Props) {
  // Starts at the current state, so mounting in the middle of a call plays nothing.
  const [seen, setSeen] = useState(state);
  const [audioType, setAudioType] = useState<AudioType>();
  // Setting state while rendering makes React render again at once, before the old sound reaches
  // the screen. Updating `seen` is what ends the repetition.
  if (seen !== state) {
    setSeen(state);
    setAudioType(soundAfter(seen, state, audioType));
  }
  // Removes the drop sound after 2 seconds even if its end is not reported. A change of sound
  // before that clears the timer, which would otherwise silence the new one.
  useEffect(() => {
    if (audioType !== 'CALL_DROPPED') return undefined;
    const timer = backgroundTimer.setTimeout(() => setAudioType(undefined), DROP_SOUND_MS);
    return () => backgroundTimer.clearTimeout(timer);
  }, [audioType]);
  if (!audioType) return null;
  const repeat = audioType === 'INVITED';
  return (
    <SoundPlayer
      source={sounds?.[audioType] ?? DEFAULT_SOUNDS[audioType]}
      repeat={repeat}
      playInBackground={playInBackground}
      onEnd={repeat ? undefined : () => setAudioType(undefined)}
    />
  );
}
