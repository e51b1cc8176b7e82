import type { BackAction, ReplaceAction } from './actions';
import { indexOfVisit, isNavigatorRecord } from './levels';
import {
  bringForward,
  indexOfPage,
  initialIndex,
  type NextVisit,
  navigateHere,
  openRoute,
  routeOf,
} from './open';
import type { NavState, RouteLevel, RouteRecord, RouterNavigator } from './types';

type Change = <Level extends RouteLevel>(navigator: RouterNavigator, level: Level) => Level;

/** Applies a change to the nested navigator at `index`. */
function changeInside<Level extends RouteLevel>(
  navigator: RouterNavigator,
  level: Level,
  index: number,
  change: Change,
): Level {
  const route = level.routes[index];
  const inner = route && routeOf(navigator, route.routeName)?.navigator;
  if (!inner || !isNavigatorRecord(route)) return level;
  return withRoute(level, index, change(inner, route));
}

function withRoute<Level extends RouteLevel>(level: Level, index: number, route: RouteRecord): Level {
  return route === level.routes[index] ? level : { ...level, routes: level.routes.with(index, route) };
}

/** Pops the route at `index` and all above it, but never the first route. */
export function dropFrom<Level extends RouteLevel>(level: Level, index: number): Level {
  const routes = level.routes.slice(0, Math.max(Math.ceil(index), 1));
  return routes.length < level.routes.length ? { ...level, routes, index: routes.length - 1 } : level;
}

/**
 * Goes back in the deepest navigator that can: a drawer closes, a stack pops, tabs return to the first.
 * Returns the same level if none can.
 */
export function goBack<Level extends RouteLevel>(
  navigator: RouterNavigator,
  level: Level,
  action: Omit<BackAction, 'type'>,
): Level {
  const { visit, count = 1 } = action;
  if (level.isDrawerOpen && visit === undefined) return { ...level, isDrawerOpen: false };
  const index = visit === undefined ? level.index : indexOfVisit(level, visit);
  if (index < 0) return level;
  const inside = changeInside(navigator, level, index, (inner, route) => goBack(inner, route, action));
  if (inside !== level) return inside;
  if (navigator.kind === 'stack') {
    if (index < level.index && count === 1 && level.routes[index]?.visit === visit) {
      // A covered screen closes alone, such as a form whose request has ended.
      return { ...level, routes: level.routes.filter((_, place) => place !== index), index: level.index - 1 };
    }
    if (index === 0) return level;
    const [below, closing] = level.routes.slice(index - 1);
    if (below?.isBusy && closing && isNavigatorRecord(closing))
      return bringForward(navigator, level, index - 1, below);
    return dropFrom(level, index + 1 - count);
  }
  const first = initialIndex(navigator);
  return index === level.index && index !== first ? { ...level, index: first } : level;
}

/**
 * Replaces the top screen, or the one named by `visit`, in the stack that has the route. If the new page is already
 * open elsewhere, the screen closes instead, and one on top goes back to that page. What replaces a busy screen stays
 * busy until it has mounted.
 */
export function replace<Level extends RouteLevel>(
  navigator: RouterNavigator,
  level: Level,
  action: ReplaceAction,
  nextVisit: NextVisit,
): Level {
  const { type, visit, routeName, params, key, goalUid } = action;
  const index = visit === undefined ? level.index : indexOfVisit(level, visit);
  const replaced = level.routes[index];
  if (!replaced) return level;
  const inside = changeInside(navigator, level, index, (inner, route) =>
    replace(inner, route, action, nextVisit),
  );
  if (inside !== level || navigator.kind !== 'stack' || !routeOf(navigator, routeName)) return inside;
  const others = level.routes.filter((route) => route !== replaced);
  if (indexOfPage(navigator, others, action) >= 0) {
    const rest = { ...level, routes: others, index: level.index - 1 };
    return index === level.index ? navigateHere(navigator, rest, action, nextVisit) : rest;
  }
  const opened = openRoute(navigator, { routeName, key, params, goalUid }, nextVisit);
  return withRoute(level, index, { type, ...opened, isBusy: replaced.isBusy });
}

/** Brings an open screen to the front. */
export function show<Level extends RouteLevel>(
  navigator: RouterNavigator,
  level: Level,
  visit: number,
): Level {
  const index = indexOfVisit(level, visit);
  const shown = changeInside(navigator, level, index, (inner, route) => show(inner, route, visit));
  const route = shown.routes[index];
  return route ? bringForward(navigator, level, index, route) : level;
}

export function changeRoute<Level extends RouteLevel>(
  level: Level,
  visit: number,
  change: (route: RouteRecord) => RouteRecord,
): Level {
  const index = indexOfVisit(level, visit);
  const route = level.routes[index];
  if (!route) return level;
  if (route.visit === visit) return withRoute(level, index, change(route));
  return isNavigatorRecord(route) ? withRoute(level, index, changeRoute(route, visit, change)) : level;
}

/**
 * Puts the busy routes that an action has dropped back on the stack: under the page that it opened, or on top if it
 * opened none. `closing` is the visit that the action was meant to close.
 */
export function keepBusy(
  before: RouteLevel,
  after: NavState,
  closing: number | undefined,
  opens: boolean,
): NavState {
  const isOpen = (visit: number) => after.routes.some((route) => route.visit === visit);
  const busy = before.routes.filter(({ visit, isBusy }) => isBusy && visit !== closing && !isOpen(visit));
  if (busy.length === 0) return after;
  const under = after.routes.length - (opens ? 1 : 0);
  const routes = [...after.routes.slice(0, under), ...busy, ...after.routes.slice(under)];
  return { ...after, routes, index: routes.length - 1 };
}

/** Opens or closes the drawer around the active route. */
export function setDrawer<Level extends RouteLevel>(
  navigator: RouterNavigator,
  level: Level,
  isDrawerOpen: boolean,
): Level {
  if (navigator.kind === 'drawer') {
    return (level.isDrawerOpen ?? false) === isDrawerOpen ? level : { ...level, isDrawerOpen };
  }
  return changeInside(navigator, level, level.index, (inner, route) => setDrawer(inner, route, isDrawerOpen));
}
