import type { RouteLevel, RouteRecord } from './types';

export function isNavigatorRecord(route: RouteRecord): route is RouteRecord & RouteLevel {
  return route.routes !== undefined && route.index !== undefined;
}

/** The name of the deepest active route; "NA" where no route is active. */
export function getActiveRouteName(level: RouteLevel | undefined): string | undefined {
  if (!level) return undefined;
  const route = level.routes[level.index];
  if (!route) return 'NA';
  return isNavigatorRecord(route) ? getActiveRouteName(route) : route.routeName;
}

export function findVisit(level: RouteLevel, visit: number): RouteRecord | undefined {
  for (const route of level.routes) {
    if (route.visit === visit) return route;
    const inner = isNavigatorRecord(route) ? findVisit(route, visit) : undefined;
    if (inner) return inner;
  }
  return undefined;
}

/** The index of the route that is or contains this visit; -1 once it has closed. */
export function indexOfVisit(level: RouteLevel, visit: number): number {
  return level.routes.findIndex(
    (route) => route.visit === visit || (isNavigatorRecord(route) && findVisit(route, visit) !== undefined),
  );
}

/** Whether the route of this visit is focused. */
export function isInFront(level: RouteLevel, visit: number): boolean {
  const route = level.routes[level.index];
  if (!route) return false;
  return route.visit === visit || (isNavigatorRecord(route) && isInFront(route, visit));
}
