/*
 * Draws a bar chart as SVG, scaled to the screen's width. The values first give the ticks, the
 * outermost ticks give the vertical scale `yOf`, and grid lines, bars and texts are all placed by
 * that scale. Screen readers get the chart as one image, described by its labels and values.
 */
import { formatUtils } from '@kovani/app/utils/formatUtils';
import Svg, { G, Line, Rect, Text } from 'react-native-svg';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { axisTicks } from './axis';

interface Bar {
  readonly label: string;
  readonly value: number;
}

const WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;
const PLOT = { left: 32, top: 16, height: 0.55 * T.SCREEN_WIDTH };
const LABELS_HEIGHT = 24;

/** One bar per value, over labelled axes. Negative values hang below the zero line. */
export function BarGraph({ data }: { readonly data: readonly Bar[] }) {
  const { colors } = useKvTheme();
  // The ticks include 0 and there are at least two, so `highest - lowest` is never 0, even without
  // data.
  const ticks = axisTicks(data.map(({ value }) => value));
  const [lowest = 0, highest = 1] = [ticks[0], ticks.at(-1)];
  // SVG's y grows downwards, so the highest tick lies at the plot's top. With ticks from -20 to
  // 80, zero lies 80% of the way down.
  const yOf = (value: number) => PLOT.top + (PLOT.height * (highest - value)) / (highest - lowest);
  // At least 1, as empty data would divide by zero.
  const slot = (WIDTH - PLOT.left) / Math.max(1, data.length);
  const height = PLOT.top + PLOT.height + LABELS_HEIGHT;
  const font = { fontSize: 10, fontFamily: T.AVERTA_FONT_NORMAL, fill: colors.textSecondary };
  return (
    <KvView
      accessible
      role="img"
      aria-label={data.map(({ label, value }) => `${label}: ${value}`).join(', ')}
    >
      <Svg width={WIDTH} height={height}>
        {ticks.map((tick) => (
          <G key={tick}>
            <Line
              x1={PLOT.left}
              x2={WIDTH}
              y1={yOf(tick)}
              y2={yOf(tick)}
              stroke={tick === 0 ? colors.dividerDark : colors.dividerLight}
            />
            <Text {...font} x={PLOT.left - 8} y={yOf(tick) + 3} textAnchor="end">
              {formatUtils.nFormatter(tick)}
            </Text>
          </G>
        ))}
        {data.map(({ label, value }, index) => {
          // The middle of the bar's slot. A bar starts at the higher of its value and the zero
          // line, so with ticks from -20 to 80 a value of -20 fills the lowest fifth of the plot.
          const x = PLOT.left + (index + 0.5) * slot;
          return (
            <G key={x}>
              <Rect
                x={x - 8}
                y={yOf(Math.max(0, value))}
                width={16}
                height={Math.abs(yOf(value) - yOf(0))}
                rx={2}
                fill={value < 0 ? colors.error : colors.success}
              />
              <Text {...font} x={x} y={yOf(Math.max(0, value)) - 4} textAnchor="middle" fill={colors.heading}>
                {String(value)}
              </Text>
              <Text {...font} x={x} y={height - 6} textAnchor="middle">
                {label}
              </Text>
            </G>
          );
        })}
      </Svg>
    </KvView>
  );
}
