declare const performance: { now(): number };

/** Milliseconds on a clock that the phone's date and time settings can't move. Use it for deadlines. */
export const steadyNow = (): number => performance.now();
