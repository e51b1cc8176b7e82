/** Browsers don't tell. */
export const isScreenReaderOn = (): boolean => false;

export const useScreenReader = isScreenReaderOn;
