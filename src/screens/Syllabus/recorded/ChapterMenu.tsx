/*
 * Draws the chapter list that opens over the recorded lessons in place of the floating pill. The
 * outer component owns the modal and its backdrop, and passes the remaining props on to the inner
 * list, which animates its width and reports the tapped chapter. Chapters are identified by their
 * position in the array, both for marking the current one and for selecting another, so the array
 * must have the same order as the sections of the list behind the menu.
 */
import type { RecordedChapter } from '@kovani/app/store/slices/syllabus';
import { rowKeys } from '@kovani/app/ui-components/lists/rowKeys';
import { Backdrop } from '@kovani/app/ui-components/overlays/Backdrop';
import {
  KvAnimatedView,
  KvModal,
  KvScrollView,
  KvTheme,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { ClearOfBars } from '@kovani/platform/ui/SafeArea';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useTween } from '@kovani/platform/ui/useTween';
import { useWindowDimensions } from 'react-native';
import { PILL_BOTTOM, PILL_COLOR, PILL_WIDTH } from '../FloatingPill';
import type { ContentsProps } from '../ListWithContents';

interface Props extends ContentsProps {
  /**
   * Positions in this array are what currentIndex and onSelect refer to, and they match the
   * section number that chapterRows gives each row.
   */
  readonly chapters: readonly RecordedChapter[];
}

/** The pill, expanded into a list of chapters. */
export function ChapterMenu({ isShown, onClose, ...list }: Props) {
  // A press on the backdrop and the modal's own close request both end in onClose; isShown stays
  // in the parent's hands. The box-none setting lets touches beside the panel through to the
  // backdrop, which lies behind the full layer.
  return (
    <KvModal
      isMenu
      visible={isShown}
      transparent
      statusBarTranslucent
      animationType="fade"
      onRequestClose={onClose}
    >
      <Backdrop onPress={onClose} />
      <ClearOfBars pointerEvents="box-none">
        <ChapterList {...list} />
      </ClearOfBars>
    </KvModal>
  );
}

/**
 * Grows from PILL_WIDTH to the window width less one small spacing on each side, so the pill seems
 * to widen into the panel. With a window of 360 and a spacing of 16, the width would end at 328.
 */
function ChapterList({ chapters, currentIndex, onSelect }: Omit<Props, 'isShown' | 'onClose'>) {
  // Keys are built for the whole array at once and read back by index, so this must be the same
  // array that is mapped below.
  const keys = rowKeys(chapters, 'name');
  const fullWidth = useWindowDimensions().width - 2 * T.SPACING_SMALL;
  const width = useTween(fullWidth, 200, { from: PILL_WIDTH, isSize: true });
  return (
    <KvAnimatedView style={[STYLES.panel, { width }]}>
      <KvScrollView style={STYLES.list}>
        {chapters.map(({ name }, index) => {
          // Drives the selected state for accessibility as well as the bar and the text colour, so
          // the three can't disagree.
          const isCurrent = index === currentIndex;
          return (
            <KvTouchable
              key={keys[index]}
              accessibilityState={{ selected: isCurrent }}
              onPress={() => onSelect(index)}
              style={STYLES.item}
            >
              <KvView style={[STYLES.bar, isCurrent && STYLES.currentBar]} />
              <P
                bold
                color="white_pure"
                text={name}
                numberOfLines={2}
                ellipsizeMode="tail"
                style={[STYLES.name, isCurrent && STYLES.currentName]}
              />
            </KvTouchable>
          );
        })}
      </KvScrollView>
    </KvAnimatedView>
  );
}

/** The pill is dark in both themes. */
const { success } = KvTheme.darkTheme.colors;

/**
 * The panel sits at the pill's own bottom offset and in its colour, which makes the two look like
 * one object. Hidden overflow clips the rows to the rounded corners while the width changes, and
 * the list scrolls once its content exceeds the maximum height.
 */
const STYLES = {
  panel: {
    position: 'absolute',
    bottom: PILL_BOTTOM,
    alignSelf: 'center',
    overflow: 'hidden',
    borderRadius: T.BORDER_RADIUS_MAX,
    backgroundColor: PILL_COLOR,
  },
  list: { maxHeight: scaledSize(500), paddingVertical: T.SPACING_TINY },
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    paddingVertical: T.SPACING_TINY,
    paddingRight: T.SPACING_SMALL,
  },
  bar: { alignSelf: 'stretch', width: T.SPACING_DWARF_MAX, borderRadius: T.BORDER_RADIUS_MINIMUM },
  currentBar: { backgroundColor: success },
  name: { flex: 1 },
  currentName: { color: success },
} as const;
