/** A phone with Android 15, where the app also lies under the system's bars. Sizes are in dp. */
export const SCREEN = {
  width: 360,
  height: 780,
  insets: { top: 24, right: 0, bottom: 48, left: 0 },
} as const;

const DENSITY = 2;

export const windowMetrics = {
  insets: SCREEN.insets,
  verticalCornerAdaptedInsets: SCREEN.insets,
  horizontalCornerAdaptedInsets: SCREEN.insets,
  frame: { x: 0, y: 0, width: SCREEN.width, height: SCREEN.height },
};

/** Modules that only describe the phone. */
export function createScreenModules(isLandscape: boolean) {
  const [width, height] = isLandscape ? [SCREEN.height, SCREEN.width] : [SCREEN.width, SCREEN.height];
  const size = { width: width * DENSITY, height: height * DENSITY };
  const pixels = { ...size, scale: DENSITY, fontScale: 1, densityDpi: DENSITY * 160 };
  const Dimensions = { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels };
  return {
    DeviceInfo: { getConstants: () => ({ Dimensions }) },
    StatusBarManager: { getConstants: () => ({ HEIGHT: SCREEN.insets.top }) },
  };
}
