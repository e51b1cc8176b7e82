/** After the screen's own first paint. */
export const PRELOAD_DELAY = 1000;

/**
 * Evaluates the next section's screen while this one is idle, because a section lasts only seconds. The
 * navigator reports a failure when it loads the screen itself.
 */
export function preload(screen: Promise<unknown>): void {
  screen.catch(() => {});
}
