/*
 * Draws a rating history as layers over one shared coordinate system. `ratingBands` gives the
 * value range and the bands; `yOf` turns a rating into a height, and each point gets its x from
 * its place in the list. Bands, thresholds, line, touch targets, dates and tooltip are all placed
 * from these numbers. The selected index is the one piece of state, and the exported wrapper
 * resets it by using the time period as `key`, which mounts a new chart.
 */
import type { RatingPoint } from '@kovani/app/models/contest/contest';
import type { RatingLevel } from '@kovani/app/models/contest/contestLevels';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Polyline } from 'react-native-svg';
import { ratingBands, tickIndices } from './ratingBands';

interface Props {
  readonly levels?: readonly RatingLevel[];
  readonly graphData: readonly RatingPoint[];
  readonly componentWidth?: number;
  /** A change clears the selected point. */
  readonly timePeriod?: number;
  /** Puts each threshold above its line instead of across it. */
  readonly alignYAxisTextToTop?: boolean;
  /**
   * Applied last, so it can override the chart's own height, margin and width.
   */
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * The height of the plot alone. The chart adds 28 scaled units below it, where the dates stand.
 */
const HEIGHT = scaledSize(160);
/**
 * The side of the square around a dot that takes the tap. Half of it is subtracted from the
 * point's position to centre the square there.
 */
const TARGET = T.SPACING_LARGE;
/**
 * Fixed sizes, because absolutely placed texts are centred by arithmetic: a date starts half a
 * label's width left of its point, and the height doubles as the line height.
 */
const LABEL = { width: scaledSize(48), height: scaledSize(14) };
const TOOLTIP = { width: scaledSize(48), height: scaledSize(30) };

function Chart({
  levels = [],
  graphData,
  componentWidth: width = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL,
  alignYAxisTextToTop,
  style,
}: Props) {
  const styles = sheets(useKvTheme());
  // -1 stands for no selection: `points[-1]` is undefined, so no tooltip is drawn. The same holds
  // for an index beyond the end if the data gets shorter.
  const [selectedIndex, select] = useState(-1);
  // Must stay below the hooks above, whose order may not change between renders.
  if (levels.length === 0) return null;
  const { lowest, highest, bands } = ratingBands(
    levels,
    graphData.map(({ value }) => value),
  );
  // The leftmost 15 percent hold the thresholds. With a width of 400 the bands start at 60, and
  // the points start a small spacing further right, so that the first dot doesn't touch the edge.
  const axisWidth = 0.15 * width;
  const left = axisWidth + T.SPACING_SMALL;
  const span = width - left - T.SPACING_LARGE;
  // Screen coordinates grow downwards, so the highest value maps to 0 and the lowest to HEIGHT. In
  // a range from 1000 to 2000, a rating of 1750 lies at a quarter of the height. The two ends must
  // differ, or this divides by zero.
  const yOf = (value: number) => (HEIGHT * (highest - value)) / (highest - lowest);
  // Points are spaced evenly by index, not by date: five points lie at 0, 0.25, 0.5, 0.75 and 1 of
  // the span. A single point goes to the middle, which also avoids dividing zero by zero.
  const points = graphData.map((point, index) => ({
    ...point,
    x: left + span * (graphData.length > 1 ? index / (graphData.length - 1) : 0.5),
    y: yOf(point.value),
  }));
  const selected = points[selectedIndex];
  // An index without a point is dropped by the empty array.
  const ticks = tickIndices(points.length).flatMap((index) => points[index] ?? []);
  // Later siblings are drawn over earlier ones, so the order matters: the touch targets must
  // follow the line's Svg to receive taps, and the tooltip comes last to cover the rest.
  return (
    <KvView style={[styles.chart, { width }, style]}>
      <KvView style={[styles.bands, { marginLeft: axisWidth }]}>
        {bands.map(({ level, from, to, isCurrent }, index) => (
          <KvView
            // biome-ignore lint/suspicious/noArrayIndexKey: labels and thresholds can repeat, and bands hold no state.
            key={index}
            style={[styles.band, { height: yOf(from) - yOf(to), backgroundColor: level.color }]}
          >
            {isCurrent && (
              <Span
                bold
                text={level.label.toUpperCase()}
                style={[styles.level, { color: level.text_color }]}
              />
            )}
          </KvView>
        ))}
      </KvView>
      {bands.map(({ from }, index) => (
        <Span
          // biome-ignore lint/suspicious/noArrayIndexKey: as above.
          key={index}
          text={from}
          style={[
            styles.label,
            styles.threshold,
            { width: axisWidth, top: yOf(from) - LABEL.height / (alignYAxisTextToTop ? 1 : 2) },
          ]}
        />
      ))}
      <KvView style={styles.line}>
        <Svg width={width} height={HEIGHT}>
          <Polyline
            points={points.map(({ x, y }) => `${x},${y}`).join(' ')}
            fill="none"
            stroke="#FFFFFFCC"
            strokeWidth={4}
            strokeLinejoin="round"
          />
        </Svg>
      </KvView>
      {points.map(({ x, y, value, date }, index) => (
        <KvTouchable
          key={x}
          aria-label={`${value} on ${DateTimeUtils.formatDateString(date)}`}
          style={[styles.target, { left: x - TARGET / 2, top: y - TARGET / 2 }]}
          onPress={() => select(index)}
        >
          <KvView style={[styles.dot, circle(index === selectedIndex ? 14 : 10)]} />
        </KvTouchable>
      ))}
      {ticks.map(({ x, date }) => (
        <Span
          key={x}
          text={DateTimeUtils.formatDateString(date)}
          style={[styles.label, styles.date, { left: x - LABEL.width / 2 }]}
        />
      ))}
      {selected && (
        <KvView
          style={[
            styles.tooltip,
            { left: selected.x - TOOLTIP.width / 2, top: selected.y + T.SPACING_SMALL },
          ]}
        >
          <KvView style={styles.arrow} />
          <Span bold color="white" text={selected.value} />
        </KvView>
      )}
    </KvView>
  );
}

/** A rating history over one coloured band per level. A tap on a point shows its value. */
export const VantorRatingChart = memo((props: Props) => <Chart key={props.timePeriod} {...props} />);

/**
 * With 'column-reverse' the first band lies at the bottom, so bands must come from the lowest to
 * the highest to agree with their threshold labels. `line` sets no offsets and so starts at the
 * chart's top left corner, the origin of the points' coordinates. The arrow is a square of 8
 * turned by 45 degrees and raised by 4, so that its upper corner sticks out of the tooltip towards
 * the point.
 */
const sheets = themedSheets((colors) => ({
  chart: { height: HEIGHT + scaledSize(28), marginVertical: T.SPACING_MID },
  bands: {
    height: HEIGHT,
    flexDirection: 'column-reverse',
    borderRadius: T.BORDER_RADIUS,
    overflow: 'hidden',
  },
  line: { position: 'absolute' },
  band: { paddingHorizontal: T.SPACING_MINIMUM, paddingTop: T.SPACING_DWARF },
  level: { fontSize: scaledSize(8), lineHeight: scaledSize(10) },
  label: { position: 'absolute', fontSize: T.fontSize10, lineHeight: LABEL.height },
  threshold: { textAlign: 'right', paddingRight: T.SPACING_TINY },
  date: { top: HEIGHT + T.SPACING_TINY, width: LABEL.width, textAlign: 'center' },
  target: {
    position: 'absolute',
    width: TARGET,
    height: TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { borderWidth: 2, borderColor: colors.whitePure, backgroundColor: 'grey' },
  tooltip: {
    ...TOOLTIP,
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.heading,
  },
  arrow: {
    position: 'absolute',
    top: -4,
    width: 8,
    height: 8,
    backgroundColor: colors.heading,
    transform: [{ rotate: '45deg' }],
  },
}));
