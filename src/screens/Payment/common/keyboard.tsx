import { KvStyleSheet, KvTouchable } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { dismissKeyboard, onKeyboardChange } from '@kovani/platform/device/keyboard';
import { useEffect, useState } from 'react';

export function useIsKeyboardShown(): boolean {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    const keyboard = onKeyboardChange(({ visible }) => setShown(visible));
    return () => keyboard.remove();
  }, []);
  return isShown;
}

/** Dims the plans while a code is typed, so that a tap closes the keyboard and buys nothing. */
export const KeyboardShade = ({ opacity }: { readonly opacity: number }) => (
  <KvTouchable
    aria-label="Close the keyboard"
    activeOpacity={1}
    onPress={dismissKeyboard}
    style={[KvStyleSheet.absoluteFill, { backgroundColor: `rgba(0, 0, 0, ${opacity})` }]}
  />
);
