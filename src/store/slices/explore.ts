import TopologyNode from '@kovani/app/models/topology/TopologyNode';
import { followedGoalsPath, goalCategoriesPath } from '@kovani/app/services/endpoints/topology';
import { defineAction, defineRequest } from '../defineRequest';
import { type ListFlags, pagedList } from '../lists/pagedList';
import { reducerOf } from '../sliceTools';

/** The host app usually sends them, so a failure stays quiet. */
export const getFollowedObjectives = defineRequest('pinned_goals/LOAD_PINNED_GOALS', {
  url: () => followedGoalsPath(),
  read: TopologyNode.listFrom,
  quiet: true,
});
/** Loads the followed goals, optionally including subscribed ones. */
export const getAllFollowedGoals = defineRequest('pinned_goals/LOAD_FOLLOWED_GOALS', {
  url: (withSubscribedGoals: boolean) => followedGoalsPath(withSubscribedGoals),
  read: TopologyNode.listFrom,
});
/** The followed goals as the host app sends them. */
export const setFollowedObjectives = defineAction<unknown>('explore/SET_FOLLOWED_OBJECTIVES');

const goalCategories = pagedList({
  name: 'topologyCategories',
  request: 'topology_categories/LOAD_TOPOLOGY_CATEGORIES',
  url: () => goalCategoriesPath(),
  key: () => 'topology_categories',
  readRow: (row) => new TopologyNode(row),
});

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
    ...setFollowedObjectives.on((state, goals) => ({
      ...state,
      followedObjectives: TopologyNode.listFrom(goals),
    })),
    ...getFollowedObjectives.on({
      request: (state) => ({ ...state, followedObjectivesloading: true }),
      success: (state, _params, followedObjectives) => ({
        ...state,
        followedObjectives,
        followedObjectivesloading: false,
      }),
      failure: (state) => ({ ...state, followedObjectivesloading: false }),
    }),
    ...getAllFollowedGoals.on({
      request: (state) => ({ ...state, getAllFollowedGoalsLoading: true }),
      success: (state, _params, allFollowedGoals) => ({
        ...state,
        allFollowedGoals,
        getAllFollowedGoalsLoading: false,
      }),
      failure: (state) => ({ ...state, getAllFollowedGoalsLoading: false }),
    }),
  },
);

// Agreed names (see `ListFlags`)
export const getTopologyCategories = (...flags: ListFlags) => goalCategories.get(flags);
