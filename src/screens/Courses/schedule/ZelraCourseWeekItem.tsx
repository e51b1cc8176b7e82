/*
 * Draws the heading row of one week in a schedule from a ready-made `WeekRow`, which already holds
 * the texts, the percentage and the expanded state. The row keeps no state: a press reports the
 * week number to the parent, and the arrow and divider change once the parent passes a new
 * `isExpanded`. For enrolled learners a mark shows how much of the week is done.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { WeekRow } from './scheduleRows';

interface Props extends Pick<EventProps, 'eventData' | 'eventRedirection'> {
  readonly weekData: WeekRow;
  /**
   * Progress stays hidden unless this is set, even when the row carries a percentage.
   */
  readonly isEnrolled?: boolean;
  /**
   * Receives the week's number, not its position in the list. Without a handler a press does
   * nothing.
   */
  readonly onPressHeader?: (week: number) => void;
}

/** A week's heading; tapping it expands or collapses the week. */
export function ZelraCourseWeekItem({ weekData, isEnrolled = false, onPressHeader, ...events }: Props) {
  const { week, title, countText, progress, isExpanded } = weekData;
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable
      {...events}
      uiKey="zelra_course_week_item"
      accessibilityState={{ expanded: isExpanded }}
      testId={`zelra_course_week_item_${title}`}
      onPress={() => onPressHeader?.(week)}
      style={[styles.row, !isExpanded && styles.closed]}
    >
      <KvView style={styles.texts}>
        <H3 text={title} numberOfLines={1} />
        {countText ? <Span text={countText} /> : null}
      </KvView>
      {isEnrolled && progress !== undefined && <ProgressMark progress={progress} />}
      <Icon kvIcon name={isExpanded ? 'arrow-drop-up' : 'arrow-drop-down'} size="small" color="heading" />
    </KvTouchable>
  );
}

/**
 * Expects a percentage from 0 to 100 and turns it into one of three marks. One item done out of
 * four gives 25 and a partly filled ring.
 */
function ProgressMark({ progress }: { readonly progress: number }) {
  const styles = sheets(useKvTheme());
  // Exactly 0 gets a plain outline, so `ProgressBar` is never asked to draw an empty ring.
  if (progress === 0) return <KvView style={styles.empty} />;
  if (progress < 100) {
    return <ProgressBar type="circle" radius={RADIUS} strokeWidth={STROKE} fillPercentage={progress} />;
  }
  return (
    <KvView style={styles.full}>
      <Icon kvIcon name="check" size="mid" color="white_pure" />
    </KvView>
  );
}

/**
 * Shared by all three marks: doubled for the empty and full circles, and passed as it is to the
 * ring.
 */
const RADIUS = scaledSize(12);
const STROKE = scaledSize(3);

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    backgroundColor: colors.bg,
  },
  closed: { borderBottomWidth: T.BORDER_WIDTH, borderColor: colors.divider },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  empty: { ...circle(2 * RADIUS), borderWidth: STROKE, borderColor: colors.halfGreyVariant },
  full: {
    ...circle(2 * RADIUS),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.success,
  },
}));
