/*
 * Draws the cover shown over the player while a solution clip loads: a close button, a pulsing
 * disc and a loading text. When the cover is no longer wanted it slides up by its own measured
 * height, and it is removed once that slide has run to its end.
 */
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { box, type Drawing, Illustration } from '@kovani/class-player/kit/Illustration';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { DOUBT_PLAYER_STRINGS } from './texts';

const PULSE_MS = 1250;
const SLIDE_MS = 300;
const DISC = moderateScale(120);

const SOLUTION: Drawing = [
  { d: box(12, 6, 48, 36, 6), fill: 'BASE_1', stroke: 'TEXT_TERTIARY' },
  { d: 'M31 16v16l13-8z', fill: 'GREEN', stroke: 'GREEN' },
];

function Pulse() {
  const { TEXT_SECONDARY, BG_LIGHT } = usePlayerTheme();
  // One value drives both size and opacity, so the two cannot drift apart. It grows evenly from 1
  // to 1.5 in 1250 ms and then starts over.
  const scale = useTween(1.5, PULSE_MS, { from: 1, easing: Easing.linear, repeats: true });
  // The ring fades as it grows: at scale 1.1 the opacity is 0.25, and from 1.4, reached after 1000
  // ms, it is 0. The jump back to scale 1 goes unseen, because the ring is invisible before it and
  // then lies behind a front disc of equal size.
  const opacity = scale.interpolate({
    inputRange: [1, 1.2, 1.3, 1.4, 1.5],
    outputRange: [0.3, 0.2, 0.1, 0, 0],
  });
  return (
    <View>
      <Animated.View
        style={[
          styles.disc,
          styles.behind,
          { backgroundColor: TEXT_SECONDARY, opacity, transform: [{ scale }] },
        ]}
      />
      <View style={[styles.disc, { backgroundColor: BG_LIGHT }]}>
        <Illustration drawing={SOLUTION} height={64} />
      </View>
    </View>
  );
}

interface Props {
  readonly isVisible: boolean;
  readonly onClose: () => void;
}

/** Covers the player until the first clip is ready, then slides up and away. */
export function DoubtLoadingView({ isVisible, onClose }: Props) {
  const { BASE_0, TEXT_PRIMARY } = usePlayerTheme();
  const [{ height }, onLayout] = useSize();
  // The initializer function keeps one animated value for the life of the component instead of
  // building one per render.
  const [translateY] = useState(() => new Animated.Value(0));
  // A cover mounted as not visible starts out gone and never flashes. Nothing sets this back to
  // false, so showing the cover again after it has left takes a new mount.
  const [isGone, setIsGone] = useState(!isVisible);

  // The distance depends on the measured height, so a layout change during the slide stops it and
  // starts a new one towards the new height.
  useEffect(() => {
    if (isVisible) return undefined;
    const slide = Animated.timing(translateY, {
      toValue: -height,
      duration: SLIDE_MS,
      useNativeDriver: hasNativeDriver,
    });
    // Stopping the slide also calls back, with finished false. Without that test, a slide cut
    // short by the cleanup would remove the cover at once.
    slide.start(({ finished }) => finished && setIsGone(true));
    return () => slide.stop();
  }, [isVisible, height, translateY]);

  if (isGone) return null;
  return (
    <Animated.View
      style={[styles.cover, { backgroundColor: BASE_0, transform: [{ translateY }] }]}
      onLayout={onLayout}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={DOUBT_PLAYER_STRINGS.CLOSE}
        style={styles.close}
        onPress={onClose}
      >
        <KvIcon name="close" size={moderateScale(24)} color={TEXT_PRIMARY} />
      </Pressable>
      <Pulse />
      <ThemedText size={16} weight="semibold">
        {DOUBT_PLAYER_STRINGS.LOADING_VIDEO}
      </ThemedText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(40),
  },
  close: { position: 'absolute', top: 4, left: 4, padding: 12 },
  disc: { width: DISC, height: DISC, borderRadius: DISC / 2, alignItems: 'center', justifyContent: 'center' },
  behind: { position: 'absolute' },
});
