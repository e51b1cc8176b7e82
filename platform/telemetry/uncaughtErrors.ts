/** What the phone's script engine offers beyond the standard. */
interface ScriptEngine {
  enablePromiseRejectionTracker?(options: {
    allRejections: boolean;
    onUnhandled: (id: number, reason: unknown) => void;
  }): void;
}

/** Hears each error that nobody caught; the phone's own handling follows. */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): void {
  const before = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal = false) => {
    listener(error, isFatal);
    before(error, isFatal);
  });
  // While developing, React Native uses the tracker itself and shows what it finds.
  if (__DEV__) return;
  const engine: ScriptEngine | null = HermesInternal;
  engine?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_id, reason) => listener(reason, false),
  });
}
