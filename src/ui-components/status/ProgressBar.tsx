import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { ProgressRing, withinPercent } from './ProgressRing';

interface Props {
  readonly type?: 'horizontal' | 'circle';
  /** From 0 to 100. */
  readonly fillPercentage?: number;
  readonly backgroundColor?: string;
  readonly fillColor?: string;
  /** The bar's height, or the ring's stroke width. */
  readonly strokeWidth?: number;
  /** The ring's outer radius. */
  readonly radius?: number;
  /** Where the ring's fill begins, in degrees clockwise from its right. */
  readonly rotation?: number;
  /** Renders the content at the centre of the ring. */
  readonly renderChild?: (fillPercentage: number) => ReactNode;
  /** Extra style for the bar. */
  readonly style?: StyleProp<ViewStyle>;
}

/** Progress as a bar or a ring. */
export function ProgressBar(props: Props) {
  const { type, fillPercentage = 0, strokeWidth = T.BORDER_WIDTH_MID, style } = props;
  const { colors } = useKvTheme();
  const { fillColor = colors.success, backgroundColor = colors.halfGreyVariant } = props;
  if (type === 'circle') {
    const { radius = 0, rotation = -90, renderChild } = props;
    const look = { size: 2 * radius, strokeWidth, startAngle: rotation + 90, fillColor, backgroundColor };
    return (
      <ProgressRing {...look} fillPercentage={fillPercentage}>
        {renderChild?.(fillPercentage)}
      </ProgressRing>
    );
  }
  const fill = withinPercent(fillPercentage);
  return (
    <KvView
      role="progressbar"
      aria-valuenow={Math.round(fill)}
      style={[TRACK, { height: strokeWidth, backgroundColor }, style]}
    >
      <KvView style={[FILL, { width: `${fill}%`, backgroundColor: fillColor }]} />
    </KvView>
  );
}

const TRACK = { borderRadius: T.BORDER_RADIUS, overflow: 'hidden' } as const;
const FILL = { height: '100%', borderRadius: T.BORDER_RADIUS } as const;
