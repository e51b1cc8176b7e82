import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { Shimmer, useShimmerPosition } from '../../status/Shimmer';

interface Props {
  /** Puts the text lines beside the image. */
  readonly isRow?: boolean;
  readonly picture: { readonly width: number; readonly height: number };
  readonly style?: StyleProp<ViewStyle>;
}

/** Loading placeholder for a card. */
export function CardSkeleton({ isRow, picture, style }: Props) {
  const shimmerPosition = useShimmerPosition();
  // Being accessible as a whole, the placeholder is announced once as "Loading" and not block by
  // block.
  return (
    <KvView
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel="Loading"
      style={[isRow ? STYLES.row : STYLES.column, style]}
    >
      <Shimmer shimmerPosition={shimmerPosition} style={[STYLES.picture, picture]} />
      <KvView style={STYLES.lines}>
        {LINES.map((width) => (
          <Shimmer key={width} shimmerPosition={shimmerPosition} style={[STYLES.line, { width }]} />
        ))}
      </KvView>
    </KvView>
  );
}

/**
 * The widths also serve as React keys, so they must differ from each other.
 */
const LINES = [scaledSize(100), scaledSize(150), scaledSize(70)];

const STYLES = {
  row: { flexDirection: 'row', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  column: { gap: T.SPACING_XSMALL },
  picture: { borderRadius: T.BORDER_RADIUS },
  lines: { gap: T.SPACING_TINY },
  line: { height: scaledSize(10), borderRadius: T.BORDER_RADIUS },
} as const;
