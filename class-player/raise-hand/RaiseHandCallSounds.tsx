/*
 * Passes the state of the learner's own hand to the call sounds, or undefined while there is no
 * hand.
 */
import { CallSounds } from '@kovani/class-player/kit/CallSounds';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { selectOwnHand } from '@kovani/class-player/store/slices/raiseHand';

export function RaiseHandCallSounds() {
  return <CallSounds state={useClassSelector((state) => selectOwnHand(state)?.state)} />;
}
