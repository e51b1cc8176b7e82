import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

/** An animated value that follows `target`. It starts at `initial`, by default already on target. */
export function useTween(target: number, duration: number, initial = target): Animated.Value {
  const [value] = useState(() => new Animated.Value(initial));
  useEffect(() => {
    const animation = Animated.timing(value, { toValue: target, duration, useNativeDriver: hasNativeDriver });
    animation.start();
    return () => animation.stop();
  }, [value, target, duration]);
  return value;
}
