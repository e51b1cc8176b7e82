/*
 * Turns the arrow keys into steps of 1 or -1 for `onStep`; other keys keep what they do in the
 * browser.
 */
import type { KeyDownEvent } from 'react-native';

const DIRECTIONS: Readonly<Partial<Record<string, 1 | -1>>> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
};

/** Props that let the arrow keys move a slider. */
export const keySteps = (onStep: (direction: 1 | -1) => void) => ({
  tabIndex: 0 as const,
  onKeyDown(event: KeyDownEvent) {
    const direction = DIRECTIONS[event.nativeEvent.key];
    if (!direction) return;
    // Or the arrows would scroll the page, too.
    event.preventDefault();
    onStep(direction);
  },
});
