/*
 * Shows a one-time code as a row of boxes while a single text field stretched over them takes the
 * input. The text belongs to the parent: each change goes through `withPlainDigits` to
 * `onChangeText`, and the boxes show the characters of the `value` that comes back. Only the focus
 * is kept here, to mark a box.
 */
import { withPlainDigits } from '@kovani/platform/text/digits';
import { useState } from 'react';
import {
  KvTextInput,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { H2 } from '../primitives/texts';

interface Props {
  readonly value: string;
  readonly length: number;
  readonly onChangeText: (code: string) => void;
}

/** The boxes of a one-time code. One invisible field lies over them, so pasting and autofill work. */
export function CodeInput({ value, length, onChangeText }: Props) {
  const styles = sheets(useKvTheme());
  const [isFocused, setFocused] = useState(false);
  // The box to highlight. With a length of 6, the value "123" gives 3, the fourth box; a full code
  // gives 5, so the last box stays marked. Without focus, -1 matches no box.
  const next = isFocused ? Math.min(value.length, length - 1) : -1;
  return (
    <KvView style={styles.row}>
      {[...Array(length).keys()].map((place) => (
        <KvView key={place} aria-hidden style={[styles.box, place === next && styles.next]}>
          <H2 text={value[place]} />
        </KvView>
      ))}
      <KvTextInput
        accessibilityLabel="One-time code"
        autoComplete="sms-otp"
        keyboardType="number-pad"
        caretHidden
        maxLength={length}
        value={value}
        onChangeText={(code) => onChangeText(withPlainDigits(code))}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={styles.field}
      />
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  row: { flexDirection: 'row', gap: T.SPACING_TINY },
  box: {
    flex: 1,
    height: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.borderColorV4,
  },
  next: { borderColor: colors.success },
  // Android sends no touches to a view without any opacity.
  field: { position: 'absolute', width: '100%', height: '100%', opacity: 0.02, color: 'transparent' },
}));
