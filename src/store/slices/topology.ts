import Course from '@kovani/app/models/course/Course';
import CourseList from '@kovani/app/models/course/CourseList';
import TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import User from '@kovani/app/models/User';
import * as api from '@kovani/app/services/endpoints/topology';
import { readNumber, readOptionalNumber, readPath, readRecords, readText } from '@kovani/platform/read';
import { combineReducers } from 'redux';
import { defineAction, defineRequest } from '../defineRequest';
import { pagedList } from '../lists/pagedList';
import type { Thunk } from '../requestAction';
import { responsesOf } from '../responsesOf';
import { entryOf, reducerOf } from '../sliceTools';
import { quietly } from '../storeHelpers';

export { SORT_LATEST, SORT_POPULAR } from '@kovani/app/services/endpoints/topology';
export {
  updateLessonDownloadStatus as updateLessonDownloadStatusInTopologyNodeChildrenCourses,
  updateLessonDownloadStatus as updateLessonDownloadStatusInTopologyNodeCourses,
} from './downloads';

// One syllabus node

/** Loads a goal, topic or concept. Several screens may ask for the same one, so no request supersedes another. */
export const getTopologyNodeSelf = defineRequest('topology/LOAD_NODE', {
  url: (uid: string) => api.topologyNodePath(uid),
  read: (response) => new TopologyNodeDetails(response),
  latest: false,
});

/** Returns the cached node or fetches it quietly; undefined if it can't be found. */
export const findTopologyNode =
  (uid: string): Thunk<Promise<TopologyNodeDetails | undefined>, TopologyRootState> =>
  async (dispatch, getState) =>
    selectTopologyNode(getState(), uid) ?? (await dispatch(quietly(getTopologyNodeSelf(uid))))?.data;

/** Whether the goal screen asks for the goal's feed languages when it opens. */
export const setShowLanguageNotice = defineAction<boolean>('topology/SHOW_LANGUAGE_NOTICE');

// A node's lists. They stay quiet, since their pages show in place what didn't load.

export const topologyNodeCourses = pagedList({
  name: 'topologyNodeCourses',
  request: 'topology/LOAD_NODE_COURSES',
  url: api.nodeCoursesPath,
  key: (uid, sort = api.SORT_POPULAR) => `${uid}_${sort}`,
  readRow: (row) => new Course(row),
  quiet: true,
});

/** The topics below a node that have courses. */
export const topologyNodeChildrenCourses = pagedList({
  name: 'topologyNodeChildrenCourses',
  request: 'topology/LOAD_NODE_CHILDREN_COURSES',
  url: api.nodeChildrenCoursesPath,
  key: (uid) => uid,
  readRow(row) {
    const { uid, name, relativeLink, courseCount } = new TopologyNodeDetails(row);
    const courses = Course.listFrom(row.courses);
    return courses.length > 0 ? { uid, name, relativeLink, courseCount, courses } : undefined;
  },
  quiet: true,
});
export type TopicWithCourses = ReturnType<typeof topologyNodeChildrenCourses.select>['results'][number];

export const topologyNodeLists = pagedList({
  name: 'topologyNodeLists',
  request: 'topology/LOAD_NODE_LISTS',
  url: api.nodeListsPath,
  key: (uid) => uid,
  readRow: (row) => new CourseList(row),
  quiet: true,
});

export const topologyNodeChildren = pagedList({
  name: 'topologyNodeChildren',
  request: 'topology/LOAD_NODE_CHILDREN',
  url: api.nodeChildrenPath,
  key: (uid) => uid,
  readRow: (row) => new TopologyNodeDetails(row),
  quiet: true,
});

/** A goal's educators by rank. Each subject has a list of its own, so a late page never lands in another's. */
export const educatorLeaderboard = pagedList({
  name: 'educatorLeaderboard',
  request: 'topology/LOAD_EDUCATOR_LEADERBOARD',
  url: api.educatorLeaderboardPath,
  key: (goalUid, topicGroupUid) => (topicGroupUid ? `${goalUid}_${topicGroupUid}` : goalUid),
  readRow(row) {
    const figures = readRecords(readPath(row, 'user.leaderboard_meta_info.value_props'));
    const figure = figures.find(({ type }) => type === 1);
    return {
      rank: readNumber(row.rank),
      user: new User(row.user),
      /** In seconds. */
      watchTime: readNumber(row.watch_time),
      /** What the goal ranks by, if not by the time watched. */
      figure: readOptionalNumber(figure?.value),
      figureName: readText(figure?.display_string),
    };
  },
});
export type RankedEducator = ReturnType<typeof educatorLeaderboard.select>['results'][number];

// True from a request until the first one ends, even if another is still running
const loadingHandlers = { request: () => true, success: () => false, failure: () => false };

export const topologyReducer = combineReducers({
  topologyNodeSelf: responsesOf(getTopologyNodeSelf),
  selfLoading: reducerOf<boolean>(false, getTopologyNodeSelf.on(loadingHandlers)),
  childrenLoading: reducerOf<boolean>(false, {
    ...topologyNodeChildren.on(loadingHandlers),
    ...topologyNodeChildrenCourses.on(loadingHandlers),
  }),
  showLanguageNoticeInGoal: reducerOf<boolean>(
    false,
    setShowLanguageNotice.on((_, isShown) => isShown),
  ),
});

export interface TopologyRootState {
  readonly topology: ReturnType<typeof topologyReducer>;
}

export const selectTopologyNode = ({ topology }: TopologyRootState, uid: string) =>
  entryOf(topology.topologyNodeSelf, uid);

// Agreed names (see `ListFlags`)
export const getTopologyNodeCourses = (
  uid: string,
  loadMore = false,
  useVersion3 = true,
  sort?: string,
  filters: readonly string[] = [],
  reset = false,
  _downloads: object = {},
  limit = 10,
) => topologyNodeCourses.get([loadMore, reset], uid, sort, { version: useVersion3 ? 3 : 2, filters, limit });

/** Takes a list's key: the node's uid, "_" and the sort order. */
export function resetTopologyNodeCoursesData(listKey: string) {
  const [uid = '', sort] = listKey.split('_');
  return topologyNodeCourses.reset(uid, sort);
}

export const getTopologyNodeChildrenCourses = (
  uid: string,
  loadMore = false,
  reset = false,
  _downloads: object = {},
) => topologyNodeChildrenCourses.get([loadMore, reset], uid);
export const resetTopologyNodeChildrenCoursesData = (uid: string) => topologyNodeChildrenCourses.reset(uid);

export const getTopologyNodeLists = (uid: string, loadMore = false, reset = false, limit?: number) =>
  topologyNodeLists.get([loadMore, reset], uid, limit);
export const resetTopologyNodeLists = (uid: string) => topologyNodeLists.reset(uid);

export const getTopologyNodeChildren = (uid: string, loadMore = false) =>
  topologyNodeChildren.get([loadMore], uid);

export const getGoalwiseEducatorLeaderboard = (
  goalUid: string,
  loadMore = false,
  reset = false,
  limit?: number,
  topicGroupUid?: string,
) => educatorLeaderboard.get([loadMore, reset], goalUid, topicGroupUid, limit);
export const resetGoalwiseEducatorLeaderboard = (goalUid: string) => educatorLeaderboard.reset(goalUid);
