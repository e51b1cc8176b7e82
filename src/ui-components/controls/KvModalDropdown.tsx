/*
 * Opens a list of options in a modal beside whatever is passed as children. A press measures the
 * anchor in the window, computes a frame from that, lets the caller adjust it, and only then shows
 * the modal. Choosing a row records the selection unless the list is a menu, closes the list and
 * reports the choice; the backdrop and the system's close request just close it. The selection
 * lives here, but a new `defaultIndex` from the parent overrides it.
 */
import { windowSize } from '@kovani/platform/device/device';
import { useSystemInsets } from '@kovani/platform/ui/SafeArea';
import { type ComponentRef, Fragment, type ReactNode, useRef, useState } from 'react';
import { Icon } from '../icons/Icon';
import { Portal } from '../layout/Portal';
import { Backdrop } from '../overlays/Backdrop';
import {
  KvModal,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';

/** The list's position in the window. */
export interface DropdownFrame {
  readonly top: number;
  readonly height: number;
  /**
   * `frameBeside` sets one side to pin the list to that edge, or both to stretch it across the
   * anchor's width.
   */
  readonly left?: number;
  readonly right?: number;
}

interface Props {
  /**
   * The texts serve as React keys for the rows, so they have to differ from each other.
   */
  readonly options: readonly string[];
  /** The initially selected option; changing it resets the selection. */
  readonly defaultIndex?: number;
  readonly animated?: boolean;
  readonly disabled?: boolean;
  /** The options are actions; none stays selected. */
  readonly isMenu?: boolean;
  readonly renderHeader?: () => ReactNode;
  readonly renderRow?: (text: string, index: number, isSelected: boolean) => ReactNode;
  readonly renderSeparator?: () => ReactNode;
  /** Receives the computed frame and returns the one to use. */
  readonly adjustFrame?: (offered: DropdownFrame) => DropdownFrame;
  readonly onDropdownWillShow?: () => void;
  /**
   * Runs on every way of closing; after a choice it comes before `onSelect`.
   */
  readonly onDropdownWillHide?: () => void;
  readonly onSelect?: (index: number, value: string) => void;
  readonly testId?: string;
  /** The anchor that opens the list; it must not handle presses itself. */
  readonly children: ReactNode;
}

/** A dropdown list that opens in a modal next to its anchor. */
export function KvModalDropdown(props: Props) {
  const {
    options,
    defaultIndex = -1,
    animated = true,
    disabled,
    adjustFrame,
    renderRow = renderDefaultRow,
  } = props;
  const styles = sheets(useKvTheme());
  const bars = useSystemInsets();
  const anchor = useRef<ComponentRef<typeof KvView>>(null);
  const [isOpen, setOpen] = useState(false);
  // Undefined until the first opening, so no modal is mounted before it is needed. It is kept
  // after closing, so the modal stays mounted and can fade out in place.
  const [frame, setFrame] = useState<DropdownFrame>();
  const [chosen, setChosen] = useState({ index: defaultIndex, defaultIndex });
  // Setting state while rendering makes React render again at once, and the stored default then
  // matches. If the user picks 2 while the default is 0, the pick holds; when the default becomes
  // 3, the selection moves to 3.
  if (chosen.defaultIndex !== defaultIndex) setChosen({ index: defaultIndex, defaultIndex });

  const open = () =>
    anchor.current?.measureInWindow((x, y, width, height) => {
      // Counts each option at the height of the default row. A header, separators or taller custom
      // rows aren't included, so a caller that wants room for them returns a larger frame from
      // `adjustFrame`.
      const fullHeight = options.length * T.BUTTON_HEIGHT_DEFAULT;
      // A menu shows all its actions; a long list scrolls.
      const listHeight = props.isMenu ? fullHeight : Math.min(fullHeight, T.PILLS_DROPDOWN_MAX_HEIGHT);
      // Every Android version measures positions from where the modal starts.
      const clear = { top: bars.top, bottom: windowSize().height - bars.bottom };
      const offered = frameBeside({ x, y, width, height }, listHeight, clear);
      const wanted = adjustFrame ? adjustFrame(offered) : offered;
      props.onDropdownWillShow?.();
      // The cap comes after `adjustFrame`, so a moved or enlarged list still ends above the bottom
      // bar: with a top of 500 and a clear bottom of 800, a height of 400 becomes 300.
      setFrame({ ...wanted, height: Math.min(wanted.height, clear.bottom - wanted.top) });
      setOpen(true);
    });
  const close = () => {
    props.onDropdownWillHide?.();
    setOpen(false);
  };
  const choose = (index: number, value: string) => {
    // `defaultIndex` is stored unchanged beside the pick; otherwise the check during rendering
    // would see a new default and undo the pick.
    if (!props.isMenu) setChosen({ index, defaultIndex });
    close();
    props.onSelect?.(index, value);
  };

  return (
    <KvView ref={anchor} collapsable={false}>
      <KvTouchable
        accessibilityState={{ expanded: isOpen }}
        disabled={disabled}
        hitSlop={T.SPACING_TINY}
        onPress={open}
        testId={props.testId}
      >
        {props.children}
      </KvTouchable>
      {frame && (
        <Portal>
          <KvModal
            isMenu
            visible={isOpen}
            transparent
            animationType={animated ? 'fade' : 'none'}
            onRequestClose={close}
          >
            <Backdrop onPress={close} />
            <KvScrollView keyboardShouldPersistTaps="handled" style={[styles.list, frame]}>
              {props.renderHeader?.()}
              {options.map((text, index) => (
                <Fragment key={text}>
                  {index > 0 && props.renderSeparator?.()}
                  <KvTouchable
                    accessibilityRole="menuitem"
                    accessibilityState={{ selected: index === chosen.index }}
                    onPress={() => choose(index, text)}
                  >
                    {renderRow(text, index, index === chosen.index)}
                  </KvTouchable>
                </Fragment>
              ))}
            </KvScrollView>
          </KvModal>
        </Portal>
      )}
    </KvView>
  );
}

/**
 * Called as a plain function inside the loop over the options, so it must not use hooks itself:
 * their number would change with the list. `Row` is a component for that reason.
 */
function renderDefaultRow(text: string, _: number, isSelected: boolean) {
  return <Row text={text} isSelected={isSelected} />;
}

function Row({ text, isSelected }: { readonly text: string; readonly isSelected: boolean }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.row}>
      <P text={text} numberOfLines={1} style={[styles.text, isSelected && styles.selected]} />
      {isSelected && <Icon kvIcon name="check" size="mid" color="success" />}
    </KvView>
  );
}

interface Place {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/**
 * Both are positions from the window's top, not insets: a window 800 high with a bottom bar of 24
 * has a `bottom` of 776.
 */
interface Span {
  readonly top: number;
  readonly bottom: number;
}

/** Below the anchor, or above it if the list would leave the part of the window that is clear of the system's bars. */
function frameBeside(anchor: Place, height: number, clear: Span): DropdownFrame {
  const below = anchor.y + anchor.height;
  // With a clear span from 24 to 800 and an anchor at 600 that is 48 high, a list of 200 would end
  // at 848, so it starts at 400 instead. A list of 700 fits on neither side and starts at 24, over
  // the anchor.
  const top = below + height <= clear.bottom ? below : Math.max(clear.top, anchor.y - height);
  // Free space on either side of the anchor. The list is pinned to the side with less of it and so
  // grows towards the other: in a window 400 wide, an anchor at 300 with a width of 60 leaves 300
  // and 40, so `right` is 40.
  const [left, right] = [anchor.x, windowSize().width - anchor.x - anchor.width];
  if (anchor.width >= T.PILLS_MAX_WIDTH) return { top, height, left, right };
  return left <= right ? { top, height, left } : { top, height, right };
}

const sheets = themedSheets((colors) => ({
  list: {
    position: 'absolute',
    minWidth: T.PILLS_MAX_WIDTH,
    maxWidth: '100%',
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
    // The shadow is invisible on a dark background, so add an outline.
    boxShadow: `0 0 0 1px ${colors.border}, 0 4px 16px rgba(0, 0, 0, 0.24)`,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_SMALL,
    gap: T.SPACING_TINY,
  },
  text: { flex: 1, color: colors.heading },
  selected: { color: colors.success, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));
