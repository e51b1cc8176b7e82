import { NativeModules } from 'react-native';

/** Takes away the picture that the phone shows until the app has drawn its first screen. */
export function hideSplash(): void {
  NativeModules.SplashScreen?.hide?.();
}
