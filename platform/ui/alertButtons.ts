import type { AlertButton } from '../types';

export const CLOSE: AlertButton = { text: 'OK' };

/** The button triggered by dismissing the dialog; undefined if the learner must choose. */
export function dismissButton(buttons: readonly AlertButton[]): AlertButton | undefined {
  return buttons.length > 1 ? buttons.find(({ style }) => style === 'cancel') : (buttons[0] ?? CLOSE);
}
