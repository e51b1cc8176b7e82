import { splashScreen } from '../host';

/** Takes away the picture that the phone shows until the app has drawn its first screen. */
export function hideSplash(): void {
  splashScreen.hide?.();
}
