import type { RouteParams } from '@kovani/app/router/types';
import type { RouteName } from './routeNames';
import type { HeaderParams, OwnParamName } from './routeParams';
import type { Navigation } from './types';

type Reader<Value = unknown> = ((value: unknown) => Value) & { readonly isRequired?: true };

/** A reader for each value. A name that none of the routes has takes no reader, so it doesn't compile. */
type Readers<Values, Name extends RouteName> = {
  readonly [Param in keyof Values]: Param extends OwnParamName<Name> ? Reader<Values[Param]> : never;
};

/** Marks a parameter that every caller passes: if it is missing, the screen throws as it opens. */
export const required = <Value>(read: Reader<Value>): Reader<Value> =>
  Object.assign((value: unknown) => read(value), { isRequired: true } as const);

/**
 * Declares which parameters a screen reads and how each is parsed. Their names are checked against `routeParams/`:
 *
 *     const readParams = paramsReader('List', { uid: required(readText), slug: readOptionalText });
 *     const { uid } = readParams(navigation);
 *
 * The result is cached until the parameters change, so it is cheap in `mapState` and `render`.
 */
export const paramsReader = <Name extends RouteName, Values extends Readonly<Record<string, unknown>>>(
  _routeName: Name | readonly Name[],
  readers: Readers<Values, Name>,
) => createReader<Values>(readers);

/** The same for what a screen has set for its header with `setParams`. */
export const screenParamsReader = <Values extends Readonly<Record<string, unknown>>>(
  readers: {
    readonly [Param in keyof Values]: Param extends keyof HeaderParams ? Reader<Values[Param]> : never;
  },
) => createReader<Values>(readers);

function createReader<Values extends Readonly<Record<string, unknown>>>(
  readers: Readonly<Record<string, Reader>>,
) {
  const cache = new WeakMap<RouteParams, Values>();
  const entries: readonly (readonly [string, Reader])[] = Object.entries(readers);
  return (navigation: Pick<Navigation, 'state'>): Values => {
    const { routeName } = navigation.state;
    const params: RouteParams = navigation.state.params;
    const cached = cache.get(params);
    if (cached) return cached;
    const values = entries.map(([name, read]) => {
      if (read.isRequired && params[name] === undefined) {
        const given = Object.keys(params).join(', ') || 'none';
        throw new Error(`Route ${routeName} requires the parameter "${name}" (given: ${given})`);
      }
      return [name, read(params[name])];
    });
    const parsed: Values = Object.fromEntries(values);
    cache.set(params, parsed);
    return parsed;
  };
}
