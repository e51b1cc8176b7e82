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
import { changeRows, entryOf, listTypes, successOf } from '../../sliceTools';
import { changeDownload, updateCourseDownloadCounters } from '../user';
import * as types from './actionTypes';

const { requests } = types;

/** Merges local download counters into the server's course. */
const withDownload = (course: UnknownRecord, { downloads }: PlainAction): UnknownRecord => {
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

/** Updates the download counters of courses. */
export const updateReducer: UpdateList = (list, action) => {
  switch (action.type) {
    case successOf(requests.LOAD_NODE_COURSES):
      return changePage(list, action, (course) => withDownload(course, action));
    case changeDownload.type:
      return changeRows(list, (course) => updateCourseDownloadCounters(course, readRecord(action.params)));
    default:
      return list;
  }
};

/** Like `updateReducer`, for courses nested under topics. */
export const updateReducerTopologyNodeChildrenCourses: UpdateList = (list, action) => {
  switch (action.type) {
    case successOf(requests.LOAD_NODE_CHILDREN_COURSES):
      return changePage(list, action, (topic) =>
        changeCourses(topic, (course) => withDownload(course, action)),
      );
    case changeDownload.type:
      return changeRows(list, (topic) =>
        changeCourses(topic, (course) => updateCourseDownloadCounters(course, readRecord(action.params))),
      );
    default:
      return list;
  }
};

const mapActionToKey = ({ key }: PlainAction) => key;

export const topologyLists: ListFamilies = {
  topologyNodeCourses: {
    types: listTypes(requests.LOAD_NODE_COURSES, types.RESET_NODE_COURSES),
    mapActionToKey,
    updateReducer,
    updateTypes: [changeDownload.type],
  },
  topologyNodeLists: {
    types: listTypes(requests.LOAD_NODE_LISTS, types.RESET_NODE_LISTS),
    mapActionToKey,
  },
  topologyNodeChildren: { types: listTypes(requests.LOAD_NODE_CHILDREN), mapActionToKey },
  topologyNodeChildrenCourses: {
    types: listTypes(requests.LOAD_NODE_CHILDREN_COURSES, types.RESET_NODE_CHILDREN_COURSES),
    mapActionToKey,
    updateReducer: updateReducerTopologyNodeChildrenCourses,
    updateTypes: [changeDownload.type],
  },
  educatorLeaderboard: {
    types: listTypes(requests.LOAD_EDUCATOR_LEADERBOARD, types.RESET_EDUCATOR_LEADERBOARD),
    mapActionToKey,
  },
};
