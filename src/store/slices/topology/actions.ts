import * as at from '@kovani/app/services/endpoints/topology';
import type { UnknownRecord } from '@kovani/platform/read';
import type { Thunk } from '../../requestAction';
import { type ByKey, getRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction, quietly } from '../../storeHelpers';
import * as types from './actionTypes';
import { selectTopologyNode, type TopologyRootState } from './reducer';

export { SORT_LATEST, SORT_POPULAR } from '@kovani/app/services/endpoints/topology';

const { requests } = types;

// One syllabus node

/** Loads a goal, topic or concept; the success action has its whole record as `result`. */
export const getTopologyNodeSelf = (uid: string) =>
  getRequest(requests.LOAD_NODE, at.topologyNodePath(uid), { uid });

/** Returns the cached node or fetches it quietly; undefined if it can't be found. */
export const findTopologyNode =
  (uid: string): Thunk<Promise<ReturnType<typeof selectTopologyNode>>, TopologyRootState> =>
  async (dispatch, getState) => {
    const held = selectTopologyNode(getState(), uid);
    if (held) return held;
    await dispatch(quietly(getTopologyNodeSelf(uid)));
    return selectTopologyNode(getState(), uid);
  };

export const setShowLanguageNotice = (isShown: boolean) => ({ type: types.SHOW_LANGUAGE_NOTICE, isShown });

// A node's lists, keyed by its uid. `downloads` maps course uids to local download counters, which the server
// doesn't have.

/** The key of the list `topologyNodeCourses`. */
export const nodeCoursesKey = (uid: string, sort = at.SORT_POPULAR) => `${uid}_${sort}`;

export const getTopologyNodeCourses = (
  uid: string,
  loadMore = false,
  useVersion3 = true,
  sort = at.SORT_POPULAR,
  filters: readonly string[] = [],
  resetWithoutEmpty = false,
  downloads: ByKey<UnknownRecord> = {},
  limit = 10,
) => {
  const key = nodeCoursesKey(uid, sort);
  return getInfiniteListDispatchAction(
    at.nodeCoursesPath(uid, sort, useVersion3 ? 3 : 2, limit, filters),
    (address) => getRequest(requests.LOAD_NODE_COURSES, address, { key, resetWithoutEmpty, downloads }),
    'topologyNodeCourses',
    key,
    resetWithoutEmpty,
  )(loadMore);
};

export const getTopologyNodeLists = (uid: string, loadMore = false, resetWithoutEmpty = false, limit = 7) =>
  getInfiniteListDispatchAction(
    at.nodeListsPath(uid, limit),
    (address) => getRequest(requests.LOAD_NODE_LISTS, address, { key: uid, resetWithoutEmpty }),
    'topologyNodeLists',
    uid,
    resetWithoutEmpty,
  )(loadMore);

export const getTopologyNodeChildren = (uid: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.nodeChildrenPath(uid),
    (address) => getRequest(requests.LOAD_NODE_CHILDREN, address, { key: uid, hideGloabalErrorToast: true }),
    'topologyNodeChildren',
    uid,
  )(loadMore);

export const getTopologyNodeChildrenCourses = (
  uid: string,
  loadMore = false,
  resetWithoutEmpty = false,
  downloads: ByKey<UnknownRecord> = {},
) =>
  getInfiniteListDispatchAction(
    at.nodeChildrenCoursesPath(uid),
    (address) =>
      getRequest(requests.LOAD_NODE_CHILDREN_COURSES, address, { key: uid, resetWithoutEmpty, downloads }),
    'topologyNodeChildrenCourses',
    uid,
    resetWithoutEmpty,
  )(loadMore);

export const getGoalwiseEducatorLeaderboard = (
  goalUid: string,
  loadMore = false,
  resetWithoutEmpty = false,
  limit = 25,
  topicGroupUid = '',
) =>
  getInfiniteListDispatchAction(
    at.educatorLeaderboardPath(goalUid, limit, topicGroupUid),
    (address) =>
      getRequest(requests.LOAD_EDUCATOR_LEADERBOARD, address, {
        key: educatorLeaderboardKey(goalUid, topicGroupUid),
        resetWithoutEmpty,
      }),
    'educatorLeaderboard',
    educatorLeaderboardKey(goalUid, topicGroupUid),
    resetWithoutEmpty,
  )(loadMore);

/** Each subject has a list of its own, so a late page never lands in another's. */
export const educatorLeaderboardKey = (goalUid: string, topicGroupUid = '') =>
  topicGroupUid ? `${goalUid}_${topicGroupUid}` : goalUid;

export const resetTopologyNodeCoursesData = (listKey: string) => ({
  type: types.RESET_NODE_COURSES,
  key: listKey,
});
export const resetTopologyNodeChildrenCoursesData = (uid: string) => ({
  type: types.RESET_NODE_CHILDREN_COURSES,
  key: uid,
});
export const resetTopologyNodeLists = (uid: string) => ({ type: types.RESET_NODE_LISTS, key: uid });
export const resetGoalwiseEducatorLeaderboard = (goalUid: string) => ({
  type: types.RESET_EDUCATOR_LEADERBOARD,
  key: goalUid,
});
