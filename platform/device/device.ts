import { Dimensions, Platform, StatusBar } from 'react-native';
import type { DisplayMetrics, WindowSize } from '../types';

export function platformName(): string {
  return Platform.OS;
}

/** The system's version; on Android its API level. */
export function platformVersion(): number {
  return Number.parseFloat(String(Platform.Version)) || 0;
}

/** The window in layout units. */
export function windowSize(): WindowSize {
  const { width, height } = Dimensions.get('window');
  return { width, height };
}

/**
 * The window's width in portrait, in which most screens are shown, even while the phone lies sideways. The
 * window's own shorter side would then be too short by the height of the system's bars.
 */
export function portraitWidth(): number {
  const screen = Dimensions.get('screen');
  return Math.min(windowSize().width, screen.width, screen.height) || 360;
}

export function displayMetrics(): DisplayMetrics {
  const screen = Dimensions.get('screen');
  return {
    realHeight: screen.height,
    softMenuBarHeight: Math.max(0, screen.height - Dimensions.get('window').height),
    statusBarHeight: statusBarHeight(),
  };
}

export function statusBarHeight(): number {
  return StatusBar.currentHeight ?? 0;
}

export function isTablet(): boolean {
  const { width, height } = windowSize();
  return Math.min(width, height) >= 600;
}

export function isTelevision(): boolean {
  return Platform.isTV;
}
