/*
 * Draws a horizontal bar that runs from the current level's badge to the next level's locked
 * badge, filled in proportion to the points gained between the two thresholds. All widths are
 * worked out from the component's width, and a bubble with the points is then placed under the end
 * of the fill by the same numbers. A change to the row's layout therefore has to be repeated in
 * the bubble's offset.
 */
import { SquareImage } from '@kovani/app/components/contest/contestParts';
import type { LevelDetails } from '@kovani/app/models/contest/contestLevels';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly componentWidth: number;
  readonly points: number;
  readonly details: LevelDetails;
}

const BADGE = scaledSize(40);
const MIN_FILL_WIDTH = scaledSize(20);

/**
 * Appends a two-digit hex alpha of about 9%, so the colour must be in six-digit form: "#2FB38A"
 * becomes "#2FB38A18".
 */
const translucent = (color: string) => `${color}18`;

/** The learner's place between the current level and the next. */
export function RatingLevelBar({ componentWidth, points, details: { previous, current, next } }: Props) {
  const from = current.threshold_value;
  // With thresholds 1200 and 1600, 1300 points give 100 / 400 = 0.25. On the top level there is no
  // next threshold and the bar is full. The "|| 1" avoids dividing by zero when both thresholds
  // are equal.
  const share = next ? Math.min(1, (points - from) / (next.threshold_value - from || 1)) : 1;
  // What remains between the two badges after both end stubs are taken off.
  const track = componentWidth - 2 * T.SPACING_SMALL - 2 * BADGE;
  // The minimum leaves room for the dot at zero progress, and also catches a negative share when
  // the points lie below the threshold.
  const fill = Math.max(MIN_FILL_WIDTH, track * share);
  const filled = { backgroundColor: current.color };
  // Stub, badge and fill add up to the fill's right end. Taking off half the bubble's width
  // centres it there, and the last term shifts it slightly left, towards the dot.
  const bubbleLeft = T.SPACING_SMALL + BADGE + fill - T.SPACING_XLARGE / 2 - 2 * T.SPACING_DWARF;
  return (
    <KvView style={styles.bar}>
      <KvView style={styles.row}>
        <KvView style={[styles.stub, { backgroundColor: (previous ?? current).color }]} />
        <SquareImage uri={current.badge_image} size={BADGE} />
        <KvView style={{ width: track, backgroundColor: translucent(current.color) }}>
          <KvView style={[styles.fill, filled, { width: fill }]}>
            <KvView style={styles.dot} />
          </KvView>
        </KvView>
        <SquareImage uri={(next ?? current).locked_badge_image} size={BADGE} />
        <KvView style={[styles.stub, { backgroundColor: translucent((next ?? current).color) }]} />
      </KvView>
      <KvView style={[styles.bubble, filled, { left: bubbleLeft }]}>
        <KvView style={[styles.arrow, filled]} />
        <Span bold color="white_pure" text={points} />
      </KvView>
    </KvView>
  );
}

const styles = {
  bar: { height: scaledSize(64) },
  row: { flexDirection: 'row', alignItems: 'center' },
  stub: { width: T.SPACING_SMALL, height: T.SPACING_TINY },
  fill: {
    height: T.SPACING_TINY,
    alignItems: 'flex-end',
    justifyContent: 'center',
    borderTopRightRadius: T.SPACING_TINY,
    borderBottomRightRadius: T.SPACING_TINY,
  },
  dot: { ...circle(T.SPACING_MINIMUM), marginRight: T.SPACING_DWARF, backgroundColor: T.COLOR_WHITE },
  bubble: {
    position: 'absolute',
    bottom: 0,
    width: T.SPACING_XLARGE,
    height: scaledSize(30),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaledSize(6),
  },
  arrow: { position: 'absolute', top: -4, width: 8, height: 8, transform: [{ rotate: '45deg' }] },
} as const;
