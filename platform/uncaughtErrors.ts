/** Hears each error that nobody caught; the phone's own handling follows. */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): void {
  const before = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal = false) => {
    listener(error, isFatal);
    before(error, isFatal);
  });
}
