/*
 * Draws a bell curve with a "You" bubble at the learner's place and the area to the left of it
 * shaded. `percentilePlace` turns rank and learner count into an x, and the shading, the dot and
 * the bubble all follow from that x, while the outline stays the same.
 */
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import Svg, { Circle, G, Path, Polygon, Text } from 'react-native-svg';
import { CURVE_EDGE, CURVE_WIDTH, percentilePlace } from './resultValues';

/**
 * SVG's y grows downwards, so the bell rises from 90 towards 0 and the labels at 105 lie beneath
 * it.
 */
const BASE = 90;
const HEIGHT = 110;
/**
 * The polygon spells this width out as 46, so the two must change together.
 */
const BUBBLE_WIDTH = 46;

/** A fixed bell: only the marker depends on the results. */
const yAt = (x: number) => BASE - 47.873 * Math.exp(-0.5 * ((x + 1 - 150) / 60) ** 2);

/**
 * One point for each unit from 0 to `end`, both included, as in `M0 87.8L1 87.7`. `end` must be a
 * whole number for the line to stop exactly at the marker.
 */
const curveTo = (end: number) =>
  `M${Array.from({ length: end + 1 }, (_, x) => `${x} ${yAt(x).toFixed(1)}`).join('L')}`;

const CURVE = curveTo(CURVE_WIDTH - 1);

interface Props {
  readonly userRank: number;
  readonly leaderBoardCount: number;
}

/**
 * Both props are numbers, so `memo` can skip the drawing when the screen renders again with the
 * same standing.
 */
export const PercentileCurve = memo(function PercentileCurve({ userRank, leaderBoardCount }: Props) {
  const { dark, colors } = useKvTheme();
  const x = percentilePlace(userRank, leaderBoardCount);
  // Centres the bubble on the marker but keeps it inside the drawing. For x = 280 the centred 257
  // is cut to 254, and for x = 20 the centred -3 becomes 0.
  const left = Math.min(CURVE_WIDTH - BUBBLE_WIDTH, Math.max(0, x - BUBBLE_WIDTH / 2));
  // The pointer's place within the bubble makes up for that shift: 23, the middle, at x = 150, but
  // 26 at x = 280, so it still points at the dot.
  const tip = x - left;
  const font = { textAnchor: 'middle', fontSize: 12, fontFamily: T.AVERTA_FONT_NORMAL } as const;
  return (
    <KvView accessible role="img" aria-label={`Rank ${userRank} of ${leaderBoardCount}`} style={CENTRED}>
      <Svg
        width={scaledSize(CURVE_WIDTH)}
        height={scaledSize(HEIGHT)}
        viewBox={`0 0 ${CURVE_WIDTH} ${HEIGHT}`}
      >
        <Path d={`${curveTo(x)}V${BASE}H0z`} fill={colors.blue} fillOpacity={dark ? 0.2 : 0.08} />
        <Path d={CURVE} fill="none" stroke={colors.blue} strokeWidth={2} />
        <Circle cx={x} cy={yAt(x)} r={5} fill={colors.blue} />
        <G transform={`translate(${left} ${yAt(x) - 40})`}>
          <Polygon points={`0,0 0,25 ${tip - 5},25 ${tip},29 ${tip + 4},25 46,25 46,0`} fill={colors.blue} />
          <Text {...font} x={BUBBLE_WIDTH / 2} y={17} fill={colors.onAccent}>
            You
          </Text>
        </G>
        <Text {...font} x={CURVE_EDGE} y={105} fill={colors.textSecondaryV2}>
          0
        </Text>
        <Text {...font} x={CURVE_WIDTH - CURVE_EDGE} y={105} fill={colors.textSecondaryV2}>
          100
        </Text>
      </Svg>
    </KvView>
  );
});

const CENTRED = { alignItems: 'center' } as const;
