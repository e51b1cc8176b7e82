import { useEffect, useState } from 'react';
import { Animated, type EasingFunction } from 'react-native';
import { hasNativeDriver } from './nativeDriver';

interface Options {
  /** Where it starts. By default, it is on target already. */
  readonly from?: number;
  readonly delay?: number;
  /** Define it outside the component. */
  readonly easing?: EasingFunction;
  /** Starts over at the end, without end. */
  readonly repeats?: boolean;
  /** Sizes can only be animated from the script. */
  readonly isSize?: boolean;
}

/** An animated value that follows `target`. It stays where it is while `duration` is undefined. */
export function useTween(
  target: number,
  duration: number | undefined,
  { from = target, delay, easing, repeats, isSize }: Options = {},
): Animated.Value {
  const [value] = useState(() => new Animated.Value(from));
  useEffect(() => {
    if (duration === undefined) return undefined;
    const once = Animated.timing(value, {
      toValue: target,
      duration,
      delay,
      easing,
      // Don't delay list rendering until the animation ends.
      isInteraction: false,
      useNativeDriver: hasNativeDriver && !isSize,
    });
    const run = repeats ? Animated.loop(once) : once;
    run.start();
    return () => run.stop();
  }, [value, target, duration, delay, easing, repeats, isSize]);
  return value;
}
