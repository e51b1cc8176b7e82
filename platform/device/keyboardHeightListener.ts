/*
 * Shares one keyboard subscription among all instances: each change goes to every listener in the
 * common set, while each instance remembers its own so that it can withdraw just those.
 */
import type { KeyboardState, Subscription } from '../types';
import { onKeyboardChange } from './keyboard';

type Listener = (state: KeyboardState) => void;

const listeners = new Set<Listener>();
let subscription: Subscription | undefined;

/** Reports the keyboard height to class screens between `init` and `cleanup`. */
export class KeyboardHeightListener {
  readonly #own = new Set<Listener>();

  static init(): void {
    // A repeated call keeps the first subscription; a second one would report each change twice
    // and leave the first impossible to remove.
    subscription ??= onKeyboardChange((state) => {
      for (const listener of listeners) listener(state);
    });
  }

  static cleanup(): void {
    subscription?.remove();
    subscription = undefined;
    // Listeners don't survive this: after another init they must be added again.
    listeners.clear();
  }

  addKeyboardShowListener(onShow: (height: number) => void): void {
    this.#add(({ visible, height }) => visible && onShow(height));
  }

  addKeyboardHideListener(onHide: () => void): void {
    this.#add(({ visible }) => !visible && onHide());
  }

  #add(listener: Listener): void {
    this.#own.add(listener);
    listeners.add(listener);
  }

  removeAllListeners(): void {
    for (const listener of this.#own) listeners.delete(listener);
    this.#own.clear();
  }
}
