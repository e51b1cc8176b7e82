import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { KvTouchable, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';

interface SnackbarProps {
  readonly message?: string;
  readonly type?: 'success' | 'error' | 'neutral';
  /** "top" pins the bar to the top of its parent; otherwise it is laid out in normal flow. */
  readonly position?: string;
  readonly style?: StyleProp<ViewStyle>;
  readonly button?: { readonly label: string; readonly onPress: () => void };
  readonly onClose?: () => void;
}

/** A server can give a long reason. */
const MAX_LINES = 6;

/** A bar with a short message. The caller decides how long it stays. */
export function Snackbar(props: SnackbarProps) {
  const { message = '', type = 'neutral', position, style, button, onClose } = props;
  const styles = sheets(useKvTheme());
  const tone = type === 'success' || type === 'error' ? type : 'neutral';
  return (
    <LiveRegion style={[styles[tone], position === 'top' && styles.top, styles.bar, style]}>
      <P text={message} style={styles.message} numberOfLines={MAX_LINES} ellipsizeMode="tail" />
      {button && (
        <KvTouchable accessibilityRole="button" onPress={button.onPress} style={styles.button}>
          <P bold color="white_pure" text={button.label} />
        </KvTouchable>
      )}
      <KvTouchable accessibilityLabel="Close message" onPress={onClose} style={styles.close}>
        <Icon kvIcon name="close" size="small" color={styles.message.color} />
      </KvTouchable>
    </LiveRegion>
  );
}

const sheets = themedSheets((colors) => ({
  success: { backgroundColor: T.COLOR_SNACKBAR_SUCCESS },
  error: { backgroundColor: T.COLOR_SNACKBAR_ERROR },
  neutral: { backgroundColor: T.COLOR_SNACKBAR_NEUTRAL },
  top: { position: 'absolute', top: 0, zIndex: 1 },
  bar: {
    minHeight: T.SNACKBAR_HEIGHT,
    paddingVertical: T.SPACING_TINY,
    width: '100%',
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    elevation: T.SHADOW_ELEVATION,
    shadowColor: colors.blackPure,
    shadowOffset: { width: 0, height: 1 },
    shadowOpacity: 0.4,
    shadowRadius: T.SPACING_MINIMUM,
  },
  message: { flex: 1, marginHorizontal: T.SPACING_SMALL, color: colors.whitePure },
  button: { minHeight: T.BUTTON_HEIGHT_DEFAULT, justifyContent: 'center' },
  close: {
    width: T.BUTTON_HEIGHT_DEFAULT,
    height: T.BUTTON_HEIGHT_DEFAULT,
    marginHorizontal: T.SPACING_TINY,
    alignItems: 'center',
    justifyContent: 'center',
  },
}));
