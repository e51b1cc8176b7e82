import { decodePart } from '@kovani/app/utils/getUrlParams';
import { type NavigateAction, navigate } from './actions';
import type { RouteParams, RouterNavigator, RouterRoute } from './types';

export type PathResolver = (path: string) => NavigateAction | undefined;

interface Pattern {
  readonly parts: readonly string[];
  readonly routeName: string;
}

/** Prepares the address patterns of a navigator's routes, so that a link costs no more than a few comparisons. */
export function compilePaths({ routes }: RouterNavigator): PathResolver {
  const byLength = new Map<number, Pattern[]>();
  for (const [routeName, route] of Object.entries(routes)) {
    for (const parts of pathsOf(route)) {
      byLength.set(parts.length, [...(byLength.get(parts.length) ?? []), { parts, routeName }]);
    }
  }
  for (const patterns of byLength.values()) patterns.sort(mostExactFirst);

  return (path) => {
    const parts = split(path);
    const fits = (part: string, place: number) => isParam(part) || part === parts[place];
    const found = byLength.get(parts.length)?.find((pattern) => pattern.parts.every(fits));
    return found && navigate({ routeName: found.routeName, params: readParams(found.parts, parts) });
  };
}

/** The names of the parameters in a route's own patterns. */
export function pathParamsOf(route: RouterRoute): readonly string[] {
  return pathsOf(route)
    .flat()
    .filter(isParam)
    .map((part) => part.slice(1));
}

const pathsOf = ({ path = [] }: RouterRoute) => [path].flat().map(split);

const split = (path: string) => path.split('/').filter((part) => part !== '');

const isParam = (part: string) => part.startsWith(':');

/** "goal/:slug/results" goes before "goal/:slug/:uid". */
function mostExactFirst(one: Pattern, other: Pattern): number {
  const rank = ({ parts }: Pattern) => parts.reduce((sum, part) => 2 * sum + Number(isParam(part)), 0);
  return rank(one) - rank(other);
}

function readParams(pattern: readonly string[], parts: readonly string[]): RouteParams {
  const params = pattern.map((part, place) => [part.slice(1), decodePart(parts[place] ?? '')] as const);
  return Object.fromEntries(params.filter((_, place) => isParam(pattern[place] ?? '')));
}
