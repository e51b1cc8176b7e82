/*
 * Wraps the app's text input in the theme's colours and a shared field style. The order of the
 * props decides what a caller can change: font scaling and the Android underline come before the
 * spread and can be overridden, while focus, value and placeholder colour come after it and can't.
 * The caller's `style` is merged last.
 */
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ComponentProps } from 'react';
import { KvTextInput, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../primitives/KvPrimitives';

interface Props extends Omit<ComponentProps<typeof KvTextInput>, 'value' | 'focusable'> {
  /**
   * Null and undefined are both shown as empty text, so the input stays controlled when a value
   * hasn't arrived yet.
   */
  readonly value?: string | null;
  /** Focuses the input on mount. */
  readonly focusable?: boolean;
}

export function ThemedTextInput({ value, focusable, style, ...field }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <KvTextInput
      allowFontScaling={false}
      underlineColorAndroid="transparent"
      {...field}
      autoFocus={focusable}
      value={value ?? ''}
      placeholderTextColor={theme.colors.textSecondary}
      style={[styles.field, field.multiline ? styles.lines : styles.line, style]}
    />
  );
}

const sheets = themedSheets((colors) => ({
  field: {
    padding: scaledSize(5),
    paddingLeft: scaledSize(10),
    borderRadius: scaledSize(6),
    borderColor: colors.borderColorV4,
    // The phone draws no frame either.
    outlineStyle: 'solid',
    outlineWidth: 0,
    color: colors.heading,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.P_SIZE,
  },
  line: { minHeight: T.BUTTON_HEIGHT_DEFAULT },
  lines: { textAlignVertical: 'top' },
}));
