import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing } from 'react-native';

/**
 * Animates `progress` between 0 (out) and 1 (in). `isMounted` stays true until the view has slid out, and
 * `onEnd` is called when a slide has run to its end.
 */
export function useSlide(isIn: boolean, duration: number, onEnd?: (isIn: boolean) => void) {
  const [progress] = useState(() => new Animated.Value(0));
  const [isMounted, setMounted] = useState(isIn);
  const hasBeenIn = useRef(false);
  const end = useEffectEvent(() => {
    setMounted(isIn);
    onEnd?.(isIn);
  });
  if (isIn && !isMounted) setMounted(true);

  useEffect(() => {
    hasBeenIn.current ||= isIn;
    if (!hasBeenIn.current) return undefined;
    const slide = Animated.timing(progress, {
      toValue: Number(isIn),
      duration,
      easing: Easing.ease,
      useNativeDriver: hasNativeDriver,
    });
    slide.start(({ finished }) => finished && end());
    return () => slide.stop();
  }, [isIn, duration, progress]);

  return { progress, isMounted };
}
