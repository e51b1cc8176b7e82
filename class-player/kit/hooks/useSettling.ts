import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';

/** Runs from 1 to 0 after each change of `state`, so that a view can start from where it was before. */
export function useSettling(state: unknown, duration: number): Animated.Value {
  const [change, setChange] = useState(() => ({ state, rest: new Animated.Value(0) }));
  if (change.state !== state) setChange({ state, rest: new Animated.Value(1) });
  useEffect(() => {
    const settling = Animated.timing(change.rest, {
      toValue: 0,
      duration,
      easing: Easing.linear,
      useNativeDriver: hasNativeDriver,
    });
    settling.start(({ finished }) => {
      // It stops when the last view that it moves unmounts. The next one must not stay where that was.
      if (!finished) setChange((now) => (now === change ? { ...now, rest: new Animated.Value(0) } : now));
    });
    return () => settling.stop();
  }, [change, duration]);
  return change.rest;
}
