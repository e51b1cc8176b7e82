import Svg, { Line, Path } from 'react-native-svg';
import { THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';

const WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;
const HEIGHT = 150;
const TOP = 30;

interface Props {
  readonly heights: readonly number[];
  /** The index up to which the area is drawn stronger. */
  readonly split: number;
}

export function SplitAreaChart({ heights, split }: Props) {
  const { colors } = useKvTheme();
  if (heights.length < 2) return null;
  const highest = Math.max(...heights) || 1;
  const xOf = (index: number) => (WIDTH * index) / (heights.length - 1);
  const points = heights.map(
    (height, index) =>
      `${xOf(index).toFixed(1)} ${(HEIGHT - ((HEIGHT - TOP) * height) / highest).toFixed(1)}`,
  );
  const own = Math.min(Math.max(0, split), points.length - 1);
  const area = (from: number, to: number) =>
    `M${points.slice(from, to + 1).join('L')}V${HEIGHT}H${xOf(from)}z`;
  return (
    <Svg width={WIDTH} height={HEIGHT}>
      {[TOP, (TOP + HEIGHT) / 2, HEIGHT - 1].map((y) => (
        <Line
          key={y}
          x1={0}
          x2={WIDTH}
          y1={y}
          y2={y}
          stroke={colors.halfGreyVariant}
          strokeDasharray="7.5 7.5"
        />
      ))}
      <Path d={area(0, own)} fill={colors.teal} fillOpacity={0.25} />
      <Path d={area(own, points.length - 1)} fill={colors.teal} fillOpacity={0.1} />
      <Path d={`M${points.join('L')}`} fill="none" stroke={colors.teal} strokeWidth={T.SPACING_DWARF} />
    </Svg>
  );
}
