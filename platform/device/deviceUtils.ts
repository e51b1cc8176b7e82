/*
 * Answers questions about the device's kind and size from the device module and the host's
 * constants. On Android the screen height passes through range checks that discard implausible bar
 * and display heights; elsewhere it is the window's height unchanged. Font sizes are derived from
 * that height, and the limit on goal names from the window's width.
 */
import { hostConstants, liveClass } from '../host';
import { scaledSize } from '../ui/scaledSize';
import {
  displayMetrics,
  isTablet,
  isTelevision,
  platformName,
  platformVersion,
  statusBarHeight,
  windowSize,
} from './device';
import { dismissKeyboard } from './keyboard';

const isAndroid = () => platformName() === 'android';
const isIOS = () => platformName() === 'ios';

/**
 * Goes by a window side of exactly 812 or 896, in either orientation.
 */
const isIphoneXAndAbove = () => {
  const { width, height } = windowSize();
  return (
    isIOS() && !isTablet() && !isTelevision() && [812, 896].some((size) => size === width || size === height)
  );
};

/**
 * A missing, non-numeric, NaN or negative host value counts as 0.
 */
const positive = (value: unknown) => (typeof value === 'number' && value > 0 ? value : 0);

/** Some phones report an implausibly tall system bar, so heights are range-checked. */
const isBetween = (value: number, low: number, high: number) => value > low && value < high;

/** The height available to the app on Android, with or without the status bar. */
function getUsableHeight(includesStatusBar: boolean): number {
  const { hasNavBar, softMenuHeightInPixels, density: hostDensity } = hostConstants();
  const { realHeight, softMenuBarHeight, statusBarHeight: statusBar } = displayMetrics();
  const window = windowSize().height;
  const isDoubtful = (height: number) => isBetween(height, 0.3 * window, 0.7 * window);

  const density = positive(hostDensity);
  const pixels = window * density;
  const barPixels = positive(softMenuHeightInPixels);
  // The host measures in pixels, the window in layout units. With a window of 800 and a density of
  // 2, a bar of 96 lies below the doubtful range of 160 to 1440 and becomes 48; one of 800 lies
  // inside it and is dropped.
  const isBarDoubtful = isBetween(barPixels, 0.1 * pixels, 0.9 * pixels);
  const hostBar = density > 0 && !isBarDoubtful ? barPixels / density : 0;
  // A host bar of 0 falls through to the display's bar, unless that takes between 30% and 70% of
  // the window.
  const bar = hasNavBar ? hostBar || (isDoubtful(softMenuBarHeight) ? 0 : softMenuBarHeight) : 0;

  const real = isDoubtful(realHeight) ? window : realHeight;
  const usable = real - bar - (includesStatusBar ? 0 : statusBar);
  // A bar above the doubtful range can still leave next to nothing, so the whole window is used
  // then.
  return usable > 50 ? usable : window;
}

export const deviceUtils = {
  isAndroid,
  isIOS,
  isWeb: () => platformName() === 'web',
  isNougat: () => isAndroid() && [24, 25].includes(platformVersion()),
  isIpad: () => isIOS() && isTablet(),
  isIphoneXAndAbove,
  isSmallerIphone: () => isIOS() && Math.max(windowSize().width, windowSize().height) <= 568,
  isJ7: () => isAndroid() && Boolean(hostConstants().isJ7),
  showChatWithUs: () => !deviceUtils.isJ7() && !deviceUtils.isWeb(),

  getScreenWidth: () => windowSize().width,
  getScreenHeight: (includesStatusBar = false) =>
    isAndroid() ? getUsableHeight(includesStatusBar) : windowSize().height,
  getStatusBarHeight: statusBarHeight,
  getIphoneStatusBarHeight: () => scaledSize(isIphoneXAndAbove() ? 44 : 20),

  /** A font size as a percentage of the screen height, clamped. */
  getFontSize(percent: number, largest: number, smallest: number): number {
    // With a height of 776, 5% is 38.8, rounded to 39; a largest size of 36 then cuts it to 36.
    const size = Math.round((deviceUtils.getScreenHeight() * percent) / 100);
    return Math.max(smallest, Math.min(largest, size));
  },

  /** How many characters of a goal's name fit. */
  getGoalLengthLimit(): number {
    const { width } = windowSize();
    if (width > 400) return 45;
    if (width >= 360) return 40;
    return width >= 320 ? 35 : 30;
  },

  maxLength: (a: number, b: number) => Math.max(a, b),
  dismissKeyboard,

  /** Allows rotation while a system picker is open. Not needed on Android. */
  setShouldRotateInNative(mayRotate: boolean): void {
    if (isIOS()) liveClass.setShouldRotate?.(mayRotate);
  },
};
