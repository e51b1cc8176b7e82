import { type HostModules, installHost } from '@kovani/platform/host';

/** A recorded call of a host method. */
export interface HostCall {
  /** Module and method, such as "Activity.share". */
  readonly name: string;
  /** Without callbacks. */
  readonly args: readonly unknown[];
}

/** A host may lack a method, or never respond to a call. */
export type MethodState = 'usual' | 'missing' | 'silent';

type HostMethod = (...args: unknown[]) => unknown;

export const isFunction = (value: unknown): value is HostMethod => typeof value === 'function';

const methodStates = new Map<string, MethodState>();
let installed: HostModules | undefined;

export const hostCalls: HostCall[] = [];

/** Installs the modules without the methods that are set to missing, and records each call. */
export function install(modules: HostModules): void {
  installed = modules;
  const offered = Object.entries(modules).map(([module, methods]) => {
    const kept = Object.entries(methods).flatMap(([method, run]) => {
      const name = `${module}.${method}`;
      return isFunction(run) && methodStates.get(name) !== 'missing'
        ? [[method, withRecording(name, run)]]
        : [];
    });
    return [module, Object.fromEntries(kept)];
  });
  installHost(Object.fromEntries(offered));
}

export function setHostMethod(name: string, state: MethodState): void {
  methodStates.set(name, state);
  if (installed) install(installed);
}

/** Removes the modules, the recorded calls and the state of each method. */
export function uninstall(): void {
  installed = undefined;
  methodStates.clear();
  hostCalls.length = 0;
  installHost({});
}

function withRecording(name: string, run: HostMethod): HostMethod {
  return (...args) => {
    hostCalls.push({ name, args: args.filter((arg) => !isFunction(arg)) });
    if (methodStates.get(name) !== 'silent') return run(...args);
    const result = run(...args.map((arg) => (isFunction(arg) ? () => {} : arg)));
    return result instanceof Promise ? new Promise(() => {}) : result;
  };
}
