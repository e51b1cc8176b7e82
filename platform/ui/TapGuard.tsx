import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useTimeout } from '../useTimeout';
import { Pressable } from './Pressable';

/**
 * Milliseconds. A tap sooner than this can't be meant for what has just appeared: it is the second one of a double tap,
 * or was meant for what lay there before.
 */
export const TAP_GUARD_TIME = 400;

/** The second tap of a double tap comes sooner. */
export const DOUBLE_TAP_TIME = 250;

/** By then, who taps on and on, as on a reaction, has seen what lies there now. */
const LONGEST_TIME = 1000;

/** Also covers what the buttons below it accept beside their edges. */
const HIT_SLOP = 12;

interface Props {
  /** Shorter for what the learner has opened themselves, and expects. */
  readonly time?: number;
  /** It appeared where learners tap on and on: each tap starts the time anew. */
  readonly outlastsSeries?: boolean;
}

/**
 * Takes the first taps on its parent, which has just appeared; render it last in there. Keyboards and screen readers
 * press a button directly, not a place on the screen, so they get through.
 */
export function TapGuard({ time = TAP_GUARD_TIME, outlastsSeries = false }: Props) {
  const [isUp, setUp] = useState(true);
  const [tapCount, setTapCount] = useState(0);
  useTimeout(() => setUp(false), LONGEST_TIME);
  useTimeout(() => setUp(false), time, tapCount);
  // A plain view would pass the tap on to a row or card around the parent.
  return (
    isUp && (
      <Pressable
        testID="tap-guard"
        accessible={false}
        focusable={false}
        tabIndex={-1}
        hitSlop={HIT_SLOP}
        style={STYLES.guard}
        onPress={outlastsSeries ? () => setTapCount(tapCount + 1) : undefined}
      />
    )
  );
}

// Android hoists what a plain view raises, so the guard has to be raised, too.
const STYLES = StyleSheet.create({ guard: { ...StyleSheet.absoluteFill, zIndex: 1 } });
