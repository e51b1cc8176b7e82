import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

/** A value that runs to 1 while shown and back to 0, and whether anything is left to draw. */
export function useFade(isShown: boolean, duration: number) {
  const [opacity] = useState(() => new Animated.Value(0));
  const [isFading, setFading] = useState(false);
  const isDrawn = isShown || isFading;
  useEffect(() => {
    if (!isDrawn) return undefined;
    const toValue = isShown ? 1 : 0;
    const fade = Animated.timing(opacity, { toValue, duration, useNativeDriver: hasNativeDriver });
    setFading(true);
    fade.start(({ finished }) => finished && setFading(isShown));
    return () => fade.stop();
  }, [isShown, isDrawn, duration, opacity]);
  return { opacity, isDrawn };
}
