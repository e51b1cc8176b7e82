/** A phone with Android 15, where the app also lies under the system's bars. Sizes are in dp. */
export const SCREEN = {
  width: 360,
  height: 780,
  insets: { top: 24, right: 0, bottom: 48, left: 0 },
} as const;

export const DENSITY = 2;

export const windowMetrics = {
  insets: SCREEN.insets,
  verticalCornerAdaptedInsets: SCREEN.insets,
  horizontalCornerAdaptedInsets: SCREEN.insets,
  frame: { x: 0, y: 0, width: SCREEN.width, height: SCREEN.height },
};

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** The size of the phone as it is held. */
export const screenSize = (isLandscape: boolean): Size =>
  isLandscape ? { width: SCREEN.height, height: SCREEN.width } : SCREEN;

/** As React Native's DeviceInfoModule reports it. */
export function dimensions(isLandscape: boolean) {
  const { width, height } = screenSize(isLandscape);
  const size = { width: width * DENSITY, height: height * DENSITY };
  const pixels = { ...size, scale: DENSITY, fontScale: 1, densityDpi: DENSITY * 160 };
  return { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels };
}

/** Modules that only describe the phone. */
export const createScreenModules = (isLandscape: boolean) => ({
  DeviceInfo: { getConstants: () => ({ Dimensions: dimensions(isLandscape) }) },
  StatusBarManager: { getConstants: () => ({ HEIGHT: SCREEN.insets.top }) },
});
