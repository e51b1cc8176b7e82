import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Dimensions, StyleSheet } from 'react-native';

const SLIDE_MS = 500;

interface Props {
  readonly show: boolean;
  readonly color: string;
  /** Called when the cover has slid out. */
  readonly onExit?: () => void;
  readonly children: ReactNode;
}

/** Covers the class screen at once, and leaves by sliding up. */
export function SlideUpCover({ show, color, onExit, children }: Props) {
  const [translateY] = useState(() => new Animated.Value(0));
  const [isDrawn, setDrawn] = useState(show);
  const [height, setHeight] = useState<number>();
  if (show && !isDrawn) setDrawn(true);

  const slideOut = useEffectEvent(() => {
    const toValue = -(height ?? Dimensions.get('window').height + 200);
    Animated.timing(translateY, { toValue, duration: SLIDE_MS, useNativeDriver: hasNativeDriver }).start();
  });
  const exit = useEffectEvent(() => {
    setDrawn(false);
    onExit?.();
  });
  useEffect(() => {
    if (show) return undefined;
    slideOut();
    // The class waits for the exit, so it must not depend on frames being drawn.
    const timer = setTimeout(exit, SLIDE_MS);
    return () => {
      clearTimeout(timer);
      translateY.setValue(0);
    };
  }, [show, translateY]);

  if (!isDrawn) return null;
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[StyleSheet.absoluteFill, { backgroundColor: color, transform: [{ translateY }] }]}
    >
      {children}
    </Animated.View>
  );
}
