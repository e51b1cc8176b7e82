import { sameValue } from '@kovani/app/utils/sameValue';
import { isNavigatorRecord } from './levels';
import type {
  RouteLevel,
  RouteParams,
  RouteRecord,
  RouterNavigator,
  RouterRoute,
  RouteTarget,
} from './types';

/** Returns the next unique screen instance number. */
export type NextVisit = () => number;

export function routeOf(navigator: RouterNavigator, routeName: string): RouterRoute | undefined {
  return Object.hasOwn(navigator.routes, routeName) ? navigator.routes[routeName] : undefined;
}

/** Links give numbers as texts and leave out what a button passes as null. Callbacks say nothing about a page. */
function comparable(value: unknown) {
  if (typeof value === 'number') return String(value);
  return value === null || typeof value === 'function' ? undefined : value;
}

/** Whether a route was opened with these parameters, or with these values for `names`. */
export const isOpenedWith = (
  { openedWith }: RouteRecord,
  params: RouteParams,
  names: readonly string[] = Object.keys(params),
) => names.every((name) => sameValue(comparable(params[name]), comparable(openedWith[name])));

/** The place of the page that a target asks for; -1 if it isn't open. */
export function indexOfPage(
  navigator: RouterNavigator,
  routes: readonly RouteRecord[],
  { routeName, params = {} }: RouteTarget,
): number {
  const page = routeOf(navigator, routeName)?.page;
  return routes.findLastIndex(
    (route) =>
      route.routeName === routeName &&
      isOpenedWith(route, params, page ?? Object.keys({ ...params, ...route.openedWith })),
  );
}

/** Creates a route record. A navigator's child routes are created with it, before they render. */
export function openRoute(
  navigator: RouterNavigator,
  { routeName, params = {}, key, goalUid, action }: RouteTarget,
  nextVisit: NextVisit,
): RouteRecord {
  const visit = nextVisit();
  const record = {
    key: key ?? `${routeName}-${visit}`,
    routeName,
    params,
    openedWith: params,
    goalUid,
    visit,
  };
  const inner = routeOf(navigator, routeName)?.navigator;
  if (!inner) return record;
  const level = openLevel(inner, nextVisit);
  return { ...record, ...((action && navigateIn(inner, level, action, nextVisit)) ?? level) };
}

export function openLevel(navigator: RouterNavigator, nextVisit: NextVisit): RouteLevel {
  const names = Object.keys(navigator.routes);
  const initial = initialIndex(navigator);
  const open = (routeName: string) => openRoute(navigator, { routeName, key: routeName }, nextVisit);
  if (navigator.kind !== 'stack') return { routes: names.map(open), index: initial };
  return { routes: names.slice(initial, initial + 1).map(open), index: 0 };
}

export function initialIndex({ routes, initialRouteName }: RouterNavigator): number {
  return initialRouteName === undefined ? 0 : Math.max(Object.keys(routes).indexOf(initialRouteName), 0);
}

/**
 * Looks for the route in the active child navigator, then in this one, then in covered ones. Returns
 * undefined if none has it, and the same level if it is already focused.
 */
export function navigateIn<Level extends RouteLevel>(
  navigator: RouterNavigator,
  level: Level,
  target: RouteTarget,
  nextVisit: NextVisit,
): Level | undefined {
  const goInside = (index: number): Level | undefined => {
    const route = level.routes[index];
    const inner = route && routeOf(navigator, route.routeName)?.navigator;
    if (!inner || !isNavigatorRecord(route)) return undefined;
    const moved = navigateIn(inner, route, target, nextVisit);
    return moved && bringForward(navigator, level, index, moved);
  };
  const here = () =>
    routeOf(navigator, target.routeName) ? navigateHere(navigator, level, target, nextVisit) : undefined;
  const covered = () =>
    level.routes.reduceRight<Level | undefined>((found, _, index) => found ?? goInside(index), undefined);
  return (target.isAboveHome ? undefined : goInside(level.index)) ?? here() ?? covered();
}

/** Navigates within this navigator: back to the same page if it is open, otherwise to a new one. */
export function navigateHere<Level extends RouteLevel>(
  navigator: RouterNavigator,
  level: Level,
  target: RouteTarget,
  nextVisit: NextVisit,
): Level {
  const index =
    navigator.kind === 'stack'
      ? indexOfPage(navigator, level.routes, target)
      : level.routes.findIndex(({ routeName }) => routeName === target.routeName);
  const route = level.routes[index];
  if (route) return bringForward(navigator, level, index, reuseRoute(navigator, route, target, nextVisit));
  const routes = [...level.routes.slice(0, level.index + 1), openRoute(navigator, target, nextVisit)];
  return { ...level, routes, index: routes.length - 1 };
}

/**
 * Activates `route` at `index`; a stack pops everything above it. Only a home that covered a busy screen then lies below,
 * for when the learner leaves that one.
 */
export function bringForward<Level extends RouteLevel>(
  { kind }: RouterNavigator,
  level: Level,
  index: number,
  route: RouteRecord,
): Level {
  if (index === level.index && route === level.routes[index]) return level;
  if (kind !== 'stack') return { ...level, routes: level.routes.with(index, route), index };
  const homes = route.isBusy ? level.routes.slice(index + 1).filter(isNavigatorRecord) : [];
  const routes = [...homes, ...level.routes.slice(0, index), route];
  return { ...level, routes, index: routes.length - 1 };
}

/** Reuses an open route, unless its parameters differ: then its screen remounts. A busy one stays as it is. */
function reuseRoute(
  navigator: RouterNavigator,
  route: RouteRecord,
  target: RouteTarget,
  nextVisit: NextVisit,
): RouteRecord {
  if (route.isBusy) return route;
  const given = Object.entries(target.params ?? {});
  if (!given.every(([name, value]) => sameValue(value, route.openedWith[name]))) {
    return openRoute(navigator, target, nextVisit);
  }
  const callbacks = Object.fromEntries(given.filter(([, value]) => typeof value === 'function'));
  const kept = withParams(route, callbacks);
  const inner = routeOf(navigator, route.routeName)?.navigator;
  if (!inner || !target.action || !isNavigatorRecord(kept)) return kept;
  return navigateIn(inner, kept, target.action, nextVisit) ?? kept;
}

/** Returns the same record if no value changes. */
export function withParams(route: RouteRecord, params: RouteParams): RouteRecord {
  const isNew = Object.entries(params).some(([name, value]) => !Object.is(value, route.params[name]));
  return isNew ? { ...route, params: { ...route.params, ...params } } : route;
}
