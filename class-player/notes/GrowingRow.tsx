import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

const GROWTH_MS = 300;

interface Props {
  /** The row has just joined a list that is on screen. */
  readonly isNew: boolean;
  readonly children: ReactNode;
}

/** Makes room for a new row little by little, so that the rows around it don't jump. */
export function GrowingRow({ isNew, children }: Props) {
  const [isGrown, setGrown] = useState(!isNew);
  const [progress] = useState(() => new Animated.Value(0));
  const [{ height }, onLayout] = useSize();
  useEffect(() => {
    if (isGrown || height === 0) return undefined;
    const growth = Animated.timing(progress, {
      toValue: 1,
      duration: GROWTH_MS,
      easing: Easing.inOut(Easing.ease),
      // Heights can only be animated from here.
      useNativeDriver: false,
    });
    growth.start(({ finished }) => finished && setGrown(true));
    return () => growth.stop();
  }, [isGrown, height, progress]);
  const growing = {
    height: progress.interpolate({ inputRange: [0, 1], outputRange: [0, height] }),
    opacity: progress,
    overflow: 'hidden',
  } as const;
  return (
    <Animated.View style={isGrown ? undefined : growing}>
      <View onLayout={isGrown ? undefined : onLayout} style={!isGrown && STYLES.measured}>
        {children}
      </View>
    </Animated.View>
  );
}

const STYLES = StyleSheet.create({
  // Android gives a view no more height than the box that it lies in has.
  measured: { position: 'absolute', left: 0, right: 0 },
});
