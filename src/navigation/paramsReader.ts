import type { RouteParams } from '@kovani/app/router/types';
import type { Navigation } from './types';

type Reader<Value = unknown> = ((value: unknown) => Value) & { readonly isRequired?: true };

type Readers = Readonly<Record<string, Reader>>;

type Parsed<R extends Readers> = { readonly [Name in keyof R]: ReturnType<R[Name]> };

/** Marks a parameter that every caller passes: if it is missing or misspelt, the screen throws as it opens. */
export const required = <Value>(read: Reader<Value>): Reader<Value> =>
  Object.assign((value: unknown) => read(value), { isRequired: true } as const);

/**
 * Declares a screen's route parameters and how each is parsed:
 *
 *     const readParams = paramsReader({ uid: required(readText), title: readOptionalText });
 *     const { uid } = readParams(navigation);
 *
 * The result is cached until the parameters change, so it is cheap in `mapState` and `render`.
 */
export function paramsReader<R extends Readers>(readers: R) {
  const cache = new WeakMap<RouteParams, Parsed<R>>();
  return (navigation: Pick<Navigation, 'state'>): Parsed<R> => {
    const { routeName, params } = navigation.state;
    const cached = cache.get(params);
    if (cached) return cached;
    const entries = Object.entries(readers).map(([name, read]) => {
      if (read.isRequired && params[name] === undefined) {
        const given = Object.keys(params).join(', ') || 'none';
        throw new Error(`Route ${routeName} requires the parameter "${name}" (given: ${given})`);
      }
      return [name, read(params[name])];
    });
    const parsed: Parsed<R> = Object.fromEntries(entries);
    cache.set(params, parsed);
    return parsed;
  };
}
