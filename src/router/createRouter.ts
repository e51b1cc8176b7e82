/*
 * Turns a tree of navigators into a router that computes each new state from the old one and an
 * action. A navigation action takes two passes: `move` makes the change, then `keepBusyRoutes`
 * compares the result with the old state and puts back busy routes that were dropped on the way.
 * The visit counter travels in the state, so the router itself remembers no navigation between
 * calls.
 */
import {
  BACK,
  CLOSE_DRAWER,
  isNavAction,
  NAVIGATE,
  type NavAction,
  type NavigateAction,
  OPEN_DRAWER,
  POP_TO_SCREEN,
  REPLACE_CURRENT_SCREEN,
  RESET,
  SET_BUSY,
  SET_PARAMS,
  SHOW,
} from './actions';
import { isNavigatorRecord } from './levels';
import { changeRoute, dropFrom, goBack, keepBusy, replace, setDrawer, show } from './moves';
import { indexOfPage, type NextVisit, navigateIn, openLevel, openRoute, routeOf, withParams } from './open';
import { compilePaths, pathParamsOf } from './paths';
import type { NavState, RouteLevel, RouteParams, RouterNavigator } from './types';

export interface Router {
  /** Returns the same state object if the action changes nothing. */
  getStateForAction(action: { readonly type: string }, state?: NavState): NavState;
  /** Resolves a path (without origin and query) to a navigate action. */
  getActionForPathAndParams(path: string): NavigateAction | undefined;
  /** Keeps only the query parameters that the route accepts from links. */
  pickLinkParams(routeName: string, query: RouteParams): RouteParams;
  /** Whether the route is reachable from this state. */
  canOpen(state: RouteLevel, routeName: string): boolean;
}

/** Creates the router for a root navigator. */
export function createRouter(navigator: RouterNavigator): Router {
  return {
    getStateForAction(action, state) {
      // Without a state, even an unrelated action goes on to open the initial routes.
      if (state && !isNavAction(action)) return state;
      // Counting goes on from the number saved in the state, so a closed screen's number isn't
      // given out again. The first route gets 1.
      let visits = state?.visits ?? 0;
      const nextVisit = () => ++visits;
      const next =
        state && isNavAction(action)
          ? keepBusyRoutes(state, move(navigator, state, action, nextVisit), action)
          : openLevel(navigator, nextVisit);
      return next === state ? state : { ...next, visits };
    },
    getActionForPathAndParams: compilePaths(navigator),
    pickLinkParams(routeName, query) {
      const route = routeOf(navigator, routeName) ?? {};
      const names = [...pathParamsOf(route), ...(route.linkParams ?? [])];
      const given = names.filter((name) => Object.hasOwn(query, name));
      return Object.fromEntries(given.map((name) => [name, query[name]]));
    },
    canOpen: (state, routeName) => hasRoute(navigator, state, routeName),
  };
}

function move(
  navigator: RouterNavigator,
  state: NavState,
  action: NavAction,
  nextVisit: NextVisit,
): NavState {
  switch (action.type) {
    case NAVIGATE:
      // The drawer closes first, in a copy. If no navigator has the route, the original state
      // comes back, with its drawer still open.
      return navigateIn(navigator, setDrawer(navigator, state, false), action, nextVisit) ?? state;
    case SHOW:
      return show(navigator, setDrawer(navigator, state, false), action.visit);
    case BACK:
      return goBack(navigator, state, action);
    case REPLACE_CURRENT_SCREEN:
      return replace(navigator, state, action, nextVisit);
    case POP_TO_SCREEN: {
      const numberOfPops = action.params?.numberOfPops ?? 0;
      // With 3 routes and 2 pops, 3 - 2 = 1 route stays. Larger numbers leave the first route too.
      return numberOfPops > 0 ? dropFrom(state, state.routes.length - numberOfPops) : state;
    }
    case RESET: {
      const known = action.routes.filter(({ routeName }) => routeOf(navigator, routeName));
      // A busy route is reused for a target that asks for its page, so its visit number survives.
      // Other targets get new routes, and the last one is focused.
      const busy = action.closesBusy ? [] : state.routes.filter(({ isBusy }) => isBusy);
      const routes = known.map(
        (target) => busy[indexOfPage(navigator, busy, target)] ?? openRoute(navigator, target, nextVisit),
      );
      return routes.length > 0 ? { ...state, routes, index: routes.length - 1 } : state;
    }
    case SET_PARAMS:
      return changeRoute(state, action.visit, (route) => withParams(route, action.params));
    case SET_BUSY:
      return changeRoute(state, action.visit, (route) =>
        (route.isBusy ?? false) === action.isBusy ? route : { ...route, isBusy: action.isBusy },
      );
    case OPEN_DRAWER:
    case CLOSE_DRAWER:
      return setDrawer(navigator, state, action.type === OPEN_DRAWER);
  }
}

/**
 * Compares the root level only. With Main, a busy Test and Course on top, popping two leaves Main,
 * and Test is then put back on it. The route that the action was meant to close is exempt;
 * otherwise going back couldn't close a busy screen.
 */
function keepBusyRoutes(before: NavState, after: NavState, action: NavAction): NavState {
  if (after === before) return after;
  const front = before.routes[before.index]?.visit;
  switch (action.type) {
    case NAVIGATE:
    case SHOW:
      return keepBusy(before, after, undefined, true);
    case RESET:
      return action.closesBusy ? after : keepBusy(before, after, undefined, true);
    case REPLACE_CURRENT_SCREEN:
      return keepBusy(before, after, action.visit ?? front, true);
    case BACK:
      return keepBusy(before, after, action.visit ?? front, false);
    case POP_TO_SCREEN:
      return keepBusy(before, after, front, false);
    default:
      return after;
  }
}

/**
 * Descends only into open routes, as `navigateIn` does, so a route inside a navigator that isn't
 * open yet counts as out of reach.
 */
function hasRoute(navigator: RouterNavigator, level: RouteLevel, routeName: string): boolean {
  if (routeOf(navigator, routeName)) return true;
  return level.routes.some((route) => {
    const inner = routeOf(navigator, route.routeName)?.navigator;
    return inner !== undefined && isNavigatorRecord(route) && hasRoute(inner, route, routeName);
  });
}
