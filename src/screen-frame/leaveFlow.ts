import type { RouteName } from '@kovani/app/navigation/routeNames';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import type { NavRootState } from '@kovani/app/store/slices/nav';
import { leaveApp } from '@kovani/platform/device/backKey';

/** Closes a flow's screens, or the whole layer if nothing lies below them. */
export const leaveFlow =
  (navigation: Navigation, routes: readonly RouteName[]): Thunk<void, NavRootState> =>
  (_dispatch, getState) => {
    const isInFlow = getState().nav.routes.map(({ routeName }) => routes.some((name) => name === routeName));
    const below = isInFlow.lastIndexOf(false, isInFlow.lastIndexOf(true));
    if (below < 0) leaveApp();
    else navigation.pop(isInFlow.lastIndexOf(true) - below);
  };
