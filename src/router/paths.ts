/*
 * Compiles the path patterns of a navigator's own routes into a function that turns a path into a
 * navigate action. Patterns and paths are split in the same way, so a path is compared only with
 * patterns of its own length, and the first fit wins.
 */
import { decodePart } from '@kovani/app/utils/getUrlParams';
import { type NavigateAction, navigate } from './actions';
import type { RouteParams, RouterNavigator, RouterRoute } from './types';

type PathResolver = (path: string) => NavigateAction | undefined;

interface Pattern {
  readonly parts: readonly string[];
  readonly routeName: string;
}

/** Indexes a navigator's path patterns by segment count, so that resolving a link is cheap. */
export function compilePaths({ routes }: RouterNavigator): PathResolver {
  const byLength = new Map<number, Pattern[]>();
  for (const [routeName, route] of Object.entries(routes)) {
    for (const parts of pathsOf(route)) {
      byLength.set(parts.length, [...(byLength.get(parts.length) ?? []), { parts, routeName }]);
    }
  }
  // The resolver takes the first fit, so the sorting has to be done before it runs.
  for (const patterns of byLength.values()) patterns.sort(bySpecificity);

  return (path) => {
    const parts = split(path);
    const fits = (part: string, position: number) => isParam(part) || part === parts[position];
    const found = byLength.get(parts.length)?.find((pattern) => pattern.parts.every(fits));
    return found && navigate({ routeName: found.routeName, params: matchParams(found.parts, parts) });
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
function bySpecificity(one: Pattern, other: Pattern): number {
  // Reads the segments as binary digits, 1 for a parameter, so earlier ones weigh more:
  // "goal/:slug/results" is 010 = 2 and "goal/:slug/:uid" is 011 = 3.
  const rank = ({ parts }: Pattern) => parts.reduce((sum, part) => 2 * sum + Number(isParam(part)), 0);
  return rank(one) - rank(other);
}

/**
 * Values are decoded only after the split, so an encoded slash stays inside its value. Literal
 * segments are dropped last, while positions still match the pattern.
 */
function matchParams(pattern: readonly string[], parts: readonly string[]): RouteParams {
  const params = pattern.map((part, position) => [part.slice(1), decodePart(parts[position] ?? '')] as const);
  return Object.fromEntries(params.filter((_, position) => isParam(pattern[position] ?? '')));
}
