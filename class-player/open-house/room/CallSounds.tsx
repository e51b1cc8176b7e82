import { SOUNDS, SoundPlayer } from '@kovani/class-player/kit/SoundPlayer';
import { KOBackgroundTimer } from '@kovani/class-player/socket/KOBackgroundTimer';
import { useRoomStore } from '@kovani/class-player/store/openHouseState';
import type { RaiseHandSlice } from '@kovani/class-player/store/slices/raiseHand';
import { watch } from '@kovani/class-player/store/watch';
import { useEffect, useState } from 'react';

const DROP_SOUND_MS = 2000;

type Sound = 'callInvite' | 'callPicked' | 'callDropped' | undefined;

function soundAfter(before: RaiseHandSlice, now: RaiseHandSlice, playing: Sound): Sound {
  if (now.isInCall && !before.isInCall) return 'callPicked';
  if (now.hasAcceptedCall && !before.hasAcceptedCall) return undefined;
  if (now.isHandApproved === before.isHandApproved) return playing;
  return now.isHandApproved ? 'callInvite' : 'callDropped';
}

/** The sounds of the learner's own invitation and call. */
export function CallSounds() {
  const store = useRoomStore();
  const [sound, setSound] = useState<Sound>();
  useEffect(
    () =>
      watch(
        store,
        ({ raiseHand }) => raiseHand,
        (now, before) => setSound((playing) => soundAfter(before, now, playing)),
      ),
    [store],
  );
  useEffect(
    () =>
      sound === 'callDropped'
        ? KOBackgroundTimer.timers(true)(DROP_SOUND_MS, () => setSound(undefined))
        : undefined,
    [sound],
  );
  if (!sound) return null;
  const repeat = sound === 'callInvite';
  return (
    <SoundPlayer
      source={SOUNDS[sound]}
      repeat={repeat}
      playInBackground
      onEnd={repeat ? undefined : () => setSound(undefined)}
    />
  );
}
