import { type NavigateAction, navigate } from './actions';
import type { RouteParams, RouterNavigator, RouterRoute } from './types';

export type PathResolver = (path: string) => NavigateAction | undefined;

interface Pattern {
  readonly parts: readonly string[];
  /** The route, after the navigators that it lies in. */
  readonly routeNames: readonly string[];
}

/** Prepares the address patterns of all routes, so that a link costs no more than a few comparisons. */
export function compilePaths(navigator: RouterNavigator): PathResolver {
  const byLength = new Map<number, Pattern[]>();
  for (const pattern of patternsOf(navigator)) {
    const { length } = pattern.parts;
    byLength.set(length, [...(byLength.get(length) ?? []), pattern]);
  }
  for (const patterns of byLength.values()) patterns.sort(mostExactFirst);

  return (path) => {
    const parts = split(path);
    const fits = (part: string, place: number) => isParam(part) || part === parts[place];
    const found = byLength.get(parts.length)?.find((pattern) => pattern.parts.every(fits));
    return found && toAction(found.routeNames, readParams(found.parts, parts));
  };
}

/** The names of the parameters in a route's own patterns. */
export function pathParamsOf(route: RouterRoute): readonly string[] {
  return [route.path ?? []]
    .flat()
    .flatMap(split)
    .filter(isParam)
    .map((part) => part.slice(1));
}

function patternsOf(navigator: RouterNavigator, outer: readonly string[] = []): Pattern[] {
  return Object.entries(navigator.routes).flatMap(([routeName, route]) => {
    const routeNames = [...outer, routeName];
    const own = [route.path ?? []].flat().map((path) => ({ parts: split(path), routeNames }));
    return route.navigator ? [...own, ...patternsOf(route.navigator, routeNames)] : own;
  });
}

const split = (path: string) => path.split('/').filter((part) => part !== '');

const isParam = (part: string) => part.startsWith(':');

/** "goal/:slug/results" goes before "goal/:slug/:uid". */
function mostExactFirst(one: Pattern, other: Pattern): number {
  const place = one.parts.findIndex((part, index) => isParam(part) !== isParam(other.parts[index] ?? ''));
  return place < 0 ? 0 : Number(isParam(one.parts[place] ?? '')) * 2 - 1;
}

function readParams(pattern: readonly string[], parts: readonly string[]): RouteParams {
  const params = pattern.map((part, place) => [part.slice(1), decode(parts[place] ?? '')] as const);
  return Object.fromEntries(params.filter((_, place) => isParam(pattern[place] ?? '')));
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

function toAction([routeName = '', ...inner]: readonly string[], params: RouteParams): NavigateAction {
  return navigate({ routeName, params, ...(inner.length > 0 && { action: toAction(inner, params) }) });
}
