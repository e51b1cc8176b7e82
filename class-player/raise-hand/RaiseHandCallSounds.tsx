import { SOUNDS, SoundPlayer } from '@kovani/class-player/kit/SoundPlayer';
import { useClass } from '@kovani/class-player/session/useClass';
import type { RaiseHandState } from '@kovani/class-player/store/models/raiseHand';
import { selectOwnHand } from '@kovani/class-player/store/slices/raiseHand';
import { useEffect, useState } from 'react';

type Sound = 'callInvite' | 'callPicked' | 'callDropped';

function soundOf(state: RaiseHandState | undefined, previous: RaiseHandState | undefined): Sound | undefined {
  if (state === 'APPROVED') return 'callInvite';
  if (state === 'IN_CALL' && previous === 'ACCEPTED_CALL') return 'callPicked';
  return !state && previous !== 'PENDING' ? 'callDropped' : undefined;
}

export function RaiseHandCallSounds() {
  const session = useClass();
  const [sound, setSound] = useState<Sound>();
  useEffect(
    () =>
      session.watch(
        (state) => selectOwnHand(state)?.state,
        (state, previous) => setSound(soundOf(state, previous)),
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
