/*
 * Provides two pill-shaped marks for a class row: a fixed tag and a pressable practice chip. Both
 * build on the same base shape and add their own colours and padding from the theme.
 */
import { Icon } from '../../icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';

/** Marks a live class that can only be attended at the centre. */
export function CentreTag() {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[PILL, styles.centre]}>
      <Icon kvIcon name="location" size="tiny" color="error" />
      <Span bold text="LIVE AT CENTRE" style={styles.centreText} />
    </KvView>
  );
}

interface ChipProps {
  /**
   * Changes the label alone; a completed practice can still be pressed.
   */
  readonly isCompleted: boolean;
  readonly onPress: () => void;
}

/** Opens the practice questions that the educator attached to a class. */
export function PracticeChip({ isCompleted, onPress }: ChipProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable onPress={onPress} hitSlop={T.SPACING_TINY} style={[PILL, styles.practice]}>
      <Span
        bold
        text={isCompleted ? 'View completed practice' : 'Start practice'}
        style={styles.practiceText}
      />
    </KvTouchable>
  );
}

/**
 * `alignSelf` keeps a pill as wide as its content instead of stretching it across a column parent.
 * It precedes the themed style in each style array, so that style would win on a shared property.
 */
const PILL = {
  flexDirection: 'row',
  alignItems: 'center',
  alignSelf: 'flex-start',
  gap: T.SPACING_MINIMUM,
  borderRadius: T.BORDER_RADIUS_ROUND,
} as const;

const sheets = themedSheets((colors) => ({
  centre: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_DWARF,
    backgroundColor: colors.lightFailed,
  },
  centreText: { color: colors.error },
  practice: {
    marginTop: T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_MINIMUM,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.success,
  },
  practiceText: { color: colors.success },
}));
