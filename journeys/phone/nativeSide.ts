/**
 * Supplies a set of globals that lets React Native's script run without a device. System modules
 * return the few values needed at the start and fall back to empty results for other methods; the
 * host's modules are laid over them. Rendered text is caught where the script creates native
 * nodes, and uncaught errors are passed to `onProblem`. Timers are tied to the `off` signal, so
 * aborting it ends the script's scheduled work.
 */
interface Phone {
  /** The host app's own native modules. */
  readonly hostModules: object;
  /** Called with each rendered text. */
  readonly onText: (text: string) => void;
  /** Called with uncaught errors. */
  readonly onProblem: (problem: unknown) => void;
  /** Stops the simulated phone's timers. */
  readonly off: AbortSignal;
}

/**
 * With a scale of 1, physical pixels and layout units are the same numbers.
 */
const SCREEN = { width: 360, height: 780, scale: 1, fontScale: 1, densityDpi: 160 };

/** The values that system and library native modules must return for the app to start. */
const NATIVE_MODULES: Readonly<Record<string, object>> = {
  PlatformConstants: { getConstants: () => ({ Version: 30, reactNativeVersion: { major: 0, minor: 86 } }) },
  DeviceInfo: {
    getConstants: () => ({ Dimensions: { windowPhysicalPixels: SCREEN, screenPhysicalPixels: SCREEN } }),
  },
  AppState: { getConstants: () => ({ initialAppState: 'active' }) },
  SourceCode: { getConstants: () => ({ scriptURL: 'assets://index.android.bundle' }) },
  StatusBarManager: { getConstants: () => ({ HEIGHT: 24 }) },
  NativeMicrotasksCxx: { queueMicrotask },
  NativeIdleCallbacksCxx: {},
  NativeDOMCxx: {},
  NativeAnimatedModule: {},
  ExceptionsManager: {},
  ImageLoader: { prefetchImage: async () => true },
  ToastAndroid: {},
  RNCNetInfo: {
    getCurrentState: async () => ({ type: 'wifi', isConnected: true, isInternetReachable: true }),
  },
  RNCAsyncStorage: {
    // Storage is empty at every read: this finds nothing and `multiSet` keeps nothing. Both call
    // back at once, so code waiting for storage can go on.
    multiGet: (_keys: unknown, callback: (problem: null, found: []) => void) => callback(null, []),
    multiSet: (_pairs: unknown, callback: () => void) => callback(),
  },
  RNCSafeAreaContext: {
    getConstants: () => ({
      initialWindowMetrics: {
        insets: { top: 24, right: 0, bottom: 0, left: 0 },
        frame: { x: 0, y: 0, ...SCREEN },
      },
    }),
  },
};

/** Any other method is a no-op. */
const withNoOpFallback = (methods: object) =>
  new Proxy(methods, { get: (known, name) => Reflect.get(known, name) ?? (() => ({})) });

/** The globals through which React Native's script reaches a phone. Nothing is laid out or painted. */
export function createNativeSide({ hostModules, onText, onProblem, off }: Phone) {
  // Collects each timer started through the wrappers below, including those that have already run;
  // clearing such a one does no harm.
  const timers: NodeJS.Timeout[] = [];
  off.addEventListener('abort', () => timers.forEach(clearTimeout));
  const untilAborted =
    (start: typeof setTimeout | typeof setInterval) => (run: () => void, milliseconds?: number) => {
      // Code still running after the abort could start new timers, which the listener above would
      // no longer clear. It gets 0 instead, which is no timer's handle.
      if (off.aborted) return 0;
      const timer = start(run, milliseconds);
      timers.push(timer);
      return timer;
    };
  // The wrapping covers these modules alone. Host modules are spread in as given, win when names
  // are equal, and have no fallback for a method they lack.
  const systemModules = Object.entries(NATIVE_MODULES).map(([name, methods]) => [
    name,
    withNoOpFallback(methods),
  ]);
  return {
    setTimeout: untilAborted(setTimeout),
    clearTimeout,
    setInterval: untilAborted(setInterval),
    clearInterval,
    performance,
    // Draws about 60 times a second, through the same wrapper, so an animation loop also ends with
    // the abort.
    requestAnimationFrame: (draw: () => void) => untilAborted(setTimeout)(draw, 16),
    cancelAnimationFrame: clearTimeout,
    HermesInternal: { hasPromise: () => true },
    RN$Bridgeless: true,
    RN$registerCallableModule() {},
    RN$useAlwaysAvailableJSErrorHandling: true,
    // Returning true tells React Native that the error has been dealt with.
    RN$handleException(problem: unknown) {
      onProblem(problem);
      return true;
    },
    __nativeComponentRegistry__hasComponent: () => true,
    nativeModuleProxy: { ...Object.fromEntries(systemModules), ...hostModules },
    nativeFabricUIManager: withNoOpFallback({
      // Text reaches the native side as the `text` prop of a node. Nodes without props or with
      // empty text are passed over, and the node returned is an empty object, as nothing is drawn
      // from it.
      createNode(_tag: number, _kind: string, _root: number, props: { readonly text?: string } | null) {
        if (props?.text) onText(props.text);
        return {};
      },
    }),
  };
}
