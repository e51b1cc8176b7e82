import { ENTRANCE_EASING } from '@kovani/app/ui-components/layout/Entrance';
import { KvAnimated } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffect, useState } from 'react';

export const animateTo = (value: KvAnimated.Value, toValue: number, duration: number, delay = 0) =>
  KvAnimated.timing(value, {
    toValue,
    duration,
    delay,
    easing: ENTRANCE_EASING,
    useNativeDriver: hasNativeDriver,
  });

/**
 * Returns an opacity, a function that fades out, makes a change and fades back in, and whether that is under way: a tap
 * can then meet something else than the learner aimed at.
 */
export function useCrossFade() {
  const [opacity] = useState(() => new KvAnimated.Value(1));
  const [phase, setPhase] = useState<'still' | 'out' | 'in'>('still');
  useEffect(() => () => opacity.stopAnimation(), [opacity]);
  useEffect(() => {
    if (phase !== 'in') return;
    animateTo(opacity, 1, 200).start(({ finished }) => {
      if (finished) setPhase('still');
    });
  }, [opacity, phase]);
  const fadeThrough = (change: () => void) => {
    setPhase('out');
    animateTo(opacity, 0, 150).start(({ finished }) => {
      if (!finished) return;
      change();
      setPhase('in');
    });
  };
  return [opacity, fadeThrough, phase !== 'still'] as const;
}
