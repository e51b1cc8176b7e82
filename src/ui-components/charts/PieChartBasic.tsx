/*
 * Draws a pie with an optional tooltip, and the rows of its legend. `pieSlices` turns scores into
 * shares, paths and centres; the chart then draws the slices, fades those that aren't selected and
 * hangs the tooltip over the selected one's centre. The chart and the rows share only their styles
 * and the fading: selection lives in the caller, which passes `selectedSectionId` to the one and
 * `tinted` to the others.
 */
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import Svg, { Circle, G, Path, Polygon, Text } from 'react-native-svg';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { Span } from '../primitives/texts';

interface PieSection {
  /**
   * Has to be unique, as it is both the React key and what the selection is matched by.
   */
  readonly id: string;
  /**
   * In any unit, since only its share of the total counts.
   */
  readonly score: number;
  readonly color: string;
  /** Shown inside the slice. */
  readonly text?: string;
}

interface Props {
  readonly sections: readonly PieSection[];
  readonly size?: number;
  readonly selectedSectionId?: string;
  /** The lines of the tooltip at the selected slice. */
  readonly tooltip?: readonly string[];
}

const FADED = 0.2;
/** A thinner slice has no room for its text. */
const MIN_LABELLED_SHARE = 0.07;
const TOOLTIP_WIDTH = scaledSize(116);

/** Clockwise from the top. Sections without a positive score get no slice. */
function pieSlices(sections: readonly PieSection[], radius: number) {
  const shown = sections.filter(({ score }) => score > 0);
  // Scores of 30, 0 and 10 leave two slices of a total of 40, with shares 0.75 and 0.25. If none
  // is positive, the pie is empty and nothing is divided by this 0.
  const total = shown.reduce((sum, { score }) => sum + score, 0);
  // A turn of 0 is the top, 0.25 the right and 0.5 the bottom. At radius 100, turn 0.75 gives the
  // point (0, 100), the left edge.
  const point = (turn: number, distance: number) => ({
    x: radius + distance * Math.sin(2 * Math.PI * turn),
    y: radius - distance * Math.cos(2 * Math.PI * turn),
  });
  let start = 0;
  return shown.map((section) => {
    const share = section.score / total;
    const [from, to] = [point(start, radius), point(start + share, radius)];
    // Where the text and the tooltip go: midway through the slice's turn and 62% of the way out. A
    // lone slice is the whole disc, so its middle is the pie's.
    const centre = point(start + share / 2, shown.length === 1 ? 0 : 0.62 * radius);
    // Moved on only after the slice's own points are taken, as the next slice starts where this
    // one ends.
    start += share;
    // The first flag after the radii and the rotation picks the longer arc, which a slice of more
    // than half needs; a share of 0.75 without it would be drawn as the short way round. A full
    // turn starts and ends at the same point and would draw nothing, hence the `Circle` for a lone
    // slice.
    const path = `M${radius} ${radius}L${from.x} ${from.y}A${radius} ${radius} 0 ${Number(share > 0.5)} 1 ${to.x} ${to.y}z`;
    return { ...section, share, centre, path };
  });
}

export function PieChartBasic({ sections, size = scaledSize(200), selectedSectionId, tooltip = [] }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const radius = size / 2;
  const slices = pieSlices(sections, radius);
  // Undefined also for a section without a slice, so then nothing fades and no tooltip appears.
  const selected = slices.find(({ id }) => id === selectedSectionId);
  return (
    <KvView style={styles.chart}>
      <Svg width={size} height={size}>
        {slices.map(({ id, color, path, centre, share, text }) => (
          <G key={id} opacity={selected && selected.id !== id ? FADED : 1}>
            {slices.length === 1 ? (
              <Circle cx={radius} cy={radius} r={radius} fill={color} />
            ) : (
              <Path d={path} fill={color} stroke={theme.colors.bg} />
            )}
            {text && share >= MIN_LABELLED_SHARE ? (
              <Text
                x={centre.x}
                y={centre.y + 5}
                textAnchor="middle"
                fontSize={T.fontSize14}
                fontFamily={T.AVERTA_FONT_SEMI_BOLD}
                fill={T.COLOR_WHITE}
              >
                {text}
              </Text>
            ) : null}
          </G>
        ))}
      </Svg>
      {selected && (
        <KvView
          style={[
            styles.tooltip,
            { left: selected.centre.x - TOOLTIP_WIDTH / 2, bottom: size - selected.centre.y + 10 },
          ]}
        >
          <KvView style={styles.bubble}>
            {tooltip.map((line) => (
              <Span key={line} color="white" text={line} numberOfLines={1} />
            ))}
          </KvView>
          <Svg width={12} height={7}>
            <Polygon points="0,0 12,0 6,7" fill={theme.colors.heading} />
          </Svg>
        </KvView>
      )}
    </KvView>
  );
}

interface RowProps {
  readonly label: string;
  readonly labelColor: string;
  readonly labelValue: string;
  /** Fades the row while another is selected. */
  readonly tinted?: boolean;
  readonly onPress?: () => void;
}

/** A line of a pie's legend. */
export function PieChartSectionRow({ label, labelColor, labelValue, tinted, onPress }: RowProps) {
  // The fading applies to the inner row, so the dividing line above it keeps its full strength.
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable disabled={!onPress} style={styles.divided} onPress={onPress}>
      <KvView style={[styles.row, tinted && styles.faded]}>
        <KvView style={[styles.bar, { backgroundColor: labelColor }]} />
        <Span color="primary" text={label} numberOfLines={1} style={styles.label} />
        <Span color="primary" text={labelValue} />
      </KvView>
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  chart: { alignSelf: 'center', marginVertical: T.SPACING_MEDIUM },
  tooltip: { position: 'absolute', width: TOOLTIP_WIDTH, alignItems: 'center' },
  bubble: {
    maxWidth: '100%',
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.heading,
  },
  divided: { borderTopWidth: T.BORDER_WIDTH, borderColor: colors.dividerLight },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: scaledSize(52),
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
  },
  faded: { opacity: FADED },
  bar: { width: T.SPACING_MINIMUM, height: '60%', borderRadius: T.BORDER_RADIUS_MINIMUM },
  label: { flex: 1 },
}));
