import TopologyNode from '@kovani/app/models/topology/TopologyNode';
import { followedGoalsPath, goalCategoriesPath } from '@kovani/app/services/endpoints/topology';
import type { ListFamilies } from '../lists/paginatorState';
import {
  failureOf,
  getRequest,
  listTypes,
  reducerOf,
  requestFamilies,
  requestFamily,
  requestOf,
  successOf,
} from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';

const requests = requestFamilies('pinned_goals', ['LOAD_PINNED_GOALS', 'LOAD_FOLLOWED_GOALS']);
const LOAD_TOPOLOGY_CATEGORIES = requestFamily('topology_categories/LOAD_TOPOLOGY_CATEGORIES');
const SET_FOLLOWED_OBJECTIVES = 'explore/SET_FOLLOWED_OBJECTIVES';

/** The host app usually sends them, so a failure stays quiet. */
export const getFollowedObjectives = () =>
  getRequest(requests.LOAD_PINNED_GOALS, followedGoalsPath(), { hideGloabalErrorToast: true });
/** Loads the followed goals, optionally including subscribed ones. */
export const getAllFollowedGoals = (withSubscribedGoals: boolean) =>
  getRequest(requests.LOAD_FOLLOWED_GOALS, followedGoalsPath(withSubscribedGoals));
/** The followed goals as the host app sends them. */
export const setFollowedObjectives = (goals: unknown) => ({ type: SET_FOLLOWED_OBJECTIVES, goals });

const key = 'topology_categories';

export const getTopologyCategories = getInfiniteListDispatchAction(
  goalCategoriesPath(),
  (address) => getRequest(LOAD_TOPOLOGY_CATEGORIES, address, { key }),
  'topologyCategories',
  key,
);

interface ExploreState {
  /** This and the following fields are null until loaded. */
  readonly followedObjectives: readonly TopologyNode[] | null;
  readonly allFollowedGoals: readonly TopologyNode[] | null;
  /** True until the first request settles. */
  readonly followedObjectivesloading: boolean;
  readonly getAllFollowedGoalsLoading: boolean;
}

export interface ExploreRootState {
  readonly explore: ExploreState;
}

export const exploreReducer = reducerOf<ExploreState>(
  {
    followedObjectives: null,
    allFollowedGoals: null,
    followedObjectivesloading: true,
    getAllFollowedGoalsLoading: true,
  },
  {
    [SET_FOLLOWED_OBJECTIVES]: (state, { goals }) => ({
      ...state,
      followedObjectives: TopologyNode.listFrom(goals),
    }),
    [requestOf(requests.LOAD_PINNED_GOALS)]: (state) => ({ ...state, followedObjectivesloading: true }),
    [successOf(requests.LOAD_PINNED_GOALS)]: (state, { result }) => ({
      ...state,
      followedObjectives: TopologyNode.listFrom(result),
      followedObjectivesloading: false,
    }),
    [failureOf(requests.LOAD_PINNED_GOALS)]: (state) => ({ ...state, followedObjectivesloading: false }),
    [requestOf(requests.LOAD_FOLLOWED_GOALS)]: (state) => ({ ...state, getAllFollowedGoalsLoading: true }),
    [successOf(requests.LOAD_FOLLOWED_GOALS)]: (state, { result }) => ({
      ...state,
      allFollowedGoals: TopologyNode.listFrom(result),
      getAllFollowedGoalsLoading: false,
    }),
    [failureOf(requests.LOAD_FOLLOWED_GOALS)]: (state) => ({ ...state, getAllFollowedGoalsLoading: false }),
  },
);

export const exploreLists: ListFamilies = {
  topologyCategories: { types: listTypes(LOAD_TOPOLOGY_CATEGORIES), mapActionToKey: (action) => action.key },
};
