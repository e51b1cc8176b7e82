import {
  back,
  CLOSE_DRAWER,
  type NavAction,
  navigate,
  OPEN_DRAWER,
  REPLACE_CURRENT_SCREEN,
  RESET,
  SET_PARAMS,
} from '../router/actions';
import { findVisit, isInFront } from '../router/levels';
import type { RouteRecord } from '../router/types';
import { getAppRouter, type NavRootState, onNavChange } from '../store/slices/nav';
import type { Navigation } from './types';

export interface NavigationStore {
  dispatch(action: NavAction): unknown;
  getState(): NavRootState;
}

/** The navigation object of the screen that this route record has opened. */
export function createNavigation({ dispatch, getState }: NavigationStore, route: RouteRecord): Navigation {
  const { visit } = route;
  let latest = route;

  const moves = (action: NavAction) => {
    const { nav } = getState();
    dispatch(action);
    return getState().nav !== nav;
  };
  const canOpen = (routeName: string) => getAppRouter().canOpen(getState().nav, routeName);
  const isFocused = () => isInFront(getState().nav, visit);

  return {
    get state() {
      latest = findVisit(getState().nav, visit) ?? latest;
      return latest;
    },
    navigate(routeName, params, key) {
      const isKnown = canOpen(routeName);
      if (isKnown) dispatch(navigate({ routeName, params, key }));
      return isKnown;
    },
    replace(routeName, params) {
      const isKnown = canOpen(routeName);
      if (isKnown) dispatch({ type: REPLACE_CURRENT_SCREEN, routeName, params, visit });
      return isKnown;
    },
    goBack: () => moves(back({ visit })),
    pop: (count) => moves(back({ visit, count })),
    reset: (routes) => void dispatch({ type: RESET, routes }),
    setParams: (params) => void dispatch({ type: SET_PARAMS, visit, params }),
    getParam(name) {
      return this.state.params?.[name];
    },
    dispatch: (action) => void dispatch(action),
    openDrawer: () => void dispatch({ type: OPEN_DRAWER }),
    closeDrawer: () => void dispatch({ type: CLOSE_DRAWER }),
    isFocused,
    addListener(event, listener) {
      let wasFocused = event === 'blur';
      const tell = () => {
        const isNow = isFocused();
        if (isNow !== wasFocused && isNow === (event === 'focus')) listener();
        wasFocused = isNow;
      };
      tell();
      return onNavChange(tell);
    },
  };
}
