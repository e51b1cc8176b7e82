/** When the splash starts to slide away, in milliseconds. It has gone half a second later. */
export const SPLASH_SCREEN_TIME = { MIN: 1500, MAX: 10_000 } as const;

/** A class that takes longer than this counts as failed to start, in milliseconds. */
export const ClassStartTimeout = { Live: 30_000, Replay: 30_000 } as const;

/** Chat messages and doubts are truncated to this many characters. */
export const MAX_MESSAGE_LENGTH = 500;

/** Milliseconds without a touch before the controls hide, and before the floating buttons dim. */
export const CONTROLS_HIDE_TIME = 4000;
export const USER_IDLE_TIME = 5000;

/** Seconds in a class before it asks for feedback, and before it counts as watched. */
export const FEEDBACK = { SHOW_TIME: 120, DOUBT_SHOW_TIME: 10, SUCCESSFUL_WATCH_TIME: 300 } as const;

/** How long the sidebar takes to open or close, and the educator's box to move, in milliseconds. */
export const SIDEBAR_SLIDE_MS = 400;
export const EDUCATOR_BOX_SLIDE_MS = 200;

/** The strip of tab buttons beside the sidebar. */
export const NAV_BAR_WIDTH = 40;
