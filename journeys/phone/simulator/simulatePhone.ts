import { createContext } from 'node:vm';
import type { ComponentType, ReactNode } from 'react';
import { expect, onTestFinished, vi } from 'vitest';
import type { SampleService } from '../../../sample/service';
import { createNativeModules } from '../native';
import { type LegacyViews, legacyViewGlobals } from '../native/legacyViews';
import { createBridge } from './bridge';
import { Screen } from './Screen';
import { ShadowTree } from './ShadowTree';
import { runScript } from './script';

interface Options {
  /** Responds to the phone's requests. Without it there is no network. */
  readonly service?: Pick<SampleService, 'handle' | 'openSocket'>;
  /** The host app's own modules. */
  readonly hostModules?: object;
  /** The host app's own views. */
  readonly hostViews?: LegacyViews;
  readonly isLandscape?: boolean;
}

const NO_SERVICE: NonNullable<Options['service']> = {
  handle: () => Promise.reject(new Error('Network is unreachable')),
  openSocket: () => undefined,
};

/** React Native's own modules have many methods that don't matter here. Those that are missing do nothing. */
const withNoOps = (module: object) =>
  new Proxy(module, { get: (known, name) => Reflect.get(known, name) ?? (() => {}) });

/** When each simulated phone is switched on. */
export const SWITCH_ON_TIME = new Date(2026, 2, 11, 11);

/**
 * Evaluates the built bundle on a simulated phone, whose clock moves only while the test waits. The test fails if the
 * app has an uncaught error, a rejected promise, a warning or a crash until its end.
 */
export function simulatePhone({
  service = NO_SERVICE,
  hostModules = {},
  hostViews = {},
  isLandscape = false,
}: Options = {}) {
  vi.useFakeTimers({
    now: SWITCH_ON_TIME,
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
  });
  const problems: string[] = [];
  const report = (problem: unknown) =>
    problems.push(String(problem instanceof Object && 'stack' in problem ? problem.stack : problem));

  const scriptModules = new Map<string, () => { emit(name: string, payload: unknown): void }>();
  const native = createNativeModules(
    {
      emit: (name, payload) =>
        scriptModules.get('RCTDeviceEventEmitter')?.().emit(name, bridge.toScript(payload)),
      fetch: service.handle,
      openSocket: service.openSocket,
    },
    isLandscape,
  );
  const { phone } = native;
  const tree = new ShadowTree(phone, (text) => report(`"${text}" is not inside a text view`));
  const legacyViews = legacyViewGlobals(hostViews);
  const context = createContext({
    Date,
    performance: { now: () => performance.now() },
    setTimeout: (...timer: Parameters<typeof setTimeout>) => Number(setTimeout(...timer)),
    clearTimeout: (id: number) => clearTimeout(id),
    setInterval: (...timer: Parameters<typeof setInterval>) => Number(setInterval(...timer)),
    clearInterval: (id: number) => clearInterval(id),
    requestAnimationFrame: (draw: () => void) => Number(setTimeout(draw, 16)),
    cancelAnimationFrame: (id: number) => clearTimeout(id),
    nativeLoggingHook(text: string, level: number) {
      // Errors reach the handler below, too.
      if (level === 2) report(text);
    },
    HermesInternal: { hasPromise: () => true },
    RN$Bridgeless: true,
    RN$registerCallableModule: scriptModules.set.bind(scriptModules),
    RN$useAlwaysAvailableJSErrorHandling: true,
    RN$handleException(problem: unknown) {
      report(problem);
      return true;
    },
    ...legacyViews,
    nativeFabricUIManager: withNoOps(tree.uiManager),
  });
  const bridge = createBridge(context, phone);
  const wrapAll = (modules: object, wrap: (module: object, name: string) => object) =>
    Object.fromEntries(Object.entries(modules).map(([name, module]) => [name, wrap(module, name)]));
  /** Many libraries hide that a native method is missing, and so would a test. */
  const wrapStrictly = (module: object, name: string) =>
    new Proxy(bridge.wrap(module), {
      get(known, method) {
        if (typeof method === 'string' && !(method in known))
          report(`${name}.${method} is not simulated yet`);
        return Reflect.get(known, method);
      },
    });
  context.nativeModuleProxy = {
    ...wrapAll(native.reactNative, (module) => withNoOps(bridge.wrap(module))),
    ...wrapAll(native.libraries, wrapStrictly),
    ...wrapAll(hostModules, bridge.wrap),
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (run: (deadline: object) => void) =>
        Number(setTimeout(() => run({ didTimeout: false, timeRemaining: () => 40 }), 1)),
      cancelIdleCallback: (id: number) => clearTimeout(id),
    },
    NativeDOMCxx: withNoOps(tree.uiManager),
    // React Native's defaults.
    NativeReactNativeFeatureFlagsCxx: {},
  };

  process.on('unhandledRejection', report);
  onTestFinished(async () => {
    // The timers of an app that the test has started anew are gone.
    if (vi.isFakeTimers()) await vi.advanceTimersByTimeAsync(0);
    process.off('unhandledRejection', report);
    tree.dispose();
    vi.useRealTimers();
    expect([...problems, ...phone.crashes]).toEqual([]);
  });

  const script = runScript(context);
  const { load } = script;
  const screen = new Screen(tree, phone, problems);
  const run = (name: string, properties: object) =>
    context.RN$AppRegistry.runApplication(name, {
      rootTag: 1,
      fabric: true,
      initialProps: bridge.toScript(properties),
    });
  let element: ReactNode;
  context.RN$AppRegistry.registerComponent('Test', () => Test);
  function Test() {
    return element;
  }

  return {
    ...native,
    tree,
    screen,
    script,
    load,
    /** Renders a registered root component, as the host does. */
    run,
    /** Renders a component of the bundle alone, or again with other properties. Returns what unmounts it. */
    render<Props extends object>(component: ComponentType<Props>, properties: Props) {
      const { createElement } = load<typeof import('react')>('node_modules/react/index.js');
      element = createElement(component, properties);
      run('Test', {});
      return () => context.RN$stopSurface(1);
    },
    /** Lets time pass until the promise is settled. */
    async finish<Result>(work: Promise<Result>): Promise<Result> {
      let isSettled = false;
      const end = () => {
        isSettled = true;
      };
      work.then(end, end);
      await screen.until(() => isSettled, 'a result');
      return work;
    },
  };
}
