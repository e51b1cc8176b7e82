/** Browsers have no native driver. */
export const hasNativeDriver = false;
