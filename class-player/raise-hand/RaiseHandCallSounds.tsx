import { SOUNDS, SoundPlayer } from '@kovani/class-player/kit/SoundPlayer';
import { useClass } from '@kovani/class-player/session/useClass';
import type { RaiseHandState } from '@kovani/class-player/store/models/raiseHand';
import { selectOwnHand } from '@kovani/class-player/store/slices/raiseHand';
import { useEffect, useState } from 'react';

type Sound = 'callInvite' | 'callPicked' | 'callDropped';

/** The invitation rings until it is answered; the other sounds play to their end. */
function soundOf(
  state: RaiseHandState | undefined,
  previous: RaiseHandState | undefined,
  playing: Sound | undefined,
): Sound | undefined {
  if (state === 'APPROVED') return 'callInvite';
  if (state === 'IN_CALL' && previous === 'ACCEPTED_CALL') return 'callPicked';
  if (!state && previous !== 'PENDING') return 'callDropped';
  return previous === 'APPROVED' ? undefined : playing;
}

export function RaiseHandCallSounds() {
  const session = useClass();
  const [sound, setSound] = useState<Sound>();
  useEffect(
    () =>
      session.watch(
        (state) => selectOwnHand(state)?.state,
        (state, previous) => setSound((playing) => soundOf(state, previous, playing)),
      ),
    [session],
  );
  if (!sound) return null;
  const repeat = sound === 'callInvite';
  return (
    <SoundPlayer
      source={SOUNDS[sound]}
      repeat={repeat}
      onEnd={repeat ? undefined : () => setSound(undefined)}
    />
  );
}
