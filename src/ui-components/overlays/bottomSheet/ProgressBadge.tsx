/*
 * Draws a round badge that straddles the upper edge of its parent. Until completion it shows an
 * arc around a play icon, and afterwards a lock without the arc. The arc's measurements are
 * computed once at module load from scaled sizes, while its colours are picked at render.
 */
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import Svg, { Circle } from 'react-native-svg';
import { Icon } from '../../icons/Icon';
import { KvView, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../../primitives/KvPrimitives';

const BADGE = scaledSize(67);
const RING = scaledSize(74);
/**
 * The difference is shared by both sides: if scaling leaves 67 and 74 as they are, the stroke is
 * 3.5 wide.
 */
const RING_WIDTH = (RING - BADGE) / 2;

/** The badge centred on a sheet's top edge: a play icon, or a lock once all lessons are watched. */
export function ProgressBadge({ isComplete }: { readonly isComplete?: boolean }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.place}>
      <KvView style={styles.badge}>
        {isComplete ? (
          <Icon name="lock" size="medium" color="heading" />
        ) : (
          <>
            <KvView style={BEHIND}>
              <Ring />
            </KvView>
            <Icon name="play-arrow" size="medium" color="heading" />
          </>
        )}
      </KvView>
    </KvView>
  );
}

/**
 * Takes the ring out of the layout, so that the icon keeps the centre of the badge.
 */
const BEHIND = { position: 'absolute' } as const;

/**
 * A stroke straddles its path, so half its width comes off to keep the outer edge inside the
 * drawing: (74 - 3.5) / 2 = 35.25.
 */
const RADIUS = (RING - RING_WIDTH) / 2;
const QUARTER = (Math.PI * RADIUS) / 2;
const GAP = scaledSize(6);
/**
 * A dash and a gap together make one quarter. Both dash patterns below add up to four quarters,
 * one full turn, so neither starts again within the circle.
 */
const LINE = QUARTER - GAP;

/** A three-quarter arc, clockwise from the top. */
function Ring() {
  const { dark, colors } = useKvTheme();
  const circle = { cx: RING / 2, cy: RING / 2, r: RADIUS, fill: 'none', strokeWidth: RING_WIDTH } as const;
  // A circle's dashes start at three o'clock: -90 moves the start to the top, and 180 to the left,
  // where the fourth quarter begins. The offset of half a gap centres the gaps on the quarter
  // marks.
  const from = (angle: number) => `rotate(${angle} ${RING / 2} ${RING / 2})`;
  return (
    <Svg width={RING} height={RING}>
      <Circle
        {...circle}
        stroke={T.COLOR_ORANGE}
        strokeDasharray={[LINE, GAP, LINE, GAP, LINE, QUARTER + GAP]}
        strokeDashoffset={-GAP / 2}
        transform={from(-90)}
      />
      <Circle
        {...circle}
        stroke={dark ? colors.divider : T.COLOR_GREY_HALF}
        strokeDasharray={[LINE, 3 * QUARTER + GAP]}
        strokeDashoffset={-GAP / 2}
        transform={from(180)}
      />
    </Svg>
  );
}

const sheets = themedSheets((colors) => ({
  place: { position: 'absolute', top: -RING / 2, alignSelf: 'center', zIndex: 1 },
  badge: {
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.cardBg,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.16)',
  },
}));
