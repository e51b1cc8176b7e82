/*
 * Shows an Android toast, using the positioned call only when a gravity or offset is given.
 */
import { ToastAndroid } from 'react-native';
import type { ToastOptions } from './types';

export type { ToastOptions } from './types';

const GRAVITY = { top: ToastAndroid.TOP, center: ToastAndroid.CENTER, bottom: ToastAndroid.BOTTOM };

export function showToast(text: string, { duration = 'short', gravity, offset }: ToastOptions = {}): void {
  const length = duration === 'long' ? ToastAndroid.LONG : ToastAndroid.SHORT;
  if (gravity === undefined && offset === undefined) {
    ToastAndroid.show(text, length);
    return;
  }
  // A plain number moves the toast vertically: 20 without a gravity gives x 0 and y 20, from the
  // bottom.
  const { x, y } = typeof offset === 'object' ? offset : { x: 0, y: offset ?? 0 };
  ToastAndroid.showWithGravityAndOffset(text, length, GRAVITY[gravity ?? 'bottom'], x, y);
}
