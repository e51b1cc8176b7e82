let visible = false;
let testIdsAllowed = false;

/** Tools for the people who build and test the app; off unless a debug build turns them on. */
export const debugTools = {
  isVisible: () => __DEV__ && visible,
  allowInstrumentationTestIds: () => testIdsAllowed,
  configure(options: { readonly visible?: boolean; readonly testIds?: boolean }) {
    visible = options.visible ?? visible;
    testIdsAllowed = options.testIds ?? testIdsAllowed;
  },
} as const;
