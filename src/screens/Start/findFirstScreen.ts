import type User from '@kovani/app/models/User';
import { findAddressedHome, goalHomeParams } from '@kovani/app/navigation/addressedHomes';
import { getPath } from '@kovani/app/navigation/operations/addresses';
import type { RouteTarget } from '@kovani/app/router/types';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { Utils } from '@kovani/app/store/utils';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';

/**
 * The screen that an address opens at the start. One that the app doesn't know opens the goal's home, since
 * the learner would look at the empty first page for good.
 */
export function findFirstScreen(url: string, user: User | null, goalUid: string): RouteTarget {
  const home = findAddressedHome(url);
  if (home) return { routeName: 'GoalHome', params: goalHomeParams(home, user, goalUid) };
  const router = getAppRouter();
  const path = Utils.urlTransformationHelper(getPath(url) ?? '');
  const action = router.getActionForPathAndParams(path.split('?')[0] ?? '');
  if (!action) return { routeName: 'GoalHome', params: { goalId: goalUid } };
  const { routeName, params } = action;
  return { routeName, params: { ...params, ...router.pickLinkParams(routeName, getUrlParams(path)) } };
}
