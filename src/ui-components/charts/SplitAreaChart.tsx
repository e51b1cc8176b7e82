/*
 * Scales a list of heights to the screen's width and hands the points to `SplitCurve`, which
 * shades the area on either side of the split.
 */
import Svg from 'react-native-svg';
import { THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { SplitCurve } from './SplitCurve';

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
  // One point has no width to spread over and would divide by zero below. The hook has to run
  // before this return.
  if (heights.length < 2) return null;
  const highest = Math.max(...heights) || 1;
  const points = heights.map((height, index) => ({
    x: (WIDTH * index) / (heights.length - 1),
    y: HEIGHT - ((HEIGHT - TOP) * height) / highest,
  }));
  // Held within the points, so that both parts have at least one: for 5 heights, a split of 9
  // becomes 4.
  const own = Math.min(Math.max(0, split), points.length - 1);
  return (
    <Svg width={WIDTH} height={HEIGHT}>
      <SplitCurve
        points={points}
        split={own}
        base={HEIGHT}
        color={colors.teal}
        grid={{ levels: [TOP, (TOP + HEIGHT) / 2, HEIGHT - 1], width: WIDTH, color: colors.halfGreyVariant }}
      />
    </Svg>
  );
}
