/*
 * Renders the left column of a schedule row: a vertical line segment, an icon or date on top of
 * it, and a progress bar once something was watched. Rows stacked without gaps join their segments
 * into one continuous line.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Icon } from '../../icons/Icon';
import { circle } from '../../primitives/circle';
import { KvView, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../../primitives/KvPrimitives';
import { H2, Span } from '../../primitives/texts';
import { ProgressBar } from '../../status/ProgressBar';

interface Props {
  /** Shown instead of the date. */
  readonly icon?: KvGlyph;
  /**
   * Not read when `icon` is given; otherwise it goes unchanged to `DateTimeUtils` for month and
   * day.
   */
  readonly date: unknown;
  readonly watchedPercent: number;
  /** The segment of the timeline that this row renders. */
  readonly line?: 'whole' | 'toBadge' | 'fromBadge';
}

/** The timeline column of a schedule row: its date, or a playable or completed icon. */
export function StateColumn({ icon, date, watchedPercent, line }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.column}>
      {line && <KvView style={[styles.line, LINES[line]]} />}
      {icon ? (
        <KvView style={styles.badge}>
          <Icon kvIcon name={icon} size="medium-max" color="success" />
        </KvView>
      ) : (
        <KvView style={styles.date}>
          <Span text={DateTimeUtils.getMonth(date)} />
          <H2 text={DateTimeUtils.getDate(date)} />
        </KvView>
      )}
      {watchedPercent > 0 && (
        <ProgressBar strokeWidth={scaledSize(4)} fillPercentage={watchedPercent} style={styles.progress} />
      )}
    </KvView>
  );
}

const WIDTH = scaledSize(40);
/**
 * Distance from the column's top to the badge's centre: with a padding of 12 and a width of 40, 12
 * + 20 = 32.
 */
const BADGE_MIDDLE = T.SPACING_XSMALL + WIDTH / 2;

/**
 * `toBadge` ends exactly where `fromBadge` starts, which suits the last and first rows of a
 * timeline.
 */
const LINES = {
  whole: { top: 0, bottom: 0 },
  toBadge: { top: 0, height: BADGE_MIDDLE },
  fromBadge: { top: BADGE_MIDDLE, bottom: 0 },
} as const;

/**
 * The line is absolute and rendered first, so the badge and date must keep their `bg` background
 * to cover it. Its `left` centres it: a width of 40 and a line of 2 give 19.
 */
const sheets = themedSheets((colors) => ({
  column: { width: WIDTH, alignItems: 'center', paddingVertical: T.SPACING_XSMALL, gap: T.SPACING_MINIMUM },
  line: {
    position: 'absolute',
    left: (WIDTH - T.BORDER_WIDTH_MID) / 2,
    width: T.BORDER_WIDTH_MID,
    backgroundColor: colors.divider,
  },
  badge: {
    ...circle(WIDTH),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.bg,
  },
  date: { width: WIDTH, minHeight: WIDTH, alignItems: 'center', backgroundColor: colors.bg },
  progress: { width: WIDTH },
}));
