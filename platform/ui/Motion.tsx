import { useEffect, useMemo, useState } from 'react';
import { Animated, Easing } from 'react-native';
import type { MotionProps, Movement } from './motionProps';

export type { Movement };

/** A view with a linear animation that runs off the JS thread. */
export function Motion({ movement, style, children }: MotionProps) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const once = Animated.timing(progress, {
      toValue: 1,
      duration: movement.milliseconds,
      easing: Easing.linear,
      // Don't delay list rendering until the animation ends.
      isInteraction: false,
      useNativeDriver: true,
    });
    const run = movement.repeats ? Animated.loop(once) : once;
    run.start();
    return () => run.stop();
  }, [movement, progress]);
  const look = useMemo(() => styleAt(progress, movement), [movement, progress]);
  return <Animated.View style={[style, look]}>{children}</Animated.View>;
}

function styleAt(progress: Animated.Value, { opacity, scale }: Movement) {
  const along = (way: readonly number[]) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [...way] });
  return { opacity: along(opacity), ...(scale && { transform: [{ scale: along(scale) }] }) };
}
