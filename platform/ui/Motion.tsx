/*
 * Plays a movement by tweening one value from 0 to 1 and mapping it onto both opacity and scale,
 * which therefore stay in step.
 */
import { useMemo } from 'react';
import { Animated, Easing } from 'react-native';
import type { MotionProps, Movement } from './motionProps';
import { useTween } from './useTween';

export type { Movement };

/** A view with a linear animation that runs off the JS thread. */
export function Motion({ movement, style, children }: MotionProps) {
  const { milliseconds, repeats } = movement;
  const progress = useTween(1, milliseconds, { from: 0, easing: Easing.linear, repeats });
  const look = useMemo(() => styleAt(progress, movement), [movement, progress]);
  return <Animated.View style={[style, look]}>{children}</Animated.View>;
}

function styleAt(progress: Animated.Value, { opacity, scale }: Movement) {
  const along = (way: readonly number[]) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [...way] });
  // Without a scale, no transform is set. With a scale of [1, 2], a progress of 0.5 gives 1.5.
  return { opacity: along(opacity), ...(scale && { transform: [{ scale: along(scale) }] }) };
}
