import type { AlertButton } from '../types';

export const CLOSE: AlertButton = { text: 'OK' };

/** The button that leaving the dialog counts as; nothing where the learner has to choose. */
export function wayOut(buttons: readonly AlertButton[]): AlertButton | undefined {
  return buttons.length > 1 ? buttons.find(({ style }) => style === 'cancel') : (buttons[0] ?? CLOSE);
}
