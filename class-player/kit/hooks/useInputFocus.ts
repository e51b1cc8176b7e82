import { useClassDispatch } from '@kovani/class-player/store/hooks';
import { setIsAnyInputFocused } from '@kovani/class-player/store/slices/app';
import { dismissKeyboard, onKeyboardChange } from '@kovani/platform/device/keyboard';
import { useEffect, useState } from 'react';

/** Tells the class that the learner is typing in the input that takes `focusProps`. */
export function useInputFocus() {
  const dispatch = useClassDispatch();
  const [isFocused, setFocused] = useState(false);
  useEffect(() => {
    if (!isFocused) return undefined;
    dispatch(setIsAnyInputFocused(true));
    // Android's back key hides the keyboard but leaves the focus, which would keep polls hidden.
    const keyboard = onKeyboardChange(({ visible }) => visible || dismissKeyboard());
    return () => {
      keyboard.remove();
      dispatch(setIsAnyInputFocused(false));
    };
  }, [isFocused, dispatch]);
  return { isFocused, focusProps: { onFocus: () => setFocused(true), onBlur: () => setFocused(false) } };
}
