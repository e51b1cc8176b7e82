/**
 * Listens on `window` for errors and unhandled rejections, and reports neither as fatal.
 */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): void {
  window.addEventListener('error', (event) => listener(event.error ?? event.message, false));
  window.addEventListener('unhandledrejection', (event) => listener(event.reason, false));
}
