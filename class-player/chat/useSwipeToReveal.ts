/*
 * Turns a drag into an animated offset, which the caller applies to its view together with the
 * returned handlers. The offset and handlers last across renders while the distance stays the
 * same.
 */
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useMemo, useState } from 'react';
import { Animated, Easing, PanResponder } from 'react-native';

/** Lets a view be pulled to the left by up to `distance`; it slides back on release. */
export function useSwipeToReveal(distance: number) {
  const [isSwiping, setSwiping] = useState(false);
  const swipe = useMemo(() => {
    const translateX = new Animated.Value(0);
    const release = () => {
      setSwiping(false);
      Animated.timing(translateX, {
        toValue: 0,
        duration: 200,
        easing: Easing.ease,
        useNativeDriver: hasNativeDriver,
      }).start();
    };
    const { panHandlers } = PanResponder.create({
      // Takes the touch from child views only for a mainly horizontal pull of more than 6 to the
      // left: dx -10 with dy 4 passes, with dy 12 it doesn't.
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) => dx < -6 && Math.abs(dx) > Math.abs(dy),
      onPanResponderGrant: () => setSwiping(true),
      // With a distance of 60, dx -80 gives -60 and dx 15 gives 0.
      onPanResponderMove: (_, { dx }) => translateX.setValue(Math.max(-distance, Math.min(0, dx))),
      onPanResponderRelease: release,
      onPanResponderTerminate: release,
    });
    return { translateX, panHandlers };
  }, [distance]);
  return { ...swipe, isSwiping };
}
