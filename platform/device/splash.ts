import { splashScreen } from '../host';

/** Hides the native splash screen. */
export function hideSplash(): void {
  splashScreen.hide?.();
}
