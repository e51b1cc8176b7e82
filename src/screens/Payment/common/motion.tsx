import {
  KvAnimated,
  KvAnimatedView,
  KvEasing,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { type ReactNode, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

const EASING = KvEasing.bezier(0.26, 0.1, 0.25, 0.89);

export const animateTo = (value: KvAnimated.Value, toValue: number, duration: number, delay = 0) =>
  KvAnimated.timing(value, { toValue, duration, delay, easing: EASING, useNativeDriver: hasNativeDriver });

interface Props {
  readonly from?: 'below' | 'left' | 'here';
  readonly distance?: number;
  readonly duration?: number;
  readonly delay?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Fades in and moves into place when it mounts. */
export function Entrance({ from = 'below', distance, duration = 700, delay, style, children }: Props) {
  const [{ progress, look }] = useState(() => {
    const progress = new KvAnimated.Value(0);
    const offset = (start: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [start, 0] });
    const transform =
      from === 'left'
        ? [{ translateX: offset(-T.SPACING_XXLARGE) }]
        : [{ translateY: offset(from === 'here' ? 0 : (distance ?? T.SPACING_XLARGE)) }];
    return { progress, look: { opacity: progress, transform } };
  });
  useEffect(() => {
    const animation = animateTo(progress, 1, duration, delay);
    animation.start();
    return () => animation.stop();
  }, [progress, duration, delay]);
  return <KvAnimatedView style={[look, style]}>{children}</KvAnimatedView>;
}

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
