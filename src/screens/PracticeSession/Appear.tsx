/*
 * Fades its children in once after mounting and can move them up at the same time. One animated
 * value drives both effects, so they can't drift apart.
 */
import { KvAnimated, KvEasing } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { type ReactNode, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

const EASING = KvEasing.bezier(0.26, 0.1, 0.25, 0.89);

/** A value that runs from 0 to 1 once, `delay` milliseconds after mounting. */
function useEntrance(delay: number, duration = 500) {
  // The initialiser runs once per mounted component, so later renders keep the same value and
  // don't restart the fade.
  const [value] = useState(() => new KvAnimated.Value(0));
  useEffect(() => {
    const run = KvAnimated.timing(value, {
      toValue: 1,
      delay,
      duration,
      easing: EASING,
      useNativeDriver: hasNativeDriver,
    });
    run.start();
    // Stops the animation on unmounting or when the timing changes. The value isn't reset, so a
    // new run continues from where the last one stopped.
    return () => run.stop();
  }, [value, delay, duration]);
  return value;
}

interface Props {
  readonly delay?: number;
  readonly duration?: number;
  /** The distance it moves up while it fades in. */
  readonly rise?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

export function Appear({ delay = 0, duration, rise = 0, style, children }: Props) {
  const opacity = useEntrance(delay, duration);
  // With a `rise` of 20, the content starts 20 below its place, is 10 below at half opacity and
  // ends in place.
  const translateY = opacity.interpolate({ inputRange: [0, 1], outputRange: [rise, 0] });
  // The animated styles come last, so an opacity or transform in `style` is overridden.
  return (
    <KvAnimated.View style={[style, { opacity, transform: [{ translateY }] }]}>{children}</KvAnimated.View>
  );
}
