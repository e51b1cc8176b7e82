import { createRouter, type Router } from '@kovani/app/router/createRouter';
import { getActiveRouteName, indexOfVisit } from '@kovani/app/router/levels';
import type { NavState, RouterNavigator } from '@kovani/app/router/types';
import type { Middleware } from 'redux';
import type { PlainAction } from '../requestAction';

let appRouter: Router = createRouter({ kind: 'stack', routes: { Main: {} } });

/** Registers the root navigator; until then the store has only the initial route. */
export function setAppRouter(navigator: RouterNavigator): void {
  appRouter = createRouter(navigator);
}

export const getAppRouter = () => appRouter;

export function navReducer(state: NavState | undefined, action: PlainAction): NavState {
  const next = appRouter.getStateForAction(action, state);
  if (next === state) return next;
  const before = getActiveRouteName(state);
  const currentRoute = getActiveRouteName(next);
  if (currentRoute === before) return next;
  return { ...next, currentRoute, previousRoute: before || next.previousRoute };
}

export interface NavRootState {
  readonly nav: NavState;
}

type NavListener = () => void;

const listeners = new Set<NavListener>();

/** Notifies each open screen's navigation object of route changes. */
export const navigationMiddleware: Middleware<object, NavRootState> =
  ({ getState }) =>
  (next) =>
  (action) => {
    const before = getState().nav;
    const result = next(action);
    if (getState().nav !== before) for (const listener of listeners) listener();
    return result;
  };

export function onNavChange(listener: NavListener): { remove(): void } {
  listeners.add(listener);
  return { remove: () => listeners.delete(listener) };
}

export const selectNav = ({ nav }: NavRootState) => nav;

export const selectCurrentRoute = ({ nav }: NavRootState) => nav.currentRoute;

export const selectPreviousRoute = ({ nav }: NavRootState) => nav.previousRoute;

/** The name of the route below this screen's. */
export const selectRouteBelow = ({ nav }: NavRootState, visit: number) =>
  nav.routes[indexOfVisit(nav, visit) - 1]?.routeName;
