import { windowSize } from '@kovani/platform/device/device';
import { usePhoneBars } from '@kovani/platform/ui/SafeArea';
import { type ComponentRef, Fragment, type ReactNode, useRef, useState } from 'react';
import { Icon } from '../icons/Icon';
import {
  KvModal,
  KvScrollView,
  KvStyleSheet,
  KvTouchable,
  KvTouchableWithoutFeedback,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';

/** Where the list stands in the window. */
export interface DropdownFrame {
  readonly top: number;
  readonly height: number;
  readonly left?: number;
  readonly right?: number;
}

interface Props {
  readonly options: readonly string[];
  /** The option that is chosen at first; a change of it chooses anew. */
  readonly defaultIndex?: number;
  readonly animated?: boolean;
  readonly disabled?: boolean;
  /** The options do something; none stays chosen. */
  readonly isMenu?: boolean;
  readonly renderHeader?: () => ReactNode;
  readonly renderRow?: (text: string, index: number, isSelected: boolean) => ReactNode;
  readonly renderSeparator?: () => ReactNode;
  /** Given the place that the control offers, answers the one to use. */
  readonly adjustFrame?: (offered: DropdownFrame) => DropdownFrame;
  readonly onDropdownWillShow?: () => void;
  readonly onDropdownWillHide?: () => void;
  readonly onSelect?: (index: number, value: string) => void;
  readonly testId?: string;
  /** What the learner taps to open the list; it handles no presses itself. */
  readonly children: ReactNode;
}

/** A list to choose from that opens beside its anchor, over everything else. */
export function KvModalDropdown(props: Props) {
  const { options, defaultIndex = -1, animated = true, disabled, adjustFrame, renderRow = drawRow } = props;
  const styles = sheets(useKvTheme());
  const { top: statusBar } = usePhoneBars();
  const anchor = useRef<ComponentRef<typeof KvView>>(null);
  const [isOpen, setOpen] = useState(false);
  const [frame, setFrame] = useState<DropdownFrame>();
  const [chosen, setChosen] = useState({ index: defaultIndex, defaultIndex });
  if (chosen.defaultIndex !== defaultIndex) setChosen({ index: defaultIndex, defaultIndex });

  const open = () =>
    anchor.current?.measureInWindow((x, y, width, height) => {
      // The list's layer begins below the status bar, whereas the window may begin beneath it.
      const offered = frameBeside({ x, y: y - statusBar, width, height }, options.length);
      props.onDropdownWillShow?.();
      setFrame(adjustFrame ? adjustFrame(offered) : offered);
      setOpen(true);
    });
  const close = () => {
    props.onDropdownWillHide?.();
    setOpen(false);
  };
  const choose = (index: number, value: string) => {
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
      <KvModal visible={isOpen} transparent animationType={animated ? 'fade' : 'none'} onRequestClose={close}>
        <KvTouchableWithoutFeedback accessible={false} onPress={close}>
          <KvView style={KvStyleSheet.absoluteFill} />
        </KvTouchableWithoutFeedback>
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
    </KvView>
  );
}

function drawRow(text: string, _: number, isSelected: boolean) {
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

/** Below the anchor, or above it where the list would leave the window. */
function frameBeside(anchor: Place, rows: number): DropdownFrame {
  const window = windowSize();
  const height = Math.min(rows * T.BUTTON_HEIGHT_DEFAULT, T.PILLS_DROPDOWN_MAX_HEIGHT);
  const below = anchor.y + anchor.height;
  const top = below + height <= window.height ? below : Math.max(0, anchor.y - height);
  const [left, right] = [anchor.x, window.width - anchor.x - anchor.width];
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
    // On a dark page no shadow shows where the list ends.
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
