import { readHomeBlock } from '@kovani/app/models/feed/homeBlocks';
import { goalHomeFeedPath } from '@kovani/app/services/endpoints/zelra';
import { ZELRA_HOME_URL } from '@kovani/app/services/servers';
import { defineAction } from '../../defineRequest';
import { type PagedListsRootState, pagedList } from '../../lists/pagedList';
import type { Thunk } from '../../requestAction';
import { reducerOf } from '../../sliceTools';
import { quietly } from '../../storeHelpers';

export const zelraGoalHomeFeed = pagedList({
  name: 'zelraGoalHomeFeed',
  request: 'zelra/LOAD_GOAL_HOME_FEED',
  url: goalHomeFeedPath,
  key: (goalUid) => goalUid,
  readRow: readHomeBlock,
});

/** Prefetches the home feed at launch. Any screen may be open by then, so a failure shows no global error. */
export const sendGoalHomeFeedLoadAction = (goalUid: string) => quietly(zelraGoalHomeFeed.load(goalUid));

// The host app may prefetch the home feed of one goal

interface HomeFeedState {
  /** The goal whose home feed was expected from the host. */
  readonly baseOpen: { readonly goalId: string | null; readonly isOpen: boolean };
}

const openBase = defineAction<string>('zelra/OPEN_BASE');

export const homeFeedReducer = reducerOf<HomeFeedState>(
  { baseOpen: { goalId: null, isOpen: false } },
  openBase.on((state, goalId) => ({ ...state, baseOpen: { goalId, isOpen: true } })),
);

/** Marks the goal's feed as loading, so that no screen requests it again. */
export const setIsBaseOpen =
  (goalUid: string): Thunk =>
  (dispatch) => {
    dispatch(openBase(goalUid));
    dispatch(zelraGoalHomeFeed.expect(goalUid));
  };

type LoadHome = Thunk<unknown, PagedListsRootState & { readonly zelra: HomeFeedState }>;

/** The host's prefetch failed, so request the home feed here, unless a screen has reloaded it meanwhile. */
export const updateZelraHomeResponseAsError = (): LoadHome => (dispatch, getState) => {
  const { goalId } = getState().zelra.baseOpen;
  if (!goalId || !zelraGoalHomeFeed.select(getState(), goalId).isFetching) return null;
  dispatch(zelraGoalHomeFeed.reset(goalId));
  return dispatch(sendGoalHomeFeedLoadAction(goalId));
};

export const updateZelraHomeResponseFromNative =
  (goalUid: string, home: unknown): LoadHome =>
  (dispatch) => {
    dispatch(zelraGoalHomeFeed.expect(goalUid));
    // With a URL, analytics can find the feed's courses, as after a request of our own.
    dispatch({ ...zelraGoalHomeFeed.receive(home, goalUid), url: ZELRA_HOME_URL, method: 'get' });
    // The host may have prefetched a different goal's home feed.
    return dispatch(updateZelraHomeResponseAsError());
  };

// Agreed names (see `ListFlags`)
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
  return zelraGoalHomeFeed.get([loadMore, reset], goalUid, options);
};
