/*
 * Finds the topmost unbroken run of the given routes in the navigation state and leaves it in one
 * step.
 */
import type { RouteName } from '@kovani/app/navigation/routeNames';
import type { Navigation } from '@kovani/app/navigation/types';
import { SET_BUSY } from '@kovani/app/router/actions';
import type { Thunk } from '@kovani/app/store/requestAction';
import type { NavRootState } from '@kovani/app/store/slices/nav';
import { leaveApp } from '@kovani/platform/device/backKey';

/** Closes a flow's screens, or the whole layer if nothing lies below them. */
export const leaveFlow =
  (navigation: Navigation, routes: readonly RouteName[]): Thunk<void, NavRootState> =>
  (dispatch, getState) => {
    const { routes: open } = getState().nav;
    const isInFlow = open.map(({ routeName }) => routes.some((name) => name === routeName));
    const last = isInFlow.lastIndexOf(true);
    // Searches downwards from the run's top. For Home, A, B with the flow A and B, `last` is 2 and
    // `below` is 0, so 2 screens are popped.
    const below = isInFlow.lastIndexOf(false, last);
    for (const { visit } of open.slice(below + 1, last + 1)) {
      dispatch({ type: SET_BUSY, visit, isBusy: false });
    }
    if (below < 0) leaveApp();
    else navigation.pop(last - below);
  };
