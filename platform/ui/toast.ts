/*
 * Shows an Android toast, placed by the system unless the caller gives a gravity or an offset.
 */
import { PixelRatio, ToastAndroid } from 'react-native';
import type { ToastOptions } from '../types';

export function showToast(text: string, { duration = 'short', gravity, offset }: ToastOptions = {}): void {
  const length = duration === 'long' ? ToastAndroid.LONG : ToastAndroid.SHORT;
  if (gravity === undefined && offset === undefined) {
    ToastAndroid.show(text, length);
    return;
  }
  const edges = { top: ToastAndroid.TOP, center: ToastAndroid.CENTER, bottom: ToastAndroid.BOTTOM };
  // A bare number moves the toast vertically only. Layout sizes become pixels below: 24 on a
  // screen of density 3 is 72.
  const { x, y } = typeof offset === 'object' ? offset : { x: 0, y: offset ?? 0 };
  const pixels = PixelRatio.getPixelSizeForLayoutSize;
  ToastAndroid.showWithGravityAndOffset(text, length, edges[gravity ?? 'bottom'], pixels(x), pixels(y));
}
