/** React Native's own modules that a phone must have for the app to start, and which do nothing of interest here. */
export const coreModules = {
  AccessibilityInfo: {
    // The answer for touch exploration isn't among these constant ones, since it changes with the
    // phone's state; createNativeModules adds it.
    isReduceMotionEnabled: (tell: (isOn: boolean) => void) => tell(false),
    isAccessibilityServiceEnabled: (tell: (isOn: boolean) => void) => tell(false),
  },
  Appearance: { getColorScheme: () => 'light' },
  AppState: {
    getConstants: () => ({ initialAppState: 'active' }),
    // React Native's script reads app_state from this callback, but initialAppState from the
    // constants above.
    getCurrentAppState: (tell: (state: object) => void) => tell({ app_state: 'active' }),
  },
  ExceptionsManager: {},
  I18nManager: { getConstants: () => ({ isRTL: false, doLeftAndRightSwapInRTL: true }) },
  ImageLoader: {
    prefetchImage: async () => true,
    getSize: async () => [320, 180],
    // Lists no URL, so no image counts as cached, even after prefetchImage has resolved.
    queryCache: async () => ({}),
  },
  IntentAndroid: { getInitialURL: async () => null, canOpenURL: async () => true, openURL: async () => true },
  KeyboardObserver: {},
  PlatformConstants: {
    // Version is Android's API level and a number, while Release is the version that users see,
    // and a text.
    getConstants: () => ({
      Version: 35,
      Release: '15',
      reactNativeVersion: { major: 0, minor: 86, patch: 3 },
    }),
  },
  ShareModule: { share: async (_content: object, _title?: string) => ({ action: 'sharedAction' }) },
  SoundManager: {},
  SourceCode: { getConstants: () => ({ scriptURL: 'assets://index.android.bundle' }) },
  Vibration: {},
};
