/** How long the splash image covers a class, in milliseconds. */
export const SPLASH_SCREEN_TIME = { MIN: 2000, MAX: 10_000 } as const;

/** A class that takes longer than this counts as failed to start, in milliseconds. */
export const ClassStartTimeout = { Live: 30_000, Replay: 30_000 } as const;

/** Chat messages and doubts are truncated to this many characters. */
export const MAX_MESSAGE_LENGTH = 500;
