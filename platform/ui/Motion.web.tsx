import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTimeout } from '../useTimeout';
import type { MotionProps, Movement } from './motionProps';

export type { Movement };

/** A view with a linear animation that runs off the JS thread. */
export function Motion({ movement, style, children }: MotionProps) {
  // Browsers restart a CSS animation when a hidden view is shown again, so remove it once it ends.
  const [isOver, setOver] = useState(false);
  useTimeout(() => setOver(true), movement.repeats ? undefined : movement.milliseconds);
  return <View style={[style, isOver ? styleAt(movement, 1) : styleOf(movement)]}>{children}</View>;
}

const styleAt = ({ opacity, scale }: Movement, end: 0 | 1) => ({
  opacity: opacity[end],
  ...(scale && { transform: `scale(${scale[end]})` }),
});

const styles = new WeakMap<Movement, object>();

/** Uses a CSS animation, because `Animated` would re-render on every frame. */
function styleOf(movement: Movement): object {
  const known = styles.get(movement);
  if (known) return known;
  const { milliseconds, repeats } = movement;
  const animation: object = {
    animationKeyframes: [{ from: styleAt(movement, 0), to: styleAt(movement, 1) }],
    animationDuration: `${milliseconds}ms`,
    animationTimingFunction: 'linear',
    animationIterationCount: repeats ? 'infinite' : 1,
  };
  const { moving } = StyleSheet.create({ moving: animation });
  styles.set(movement, moving);
  return moving;
}
