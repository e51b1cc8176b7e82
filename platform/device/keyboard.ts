/*
 * Merges React Native's two keyboard events into one subscription that reports visibility and
 * height, and closes the keyboard on request.
 */
import { Keyboard } from 'react-native';
import type { KeyboardState, Subscription } from '../types';

export type { KeyboardState } from '../types';

export function onKeyboardChange(listener: (state: KeyboardState) => void): Subscription {
  const shown = Keyboard.addListener('keyboardDidShow', (event) =>
    listener({ visible: true, height: event.endCoordinates.height }),
  );
  const hidden = Keyboard.addListener('keyboardDidHide', () => listener({ visible: false, height: 0 }));
  return {
    // Both go together, or a removed listener would still hear one of the events.
    remove() {
      shown.remove();
      hidden.remove();
    },
  };
}

export function dismissKeyboard(): void {
  Keyboard.dismiss();
}
