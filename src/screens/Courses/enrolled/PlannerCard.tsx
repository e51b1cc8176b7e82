/*
 * Draws a course's planner state as one of two cards: a compact row with the start date and an
 * options button once the course is scheduled, or an invitation with a full-width button before
 * that. The component keeps no state of its own; the planner entry picks the branch on each
 * render, and presses go straight to the caller's callbacks. Both branches take their styles from
 * one themed sheet, so they share the same frame.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import type { UnknownRecord } from '@kovani/platform/read';

interface Props {
  /** The course's planner entry. */
  readonly plannerSchedule: UnknownRecord;
  /**
   * Reachable only while the course isn't scheduled; the scheduled card offers onPressMore
   * instead.
   */
  readonly onPressAdd: () => void;
  readonly onPressMore: () => void;
}

/** Offers to add the course to the planner, or shows when it was added. */
export function PlannerCard({ plannerSchedule, onPressAdd, onPressMore }: Props) {
  const { is_scheduled, start_date } = plannerSchedule;
  const styles = sheets(useKvTheme());
  // The entry is an untyped record, so this is a plain truthiness test: a missing flag, false or 0
  // leads to the invitation, and start_date is used only when the flag is set.
  if (is_scheduled) {
    return (
      <KvView style={[styles.card, styles.row]}>
        <Picture name="addedToPlan" size={56} />
        <KvView style={styles.texts}>
          <H3 text="Added to planner" />
          <P text={`From ${DateTimeUtils.formatDateMonthYear(start_date, 'full')}`} />
        </KvView>
        <KvTouchable accessibilityLabel="Planner options" onPress={onPressMore} style={styles.more}>
          <Icon kvIcon name="more-vert" size="small" color="heading" />
        </KvTouchable>
      </KvView>
    );
  }
  return (
    <KvView style={styles.card}>
      <KvView style={styles.row}>
        <KvView style={styles.texts}>
          <H3 text="Learn every day from planner" />
          <P text="Organise your learning by adding this course to your planner" />
        </KvView>
        <Picture name="addToPlan" size={72} />
      </KvView>
      <KvView style={styles.action}>
        <Button
          kvIcon
          size="fullWidth"
          leftIcon="add"
          iconColor="white"
          label="Add to planner"
          onPress={onPressAdd}
        />
      </KvView>
    </KvView>
  );
}

/**
 * The negative side margins of `more` let its square touch area reach into the row's gap and the
 * card's padding, both SPACING_SMALL, so the target stays large without pushing the icon inward.
 * `texts` takes the remaining width, which makes long text wrap beside the picture.
 */
const sheets = themedSheets((colors) => ({
  card: {
    marginHorizontal: T.SPACING_SMALL,
    marginBottom: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    gap: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.bg,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  more: {
    width: T.BUTTON_HEIGHT_DEFAULT,
    height: T.BUTTON_HEIGHT_DEFAULT,
    marginLeft: -T.SPACING_SMALL,
    marginRight: -T.SPACING_SMALL,
    alignItems: 'center',
    justifyContent: 'center',
  },
  action: { height: T.BUTTON_HEIGHT_DEFAULT },
}));
