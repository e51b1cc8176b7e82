import { Keyboard } from 'react-native';
import type { KeyboardState, Subscription } from '../types';

export type { KeyboardState } from '../types';

/** What a browser's own bars take from the page; a keyboard takes more. */
const LARGEST_BAR = 120;

export function onKeyboardChange(listener: (state: KeyboardState) => void): Subscription {
  const viewport = window.visualViewport;
  let height = 0;
  const tell = () => {
    // A page that is zoomed in shows less of itself without any keyboard.
    const shown = viewport ? viewport.height * viewport.scale : window.innerHeight;
    const covered = window.innerHeight - shown;
    const now = covered > LARGEST_BAR ? covered : 0;
    if (now === height) return;
    height = now;
    listener({ visible: height > 0, height });
  };
  viewport?.addEventListener('resize', tell);
  return { remove: () => viewport?.removeEventListener('resize', tell) };
}

export function dismissKeyboard(): void {
  Keyboard.dismiss();
}
