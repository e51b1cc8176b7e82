import { Dimensions } from 'react-native';
import type { DisplayMetrics, WindowSize } from '../types';

/** The browser build emulates the phone, so it reports the phone's values. */
export function platformName(): string {
  return 'android';
}

export function platformVersion(): number {
  return 33;
}

export function windowSize(): WindowSize {
  const { width, height } = Dimensions.get('window');
  return { width, height };
}

/** The frame's width in portrait, also if its page reloads in landscape. */
export function portraitWidth(): number {
  const { width, height } = windowSize();
  return Math.min(width, height) || 360;
}

export function displayMetrics(): DisplayMetrics {
  return {
    realHeight: windowSize().height,
    softMenuBarHeight: 0,
    statusBarHeight: 0,
  };
}

export function statusBarHeight(): number {
  return 0;
}

export function isTablet(): boolean {
  return false;
}

export function isTelevision(): boolean {
  return false;
}
