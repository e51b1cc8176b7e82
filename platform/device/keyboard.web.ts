import { Keyboard } from 'react-native';
import type { KeyboardState, Subscription } from '../types';

export type { KeyboardState } from '../types';

/** A viewport change up to this size is browser chrome; anything larger is the keyboard. */
const MAX_BAR_HEIGHT = 120;

export function onKeyboardChange(listener: (state: KeyboardState) => void): Subscription {
  const viewport = window.visualViewport;
  let height = 0;
  const notify = () => {
    // Pinch zoom also shrinks the visual viewport, so correct for the scale.
    const shown = viewport ? viewport.height * viewport.scale : window.innerHeight;
    const covered = window.innerHeight - shown;
    const now = covered > MAX_BAR_HEIGHT ? covered : 0;
    if (now === height) return;
    height = now;
    listener({ visible: height > 0, height });
  };
  viewport?.addEventListener('resize', notify);
  return { remove: () => viewport?.removeEventListener('resize', notify) };
}

export function dismissKeyboard(): void {
  Keyboard.dismiss();
}
