import { goalHomeFeedPath } from '@kovani/app/services/endpoints/zelra';
import { ZELRA_HOME_URL } from '@kovani/app/services/servers';
import type { PaginatorRootState } from '../../lists/paginatorState';
import type { Thunk } from '../../requestAction';
import { requestOf, successOf } from '../../sliceTools';
import { LOAD_GOAL_HOME_FEED_RESET, requests } from './actionTypes';
import { loadList } from './lists';
import type { ZelraRootState } from './state';

export const getZelraGoalHomeFeed = (
  goalUid: string,
  loadMore = false,
  reset = false,
  recommendations = false,
  batchLanguage = false,
  guidedFeature = false,
  educatorCardVariation = 'Control',
) => {
  const options = { recommendations, batchLanguage, guidedFeature, educatorCardVariation };
  return loadList('zelraGoalHomeFeed', goalUid, goalHomeFeedPath(goalUid, options), loadMore, reset);
};

/** The host app fetches the goal's home for the start; while its list shows as loading, nobody else asks. */
export const setIsBaseOpen = (goalUid: string) => ({
  type: requestOf(requests.LOAD_GOAL_HOME_FEED),
  key: goalUid,
  isFetchedByHost: true,
});

type LoadHome = Thunk<unknown, ZelraRootState & PaginatorRootState>;

/** The host app has no home to give: this layer asks for it. */
export const updateZelraHomeResponseAsError = (): LoadHome => (dispatch, getState) => {
  const { goalId, isOpen } = getState().zelra.baseOpen;
  if (!isOpen || !goalId) return null;
  dispatch({ type: LOAD_GOAL_HOME_FEED_RESET, key: goalId });
  return dispatch(getZelraGoalHomeFeed(goalId));
};

export const updateZelraHomeResponseFromNative =
  (goalUid: string, home: unknown): LoadHome =>
  (dispatch) => {
    dispatch({
      type: successOf(requests.LOAD_GOAL_HOME_FEED),
      key: goalUid,
      result: home,
      resetWithoutEmpty: true,
      // As if this layer had asked for it, so that analytics find its courses too.
      url: ZELRA_HOME_URL,
      method: 'get',
    });
    // The host may have fetched the home of another goal than the awaited one.
    return dispatch(updateZelraHomeResponseAsError());
  };

/** Asks for the goal's home at the start of the app, unless the host app does. */
export const sendGoalHomeFeedLoadAction = (goalUid: string) => getZelraGoalHomeFeed(goalUid);
