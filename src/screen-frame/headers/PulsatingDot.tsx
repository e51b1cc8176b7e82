import { hasNativeDriver } from '@kovani/platform/nativeDriver';
import { scaledSize } from '@kovani/platform/scaledSize';
import { useEffect, useState } from 'react';
import {
  KvAnimated,
  KvAnimatedView,
  KvEasing,
  KvView,
  THEME_CONSTANTS as T,
} from '../../ui-components/KvPrimitives';

const PULSE_TIME = 800;

/** Draws the learner's eye to the button on whose upper corner it lies. */
export function PulsatingDot() {
  const [pulse] = useState(() => new KvAnimated.Value(0));
  useEffect(() => {
    const beat = KvAnimated.timing(pulse, {
      toValue: 1,
      duration: PULSE_TIME,
      easing: KvEasing.linear,
      isInteraction: false,
      useNativeDriver: hasNativeDriver,
    });
    const beats = KvAnimated.loop(beat);
    beats.start();
    return () => beats.stop();
  }, [pulse]);

  const opacity = pulse.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  const scale = pulse.interpolate({ inputRange: [0, 1], outputRange: [1, 3] });
  return (
    <KvView pointerEvents="none" style={STYLES.box}>
      <KvAnimatedView style={[STYLES.ring, { opacity, transform: [{ scale }] }]} />
      <KvView style={STYLES.dot} />
    </KvView>
  );
}

const DOT_SIZE = scaledSize(10);

const STYLES = {
  box: {
    position: 'absolute',
    top: T.SPACING_TINY,
    right: 0,
    width: T.SPACING_MEDIUM,
    height: T.SPACING_MEDIUM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ring: {
    position: 'absolute',
    width: T.SPACING_TINY,
    height: T.SPACING_TINY,
    borderRadius: T.SPACING_TINY / 2,
    backgroundColor: T.red_variant,
  },
  dot: { width: DOT_SIZE, height: DOT_SIZE, borderRadius: DOT_SIZE / 2, backgroundColor: T.COLOR_ERROR },
} as const;
