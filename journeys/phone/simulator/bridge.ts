import { type Context, runInContext } from 'node:vm';
import type { Phone } from '../native/Phone';

type Method = (...given: unknown[]) => unknown;

const isMethod = (value: unknown): value is Method => typeof value === 'function';

/**
 * Passes calls from the script to native code as React Native does: results are copies, and they reach the script in
 * the order of events, after what it is doing now.
 */
export function createBridge(context: Context, phone: Phone) {
  const parse: (text: string) => unknown = runInContext('JSON.parse', context);
  const ScriptPromise: PromiseConstructor = runInContext('Promise', context);
  const ScriptError: ErrorConstructor = runInContext('Error', context);

  function toScript(value: unknown): unknown {
    return typeof value === 'object' && value !== null ? parse(JSON.stringify(value)) : value;
  }

  function toScriptError(problem: unknown): Error {
    if (!(problem instanceof Error)) return new ScriptError(String(problem));
    const code = 'code' in problem ? problem.code : 'EUNSPECIFIED';
    return Object.assign(new ScriptError(problem.message), { code });
  }

  const wrapMethod =
    (module: object, name: string): Method =>
    (...given) => {
      const args = given.map((one) =>
        isMethod(one) ? (...results: unknown[]) => void setTimeout(() => one(...results.map(toScript))) : one,
      );
      const result = Reflect.get(module, name)(...args);
      if (!(result instanceof Promise)) return toScript(result);
      return new ScriptPromise((resolve, reject) => {
        phone.track(result).then(
          (value) => setTimeout(() => resolve(toScript(value))),
          (problem) => setTimeout(() => reject(toScriptError(problem))),
        );
      });
    };

  return {
    toScript,
    /** The module as the script sees it. */
    wrap: (module: object) =>
      Object.fromEntries(
        Object.entries(module).map(([name, value]) => [
          name,
          isMethod(value) ? wrapMethod(module, name) : value,
        ]),
      ),
  };
}
