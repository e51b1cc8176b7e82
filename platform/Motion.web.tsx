import { StyleSheet, View } from 'react-native';
import type { MotionProps, Movement } from './motionProps';

export type { Movement };

/** A view that moves by itself, evenly and without any work for the script thread. */
export function Motion({ movement, style, children }: MotionProps) {
  return <View style={[style, styleOf(movement)]}>{children}</View>;
}

const styles = new WeakMap<Movement, object>();

/** `Animated` would draw the view anew for each frame; a style sheet's animation is the browser's own work. */
function styleOf(movement: Movement): object {
  const known = styles.get(movement);
  if (known) return known;
  const { milliseconds, opacity, scale, repeats } = movement;
  const frame = (end: 0 | 1) => ({
    opacity: opacity[end],
    ...(scale && { transform: `scale(${scale[end]})` }),
  });
  const animation: object = {
    animationKeyframes: [{ from: frame(0), to: frame(1) }],
    animationDuration: `${milliseconds}ms`,
    animationTimingFunction: 'linear',
    animationIterationCount: repeats ? 'infinite' : 1,
  };
  const { moving } = StyleSheet.create({ moving: animation });
  styles.set(movement, moving);
  return moving;
}
