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

/** The host app prefetches the goal's home feed. Marking the list as loading prevents a duplicate request. */
export const setIsBaseOpen = (goalUid: string) => ({
  type: requestOf(requests.LOAD_GOAL_HOME_FEED),
  key: goalUid,
  isFetchedByHost: true,
});

type LoadHome = Thunk<unknown, ZelraRootState & PaginatorRootState>;

/** The host app's prefetch failed, so request the home feed here. */
export const updateZelraHomeResponseAsError = (): LoadHome => (dispatch, getState) => {
  const { goalId, isOpen } = getState().zelra.baseOpen;
  if (!isOpen || !goalId) return null;
  dispatch({ type: LOAD_GOAL_HOME_FEED_RESET, key: goalId });
  return dispatch(sendGoalHomeFeedLoadAction(goalId));
};

export const updateZelraHomeResponseFromNative =
  (goalUid: string, home: unknown): LoadHome =>
  (dispatch) => {
    dispatch({
      type: successOf(requests.LOAD_GOAL_HOME_FEED),
      key: goalUid,
      result: home,
      resetWithoutEmpty: true,
      // Mimic our own request, so that analytics can find the feed's courses.
      url: ZELRA_HOME_URL,
      method: 'get',
    });
    // The host may have prefetched a different goal's home feed.
    return dispatch(updateZelraHomeResponseAsError());
  };

/** Prefetches the home feed at launch. Any screen may be open by then, so a failure shows no global error. */
export const sendGoalHomeFeedLoadAction = (goalUid: string) =>
  loadList(
    'zelraGoalHomeFeed',
    goalUid,
    goalHomeFeedPath(goalUid, { educatorCardVariation: 'Control' }),
    false,
    false,
    { hideGloabalErrorToast: true },
  );
