import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { memo, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvAnimated, KvAnimatedView, KvStyleSheet, KvView, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  /** How far the band has come, 0 to 1; no band without it. Blocks that share a position shine in step. */
  readonly shimmerPosition?: number | KvAnimated.Value;
  /** The band's width, in the same measure. */
  readonly widthShimmer?: number;
  /** The block's colour before the band, the band's own, and the one behind it. */
  readonly colorShimmer?: readonly string[];
  /** Size, shape and place; taken over once. */
  readonly style?: StyleProp<ViewStyle>;
}

/** One block of a placeholder for what is loading, with a band of light that crosses it. */
export const Shimmer = memo(function Shimmer(props: Props) {
  const { shimmerPosition, widthShimmer = 0.5, colorShimmer = [] } = props;
  const { colors } = useKvTheme();
  const [shape] = useState(() => KvStyleSheet.flatten(props.style));
  // Measuring draws a block once more, and a placeholder has many just when the content comes.
  const [width, setWidth] = useState(typeof shape?.width === 'number' ? shape.width : undefined);
  if (shimmerPosition === undefined) {
    return <KvView aria-hidden style={[shape, { backgroundColor: colorShimmer[0] ?? colors.divider }]} />;
  }
  const way = (width ?? 0) * WAY;
  const translateX =
    typeof shimmerPosition === 'number'
      ? shimmerPosition * way
      : shimmerPosition.interpolate({ inputRange: [0, 1], outputRange: [0, way] });
  return (
    <KvView
      // A view that is there already doesn't tell its size.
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

/** What comes within this time needs no sign that the app is still at work, and comes sooner without one. */
const PATIENCE = 500;

/** An animated position that runs from 0 to 1 every second, once its owner has been drawn for a moment. */
export function useShimmerPosition() {
  const [position, setPosition] = useState<KvAnimated.Value>();
  useEffect(() => {
    const timer = setTimeout(() => setPosition(new KvAnimated.Value(0)), PATIENCE);
    return () => clearTimeout(timer);
  }, []);
  useEffect(() => {
    if (!position) return undefined;
    const run = KvAnimated.timing(position, {
      toValue: 1,
      duration: 1000,
      isInteraction: false,
      useNativeDriver: hasNativeDriver,
    });
    const sweep = KvAnimated.loop(run);
    sweep.start();
    return () => sweep.stop();
  }, [position]);
  return position;
}

/**
 * The band starts half a block's width to the left of the block and leaves at its right edge. It is part
 * of a gradient that is painted once and then only moved, and that covers the block all the way.
 */
const WAY = 1.5;
const BAND_START = 0.4;
const LEFT = { x: 0, y: 0.5 };
const RIGHT = { x: 1, y: 0.5 };

const STYLES = {
  block: { overflow: 'hidden' },
  light: { position: 'absolute', top: 0, bottom: 0, left: '-150%', width: '250%' },
} as const;
