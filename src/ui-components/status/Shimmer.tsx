import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { useTween } from '@kovani/platform/ui/useTween';
import { useTimeout } from '@kovani/platform/useTimeout';
import { memo, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import {
  type KvAnimated,
  KvAnimatedView,
  KvStyleSheet,
  KvView,
  useKvTheme,
} from '../primitives/KvPrimitives';

interface Props {
  /** The highlight's position, 0 to 1; omit for no highlight. Blocks that share a value shimmer in sync. */
  readonly shimmerPosition?: number | KvAnimated.Value;
  /** The highlight's width, on the same scale. */
  readonly widthShimmer?: number;
  /** The colours before, in and after the highlight. */
  readonly colorShimmer?: readonly string[];
  /** Read once, on mount. */
  readonly style?: StyleProp<ViewStyle>;
}

/** One block of a loading skeleton, with a moving highlight. */
export const Shimmer = memo(function Shimmer(props: Props) {
  const { shimmerPosition, widthShimmer = 0.5, colorShimmer = [] } = props;
  const { colors } = useKvTheme();
  const [shape] = useState(() => KvStyleSheet.flatten(props.style));
  // Measuring costs an extra render per block, just when the content arrives, so prefer a fixed width.
  const [width, setWidth] = useState(typeof shape?.width === 'number' ? shape.width : undefined);
  if (shimmerPosition === undefined) {
    return <KvView aria-hidden style={[shape, { backgroundColor: colorShimmer[0] ?? colors.divider }]} />;
  }
  const distance = (width ?? 0) * TRAVEL;
  const translateX =
    typeof shimmerPosition === 'number'
      ? shimmerPosition * distance
      : shimmerPosition.interpolate({ inputRange: [0, 1], outputRange: [0, distance] });
  return (
    <KvView
      // Force a remount: an already mounted view doesn't fire `onLayout`.
      key="shining"
      aria-hidden
      onLayout={width === undefined ? ({ nativeEvent }) => setWidth(nativeEvent.layout.width) : undefined}
      style={[shape, STYLES.block]}
    >
      <KvAnimatedView style={[STYLES.light, { transform: [{ translateX }] }]}>
        <LinearGradientView
          colors={colorShimmer.length > 0 ? colorShimmer : [colors.divider, colors.shimmer, colors.divider]}
          locations={[0, 0.5, 1].map((share) => BAND_START + share * widthShimmer * (1 - BAND_START))}
          start={LEFT}
          end={RIGHT}
          style={KvStyleSheet.absoluteFill}
        />
      </KvAnimatedView>
    </KvView>
  );
});

/** Delay before the shimmer starts: fast loads don't need it, and finish sooner without it. */
const START_DELAY = 500;

/** An animated value that loops from 0 to 1 every second, starting shortly after mount. */
export function useShimmerPosition() {
  const [isDue, setDue] = useState(false);
  useTimeout(() => setDue(true), START_DELAY);
  const position = useTween(1, isDue ? 1000 : undefined, { from: 0, repeats: true });
  return isDue ? position : undefined;
}

/**
 * The highlight starts half a block's width left of the block and exits at its right edge. It is part of a
 * gradient that is painted once, then only translated, and always covers the block.
 */
const TRAVEL = 1.5;
const BAND_START = 0.4;
const LEFT = { x: 0, y: 0.5 };
const RIGHT = { x: 1, y: 0.5 };

const STYLES = {
  block: { overflow: 'hidden' },
  light: { position: 'absolute', top: 0, bottom: 0, left: '-150%', width: '250%' },
} as const;
