/*
 * Lays out the part of a sheet above its content: a row with the titles and close button, then an
 * optional line, search bar and extra content, in that order. It keeps no state: the props decide
 * what shows, and closing is left to `onClose`. The caller's styles come after the themed ones in
 * each list, so they win.
 */
import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { Icon } from '../../icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { H2, Span } from '../../primitives/texts';

export interface SheetHeaderProps {
  readonly title?: string;
  readonly subtitle?: string;
  readonly subtitleStyle?: StyleProp<TextStyle>;
  /** Extra style for the title. */
  readonly bsHeaderStyle?: StyleProp<TextStyle>;
  /** Extra style for the row with the title and close button. */
  readonly bottomSheetHeader?: StyleProp<ViewStyle>;
  /** Hides the close button. */
  readonly isExp?: boolean;
  readonly shouldShowBrAfterHeader?: boolean;
  readonly showSearchBar?: boolean;
  /**
   * Called during render, and only if `showSearchBar` is set; passing it alone shows nothing.
   */
  readonly searchBar?: () => ReactNode;
  readonly header?: ReactNode;
}

/** The fixed header above a sheet's scrolling content. */
export function SheetHeader(props: SheetHeaderProps & { readonly onClose?: () => void }) {
  // The close button needs `onClose` and a falsy `isExp`, so a sheet without a handler gets no
  // dead button. An empty subtitle draws no `Span`, and so its top margin takes no space either.
  const { title, subtitle, isExp, onClose } = props;
  // The close icon borrows the header's background colour from these styles, so the cross looks
  // cut out of its disc.
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.header}>
      <KvView style={[styles.row, props.bottomSheetHeader]}>
        <KvView style={styles.titles}>
          <H2
            testId="bottomsheet_title"
            text={title}
            style={[isExp && styles.titleAlone, props.bsHeaderStyle]}
          />
          {subtitle ? <Span text={subtitle} style={[styles.subtitle, props.subtitleStyle]} /> : null}
        </KvView>
        {onClose && !isExp && (
          <KvTouchable
            accessibilityLabel="Close"
            testId="bottomsheet_close_button"
            style={styles.closeArea}
            onPress={onClose}
          >
            <KvView style={styles.close}>
              <Icon kvIcon name="close" size="tiny" color={styles.header.backgroundColor} />
            </KvView>
          </KvTouchable>
        )}
      </KvView>
      {props.shouldShowBrAfterHeader && <KvView style={styles.line} />}
      {props.showSearchBar && props.searchBar?.()}
      {props.header}
    </KvView>
  );
}

const CLOSE_AREA = 44;
/**
 * The visible disc is the icon plus its padding on both sides. The touch area's margin is half the
 * difference from 44: a disc of 24 would give (24 - 44) / 2 = -10, which cancels the extra size at
 * the top, right and bottom. `marginLeft` replaces it on the title's side.
 */
const CLOSE_SIZE = T.ICON_SIZE_TINY + 2 * T.SPACING_MINIMUM;

const sheets = themedSheets((colors) => ({
  header: { backgroundColor: colors.bg },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginHorizontal: T.SPACING_SMALL,
    paddingTop: T.SPACING_MEDIUM,
    paddingBottom: T.SPACING_SMALL,
  },
  titles: { flex: 1 },
  titleAlone: { marginBottom: 4 },
  subtitle: { marginTop: T.SPACING_MINIMUM },
  /** Enlarges the touch target without affecting layout. */
  closeArea: {
    width: CLOSE_AREA,
    height: CLOSE_AREA,
    margin: (CLOSE_SIZE - CLOSE_AREA) / 2,
    marginLeft: T.SPACING_MINIMUM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  close: {
    padding: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.iconInactive,
  },
  line: { height: T.BORDER_WIDTH, backgroundColor: colors.divider },
}));
