/** Non-standard globals of React Native's JavaScript engine. */
interface ScriptEngine {
  enablePromiseRejectionTracker?(options: {
    allRejections: boolean;
    onUnhandled: (id: number, reason: unknown) => void;
  }): void;
}

/** Calls the listener for each uncaught error, then the default handler. */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): void {
  const before = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal = false) => {
    listener(error, isFatal);
    before(error, isFatal);
  });
  // In development React Native installs its own rejection tracker.
  if (__DEV__) return;
  const engine: ScriptEngine | null = HermesInternal;
  engine?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_id, reason) => listener(reason, false),
  });
}
