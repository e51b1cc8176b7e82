import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import type { StyleProp, ViewStyle } from 'react-native';
import { ActivityIndicator } from 'react-native';

interface Props {
  readonly label: string;
  readonly onPress: () => void;
  readonly look?: 'filled' | 'hollow' | 'danger' | 'hollowDanger';
  readonly disabled?: boolean;
  /** Shows a spinner and blocks presses. */
  readonly busy?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** A button in the colours of the live screens. It fills the width of a column. */
export function QuizButton({ label, onPress, look = 'filled', disabled, busy, style }: Props) {
  const theme = useKvTheme();
  const { colors } = theme;
  const [backgroundColor, color] = disabled
    ? [colors.bgV3, colors.textSecondary]
    : {
        filled: [colors.liveQuizBlue, T.COLOR_WHITE],
        hollow: [colors.bg, colors.blue],
        danger: [colors.error, colors.onAccent],
        hollowDanger: [colors.bg, colors.error],
      }[look];
  const styles = sheets(theme);
  return (
    <KvTouchable
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={disabled || busy}
      onPress={onPress}
      style={[styles.button, { backgroundColor }, look.startsWith('hollow') && styles.hollow, style]}
    >
      {busy ? <ActivityIndicator color={color} /> : <H3 text={label} style={[styles.label, { color }]} />}
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  button: {
    height: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  hollow: { borderWidth: T.BORDER_WIDTH, borderColor: colors.divider },
  label: { fontSize: T.fontSize16, lineHeight: T.fontSize16 * 1.5 },
}));
