import { withFollow, withSave } from '@kovani/app/models/marks';
import {
  isRecord,
  readList,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { mergeLocalDownloadCourseWithApiModel } from '../../downloadedItems';
import type { PaginatedListState, UpdateList } from '../../lists/paginatedLists';
import type { ListFamilies } from '../../lists/paginatorState';
import type { PlainAction } from '../../requestAction';
import { changeInside, changeRows, entryOf, listTypes, successOf } from '../../sliceTools';
import { FOLLOW_USER } from '../profile/actionTypes';
import { updateCourseDownloadCounters } from '../user';
import { withConfirmedSaves } from '../userFeed/confirmedSaves';
import * as types from './actionTypes';

const { requests } = types;

type ChangeCourse = (course: UnknownRecord, action: PlainAction) => UnknownRecord;

const changeSavedMark: ChangeCourse = (course, { courseUid, isSaved }) =>
  course.uid === courseUid ? withSave(course, isSaved) : course;

/** Merges local download counters into the server's course. */
const withDownload: ChangeCourse = (course, { downloads }) => {
  const download = entryOf(readRecord(downloads), readText(course.uid));
  return isRecord(download) ? mergeLocalDownloadCourseWithApiModel(course, download) : course;
};

/** Updates only the rows of the new page; earlier rows already track their downloads. */
function changePage(
  list: PaginatedListState,
  { result }: PlainAction,
  change: (row: UnknownRecord) => UnknownRecord,
): PaginatedListState {
  const fresh = new Set(readRecords(readRecord(result).results));
  return changeRows(list, (row) => (fresh.has(row) ? change(row) : row));
}

/** Applies the change to each of a topic's courses; returns the same topic if none changes. */
function changeCourses(
  topic: UnknownRecord,
  change: (course: UnknownRecord) => UnknownRecord,
): UnknownRecord {
  const courses = readList(topic.courses);
  const changed = courses.map((course) => (isRecord(course) ? change(course) : course));
  return changed.some((course, index) => course !== courses[index]) ? { ...topic, courses: changed } : topic;
}

const followTypes = [types.FOLLOW_USER_EVENT, ...FOLLOW_USER];

/** Updates individual courses, lists and educators. */
export const updateReducer: UpdateList = (list, action) => {
  const { type, listUid, username, isSaved, isFollowing } = action;
  switch (type) {
    case successOf(requests.LOAD_NODE_COURSES):
      return changePage(list, action, (course) => withDownload(course, action));
    case types.BOOKMARK_COURSE:
      return changeRows(list, (course) => changeSavedMark(course, action));
    case types.UPDATE_COURSE_DOWNLOADS:
      return changeRows(list, (course) => updateCourseDownloadCounters(course, action));
    case types.BOOKMARK_LIST:
      return changeRows(list, (row) => (row.uid === listUid ? withSave(row, isSaved) : row));
    default:
      return followTypes.includes(type)
        ? changeRows(list, (row) =>
            changeInside(row, 'user', (user) =>
              user.username === username ? withFollow(user, isFollowing) : user,
            ),
          )
        : list;
  }
};

/** Like `updateReducer`, for courses nested under topics. */
export const updateReducerTopologyNodeChildrenCourses: UpdateList = (list, action) => {
  const { type, topicUid } = action;
  switch (type) {
    case successOf(requests.LOAD_NODE_CHILDREN_COURSES):
      return changePage(list, action, (topic) =>
        changeCourses(topic, (course) => withDownload(course, action)),
      );
    case types.BOOKMARK_CHILDREN_COURSE:
      return changeRows(list, (topic) =>
        !topicUid || topic.uid === topicUid
          ? changeCourses(topic, (course) => changeSavedMark(course, action))
          : topic,
      );
    case types.UPDATE_CHILDREN_COURSE_DOWNLOADS:
      return changeRows(list, (topic) =>
        changeCourses(topic, (course) => updateCourseDownloadCounters(course, action)),
      );
    default:
      return list;
  }
};

const mapActionToKey = ({ key }: PlainAction) => key;

export const topologyLists: ListFamilies = {
  topologyNodeCourses: withConfirmedSaves({
    types: listTypes(requests.LOAD_NODE_COURSES, types.RESET_NODE_COURSES),
    mapActionToKey,
    updateReducer,
    updateTypes: [types.BOOKMARK_COURSE, types.UPDATE_COURSE_DOWNLOADS],
  }),
  topologyNodeLists: withConfirmedSaves({
    types: listTypes(requests.LOAD_NODE_LISTS, types.RESET_NODE_LISTS),
    mapActionToKey,
    updateReducer,
    updateTypes: [types.BOOKMARK_LIST],
  }),
  topologyNodeChildren: { types: listTypes(requests.LOAD_NODE_CHILDREN), mapActionToKey },
  topologyNodeChildrenCourses: withConfirmedSaves(
    {
      types: listTypes(requests.LOAD_NODE_CHILDREN_COURSES, types.RESET_NODE_CHILDREN_COURSES),
      mapActionToKey,
      updateReducer: updateReducerTopologyNodeChildrenCourses,
      updateTypes: [types.BOOKMARK_CHILDREN_COURSE, types.UPDATE_CHILDREN_COURSE_DOWNLOADS],
    },
    changeCourses,
  ),
  educatorLeaderboard: {
    types: listTypes(requests.LOAD_EDUCATOR_LEADERBOARD, types.RESET_EDUCATOR_LEADERBOARD),
    // A follow applies to the leaderboards of all goals.
    mapActionToKey: (action) => (FOLLOW_USER.includes(action.type) ? undefined : action.key),
    updateReducer,
    updateTypes: followTypes,
  },
};
