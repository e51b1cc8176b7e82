/*
 * Follows the keyboard while the component is mounted, starting from hidden with height 0 until a
 * change is reported.
 */
import { type KeyboardState, onKeyboardChange } from '@kovani/platform/device/keyboard';
import { useEffect, useState } from 'react';

export function useKeyboard(): KeyboardState {
  const [keyboard, setKeyboard] = useState<KeyboardState>({ visible: false, height: 0 });
  useEffect(() => {
    const subscription = onKeyboardChange(setKeyboard);
    return () => subscription.remove();
  }, []);
  return keyboard;
}
