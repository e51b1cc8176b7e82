/*
 * Shows a subject's topics in a floating bottom sheet and marks the one at `currentIndex`. The
 * list that renders this menu owns the open state and the position; a press only passes an index
 * back to it.
 */
import type { SyllabusTopic } from '@kovani/app/store/slices/syllabus';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import type { ContentsProps } from './ListWithContents';

interface Props extends ContentsProps {
  /**
   * Topics are identified to the list by their position here, so their order has to match the
   * order of the titles in the list.
   */
  readonly topics: readonly SyllabusTopic[];
  readonly eventRedirection: EventRedirection;
}

/** A subject's topics; pressing one scrolls to it. */
export function TopicMenu({ topics, currentIndex, isShown, onSelect, onClose, eventRedirection }: Props) {
  // A press calls `onSelect` but not `onClose`, so hiding the sheet after a choice is up to the
  // owner of `isShown`.
  const styles = sheets(useKvTheme());
  return (
    <CustomBottomSheet
      hideBSHeader
      isFloating
      showBottomSheet={isShown}
      handleBSClose={onClose}
      innerWrapperStyle={styles.sheet}
    >
      <KvView style={styles.list}>
        {topics.map(({ uid, title }, index) => (
          <KvTouchable
            key={uid}
            uiKey="menu_item"
            eventData="-"
            eventRedirection={eventRedirection}
            accessibilityState={{ selected: index === currentIndex }}
            onPress={() => onSelect(index)}
            style={styles.item}
          >
            <P bold color="primary" text={title} style={index === currentIndex && styles.current} />
          </KvTouchable>
        ))}
      </KvView>
    </CustomBottomSheet>
  );
}

const sheets = themedSheets((colors) => ({
  sheet: {
    width: '66.7%',
    minHeight: 0,
    marginBottom: T.SPACING_MEDIUM,
    borderRadius: T.BORDER_RADIUS_BS,
    backgroundColor: colors.cardBg,
  },
  list: { paddingVertical: T.SPACING_TINY },
  item: {
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    justifyContent: 'center',
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
  },
  current: { color: colors.success },
}));
