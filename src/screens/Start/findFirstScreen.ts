import type User from '@kovani/app/models/User';
import { findAddressedHome, goalHomeParams } from '@kovani/app/navigation/addressedHomes';
import { getPath } from '@kovani/app/navigation/operations/addresses';
import { isRouteName, type RouteName } from '@kovani/app/navigation/routeNames';
import type { RouteTarget } from '@kovani/app/router/types';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { Utils } from '@kovani/app/store/utils';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';

/**
 * The first screen for a launch URL. Unknown URLs open the goal's home; otherwise the learner would be stuck
 * on the blank splash route.
 */
export function findFirstScreen(url: string, user: User | null, goalUid: string): RouteTarget<RouteName> {
  const home = findAddressedHome(url);
  if (home) return { routeName: 'GoalHome', params: goalHomeParams(home, user, goalUid) };
  const router = getAppRouter();
  const path = Utils.urlTransformationHelper(getPath(url) ?? '');
  const action = router.getActionForPathAndParams(path.split('?')[0] ?? '');
  if (!action || !isRouteName(action.routeName))
    return { routeName: 'GoalHome', params: { goalId: goalUid } };
  const { routeName, params } = action;
  return { routeName, params: { ...params, ...router.pickLinkParams(routeName, getUrlParams(path)) } };
}
