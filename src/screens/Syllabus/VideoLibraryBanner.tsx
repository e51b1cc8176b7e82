/*
 * Provides the two parts of the way to recorded lessons: a banner with a View button, and a bottom
 * sheet for choosing among several entries. Neither part navigates or keeps state; both report to
 * their owner through callbacks. SyllabusTopicGroupScreen gives them the same entries and decides
 * whether a press opens the lessons directly or shows the sheet first.
 */
import type { BannerEntry } from '@kovani/app/store/slices/syllabus';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';

interface BannerProps {
  /**
   * Must hold at least one entry, since the heading uses the first one's name. A single entry
   * named "Physics" gives "Physics Self Study"; with two or more the heading is just "Self Study".
   */
  readonly entries: readonly BannerEntry[];
  /**
   * Gets no entry, because with several of them the choice is still to be made.
   */
  readonly onPress: () => void;
}

/** Offers the recorded lessons of the premium edition. */
export function VideoLibraryBanner({ entries: [first, ...others], onPress }: BannerProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.banner}>
      <Picture name="liveClass" size={T.SPACING_XXXXLARGE} />
      <KvView style={styles.texts}>
        <H2 text={others.length === 0 ? `${first?.name} Self Study` : 'Self Study'} />
        <Span text="Complete syllabus videos to learn at your own pace" style={styles.subtitle} />
        <KvTouchable onPress={onPress} hitSlop={T.SPACING_XSMALL} style={styles.button}>
          <Span bold text="View" style={styles.buttonText} />
          <Icon kvIcon name="chevron2_right" size="tiny" color={styles.buttonText.color} />
        </KvTouchable>
      </KvView>
    </KvView>
  );
}

interface ChooserProps {
  readonly entries: readonly BannerEntry[];
  readonly isShown: boolean;
  /**
   * Gets the whole entry, as the owner needs both its name and its uid to open the lessons. The
   * sheet stays open until the owner sets `isShown` to false.
   */
  readonly onChoose: (entry: BannerEntry) => void;
  readonly onClose: () => void;
}

/** Asks which subject's recorded lessons the learner wants to see. */
export function TopicGroupChooser({ entries, isShown, onChoose, onClose }: ChooserProps) {
  const styles = sheets(useKvTheme());
  return (
    <CustomBottomSheet hideBSHeader showBottomSheet={isShown} handleBSClose={onClose}>
      <KvView style={styles.chooser}>
        <H2 text="Please choose your preference" />
        {entries.map((entry) => (
          <KvTouchable key={entry.uid} onPress={() => onChoose(entry)} style={styles.choice}>
            <P bold color="primary" text={entry.name} />
          </KvTouchable>
        ))}
      </KvView>
    </CustomBottomSheet>
  );
}

/**
 * Used by both components. `alignSelf: 'flex-start'` keeps the button as wide as its content
 * instead of stretching it, and the icon takes its colour from `buttonText` to match the label.
 */
const sheets = themedSheets((colors) => ({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.lightBlue,
  },
  texts: { flex: 1 },
  subtitle: { marginTop: T.SPACING_MINIMUM },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: T.SPACING_MINIMUM,
    marginTop: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.blue,
  },
  buttonText: { color: colors.onAccent },
  chooser: { padding: T.SPACING_SMALL, paddingVertical: T.SPACING_MEDIUM, gap: T.SPACING_SMALL },
  choice: {
    minHeight: T.SPACING_XXLARGE,
    justifyContent: 'center',
    paddingHorizontal: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
}));
