/*
 * Gives one open screen its navigation object, a layer over the store. The `visit` of the route
 * record identifies the screen: lookups find its current record or position by it, and actions
 * about the screen itself carry it, so they still mean this screen when another is in front.
 * Methods that open a route first ask the app router whether it can be opened, while `move`
 * compares the state before and after an action.
 */
import {
  back,
  type NavAction,
  navigate,
  OPEN_DRAWER,
  REPLACE_CURRENT_SCREEN,
  RESET,
  SET_BUSY,
  SET_PARAMS,
  show,
} from '@kovani/app/router/actions';
import { findVisit, indexOfVisit, isInFront } from '@kovani/app/router/levels';
import { isOpenedWith } from '@kovani/app/router/open';
import type { RouteRecord } from '@kovani/app/router/types';
import {
  getAppRouter,
  type NavRootState,
  onNavChange,
  selectPreviousRoute,
} from '@kovani/app/store/slices/nav';
import { selectCurrentGoal, type UserRootState } from '@kovani/app/store/slices/user';
import { focusEvents } from './focusEvents';
import type { Navigation } from './types';

export interface NavigationStore {
  dispatch(action: NavAction): unknown;
  getState(): NavRootState & UserRootState;
}

/** Dispatches a navigation action and returns whether the state changed. */
export function move({ dispatch, getState }: NavigationStore, action: NavAction): boolean {
  // The comparison is by identity, so it needs a dispatch that updates the store synchronously and
  // an action without effect to leave the same `nav` object.
  const { nav } = getState();
  dispatch(action);
  return getState().nav !== nav;
}

/** Creates the navigation object for the screen of this route record. */
export function createNavigation(store: NavigationStore, route: RouteRecord): Navigation {
  const { visit } = route;
  // The last record seen, so that `state` still has an answer once the screen has left the store.
  let latest = route;

  const record = () => findVisit(store.getState().nav, visit);
  const state = () => {
    latest = record() ?? latest;
    return latest;
  };
  const isFocused = () => isInFront(store.getState().nav, visit);
  const canOpen = (routeName: string) => getAppRouter().canOpen(store.getState().nav, routeName);
  let { goalUid } = route;
  // The first goal found is kept, so a later change of the current goal doesn't affect this
  // screen.
  const getGoalUid = () => {
    goalUid ??= selectCurrentGoal(store.getState())?.uid;
    return goalUid;
  };
  // Now, unless the app has only started and no goal is known yet.
  getGoalUid();
  // The first route sets the current goal itself, and what it opens starts with that.
  const goalToPassOn = () => (route.routeName === 'Main' ? undefined : getGoalUid());
  // Going back from a screen that has already closed is a no-op that counts as success.
  const leave = (count?: number) => !record() || move(store, back({ visit, count }));

  return {
    get state() {
      return state();
    },
    get goalUid() {
      return getGoalUid();
    },
    previousRoute: selectPreviousRoute(store.getState()),
    closeAbove() {
      const { routes } = store.getState().nav;
      const above = routes.slice(indexOfVisit(store.getState().nav, visit) + 1);
      // One busy screen above is enough to leave the stack as it is.
      if (!isFocused() && !above.some(({ isBusy }) => isBusy)) store.dispatch(show(visit));
    },
    show: () => void store.dispatch(show(visit)),
    isAppBusy: () => store.getState().nav.routes.some(({ isBusy }) => isBusy),
    // Searches from the end, so the last matching record wins; without `routeName`, a route of any
    // name can match. Inside the callback, `route` is the candidate and not this screen's own
    // record.
    returnToBusy(params, routeName) {
      const screen = store
        .getState()
        .nav.routes.findLast(
          (route) =>
            route.isBusy &&
            (routeName === undefined || routeName === route.routeName) &&
            isOpenedWith(route, params),
        );
      if (screen) store.dispatch(show(screen.visit));
      return screen !== undefined;
    },
    setBusy: (isBusy) => void store.dispatch({ type: SET_BUSY, visit, isBusy }),
    setParams: (params) => void store.dispatch({ type: SET_PARAMS, visit, params }),
    canOpen,
    // The result tells whether the route can be opened; unlike `reset`, it doesn't tell whether
    // the state changed.
    navigate(routeName, ...[params, key]) {
      const isKnown = canOpen(routeName);
      if (isKnown) store.dispatch(navigate({ routeName, params, key, goalUid: goalToPassOn() }));
      return isKnown;
    },
    replace(routeName, ...[params, key]) {
      const isKnown = canOpen(routeName);
      const page = { routeName, params, key, goalUid: goalToPassOn() };
      if (isKnown) store.dispatch({ type: REPLACE_CURRENT_SCREEN, ...page, visit });
      return isKnown;
    },
    // The wrapper drops arguments, so a press event handed to `goBack` isn't taken for a count;
    // `pop` does accept one.
    goBack: () => leave(),
    canGoBack() {
      const { nav } = store.getState();
      // Works out the state after going back without dispatching anything. Getting the same object
      // means that there is nowhere to go.
      return getAppRouter().getStateForAction(back({ visit }), nav) !== nav;
    },
    pop: leave,
    reset: (routes) => move(store, { type: RESET, routes }),
    dispatch: (action) => move(store, action),
    openDrawer: () => void store.dispatch({ type: OPEN_DRAWER }),
    isFocused,
    addListener: focusEvents(isFocused, onNavChange),
  };
}
