/*
 * Draws the spinner as SVG and turns it with an endless animation. The drawing itself never
 * changes; only the view around it rotates.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useTween } from '@kovani/platform/ui/useTween';
import { useId } from 'react';
import { Animated, Easing } from 'react-native';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import type { PlayerLoaderProps } from './playerLoaderProps';

const TURN_MS = 800;

/** A spinner made of two fading arcs. */
export function PlayerLoader({ size = 40, color }: PlayerLoaderProps) {
  const { GREEN } = usePlayerTheme();
  // SVG ids are shared by the whole page, so each spinner needs its own or it could pick up
  // another's gradient and colour.
  const gradient = useId();
  // Linear easing keeps the speed even across repeats, and since 360 degrees looks the same as 0,
  // the restart can't be seen.
  const turn = useTween(1, TURN_MS, { from: 0, easing: Easing.linear, repeats: true });

  const side = moderateScale(size);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  // The path is the upper arc of a circle of radius 16 around (20, 20), and the second copy is the
  // same arc turned by 180 degrees. The gradient turns with it, so both arcs fade out behind their
  // leading end. With a stroke of 4 they reach 18 from the centre, inside the 40-unit box.
  return (
    <Animated.View
      accessibilityLabel="Loading"
      role="progressbar"
      style={{ width: side, height: side, transform: [{ rotate }] }}
    >
      <Svg width={side} height={side} viewBox="0 0 40 40">
        <Defs>
          <LinearGradient id={gradient} x1="0" y1="0" x2="1" y2="0">
            <Stop offset="0" stopColor={color ?? GREEN} stopOpacity={0} />
            <Stop offset="1" stopColor={color ?? GREEN} />
          </LinearGradient>
        </Defs>
        {[0, 180].map((angle) => (
          <Path
            key={angle}
            d="M4.3 17A16 16 0 0 1 35.7 17"
            transform={`rotate(${angle} 20 20)`}
            fill="none"
            stroke={`url(#${gradient})`}
            strokeWidth={4}
            strokeLinecap="round"
          />
        ))}
      </Svg>
    </Animated.View>
  );
}
