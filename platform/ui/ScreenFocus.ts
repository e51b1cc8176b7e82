import { createContext } from 'react';
import type { Subscription } from '../types';

/** Tells whether a screen is in front: on top of its stack, and in the selected tab. */
export interface ScreenFocus {
  isFocused(): boolean;
  /** Fires on each change, and immediately if the screen is already in that state. */
  addListener(event: 'focus' | 'blur', listener: () => void): Subscription;
}

/** Of a view that belongs to no screen of a stack, such as a root component. */
export const ALWAYS_FOCUSED: ScreenFocus = {
  isFocused: () => true,
  addListener(event, listener) {
    if (event === 'focus') listener();
    return { remove() {} };
  },
};

/** The screen that a view belongs to. */
export const ScreenFocusContext = createContext(ALWAYS_FOCUSED);
