let visible = false;
let testIdsAllowed = false;

/** Developer tools; off unless a debug build enables them. */
export const debugHelper = {
  isVisible: () => __DEV__ && visible,
  allowInstrumentationTestIds: () => testIdsAllowed,
  configure(options: { readonly visible?: boolean; readonly testIds?: boolean }) {
    visible = options.visible ?? visible;
    testIdsAllowed = options.testIds ?? testIdsAllowed;
  },
} as const;
