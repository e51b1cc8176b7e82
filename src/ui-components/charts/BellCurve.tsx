/*
 * Draws a score distribution as a curve with a "You" marker at the learner's percentile. Heights
 * and scores become points in the SVG, the percentile picks one of them, and that point both
 * splits the shaded area and carries the dot and the marker. The score range below the curve and
 * in the spoken label appears only if both ends are known.
 */
import { marksText } from '@kovani/app/models/quiz/testReport';
import Svg, { Circle, G, Polygon, Text } from 'react-native-svg';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { Span } from '../primitives/texts';
import { SplitCurve } from './SplitCurve';

interface Props {
  readonly heights: readonly number[];
  /** The score at each height. If their numbers differ, the heights are at even steps. */
  readonly scores?: readonly number[];
  /** From 0 to 100. */
  readonly percentile: number;
  readonly minScore?: number;
  readonly maxScore?: number;
  readonly color?: string;
}

const WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;
const HEIGHT = 150;
/**
 * Leaves room for the marker, whose box starts 40 above its point: at the highest point that is y
 * = 2.
 */
const TOP = 42;
const BASE = HEIGHT - 7;
/** Room for the marker's dot at either end. */
const INSET = 6;
const TEAL = '#18BDC7';
const MARKER_WIDTH = 46;

const clamp = (value: number, lowest: number, highest: number) => Math.min(highest, Math.max(lowest, value));

/** The index of the learner's point among `count`. */
const splitIndex = (percentile: number, count: number) =>
  clamp(Math.floor((percentile / 100) * count), 0, count - 1);

/** From 0 to 1 for each of `count` points. */
function placesOf(count: number, scores: readonly number[]): readonly number[] {
  // Scores have to ascend, as places are measured from the first one over the distance to the
  // last: 0, 10 and 40 give 0, 0.25 and 1. Without any distance the points are spread evenly
  // instead of dividing by zero.
  const first = scores[0] ?? 0;
  const span = (scores.at(-1) ?? 0) - first;
  return scores.length === count && span > 0
    ? scores.map((score) => (score - first) / span)
    : Array.from({ length: count }, (_, index) => index / (count - 1));
}

/** The distribution of scores, with the learner's place marked. */
export function BellCurve(props: Props) {
  const { heights: given, scores = [], percentile, minScore, maxScore, color = TEAL } = props;
  const { colors } = useKvTheme();
  // Fewer than two heights become a flat line, which also keeps `count - 1` in `placesOf` above
  // zero.
  const heights = given.length > 1 ? given : [0, 0];
  // If all heights are 0, dividing by 1 puts the curve on the base line.
  const highest = Math.max(...heights) || 1;
  const points = placesOf(heights.length, scores).map((place, index) => ({
    x: INSET + (WIDTH - 2 * INSET) * place,
    y: BASE - ((BASE - TOP) * (heights[index] ?? 0)) / highest,
  }));
  // Percentile 80 among 11 points gives floor(8.8) = 8; percentile 100 would give 11 and is held
  // at the last index, 10.
  const split = splitIndex(percentile, points.length);
  const { x = 0, y = 0 } = points[split] ?? {};
  // Centres the marker over its point but keeps it inside the drawing. At the left end x is 6, so
  // the box stays at 1 instead of going to -17.
  const left = clamp(x - MARKER_WIDTH / 2, 1, WIDTH - MARKER_WIDTH - 1);
  // The pointer's place within the box, which follows the point when the box can't: 23 in the
  // middle, 5 at the left end. The limits keep the pointer's base, from `tip - 5` to `tip + 4`,
  // within the box's 46.
  const tip = clamp(x - left, 5, MARKER_WIDTH - 4);
  // Compared with `undefined`, so a score of 0 counts as known.
  const ends = minScore !== undefined && maxScore !== undefined && [marksText(minScore), marksText(maxScore)];
  return (
    <KvView
      accessible
      role="img"
      aria-label={`${ends ? `Scores from ${ends.join(' to ')}; you` : 'You'} are at percentile ${percentile}`}
    >
      <Svg width={WIDTH} height={HEIGHT}>
        <SplitCurve
          points={points}
          split={split}
          base={BASE}
          color={color}
          grid={{ levels: [TOP, (TOP + BASE) / 2, BASE], width: WIDTH, color: colors.divider }}
        />
        <Circle cx={x} cy={y} r={5} fill={color} stroke={color} strokeWidth={2} />
        <G transform={`translate(${left} ${y - 40})`}>
          <Polygon
            points={`0,0 0,25 ${tip - 5},25 ${tip},29 ${tip + 4},25 46,25 46,0`}
            fill={colors.cardBg}
            stroke={colors.dividerDark}
          />
          <Text
            x={23}
            y={17}
            textAnchor="middle"
            fontSize={12}
            fontFamily={T.AVERTA_FONT_SEMI_BOLD}
            fill={colors.heading}
          >
            You
          </Text>
        </G>
      </Svg>
      {ends && (
        <KvView style={AXIS}>
          <Span text={ends[0]} />
          <Span text={ends[1]} />
        </KvView>
      )}
    </KvView>
  );
}

const AXIS = { flexDirection: 'row', justifyContent: 'space-between' } as const;
