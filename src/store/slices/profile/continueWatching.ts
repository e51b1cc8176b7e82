/*
 * Keeps the paginated list of courses to continue watching, and keeps each row's download counters
 * in step with what is stored locally. Actions carry the list's key, the paginator passes them to
 * the update function, and that function changes the matching rows by course uid. Removing a
 * course takes effect as soon as the request starts and is undone if the request fails.
 */
import { continueWatchingCoursesPath, discontinuePath } from '@kovani/app/services/endpoints/library';
import { pick } from '@kovani/app/utils/generalUtils';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { getDownloadedCoursesObject, mergeLocalDownloadCourseWithApiModel } from '../../downloadedItems';
import type { UpdateList } from '../../lists/paginatedLists';
import { type ListFamilies, type PaginatorRootState, selectList } from '../../lists/paginatorState';
import type { SuccessAction, Thunk } from '../../requestAction';
import {
  type ByKey,
  changeRows,
  entryOf,
  failureOf,
  getRequest,
  listTypes,
  postRequest,
  requestOf,
  successOf,
} from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import { placeOf, withRowBack } from '../../undo';
import { changeDownload, updateCourseDownloadCounters } from '../user';
import * as types from './actionTypes';
import { NO_COURSE_DOWNLOADS } from './library';

const { requests } = types;
/**
 * Both the paginator and the actions use this value, so a changed key in one place would leave
 * updates without a list to act on.
 */
const key = 'continue_watching';

/** `downloads` maps course uids to local download counters, which the server doesn't have. */
export const getContinueWatchingCourses = (
  loadMore = false,
  reset = false,
  downloads: ByKey<UnknownRecord> = {},
) =>
  getInfiniteListDispatchAction(
    continueWatchingCoursesPath(),
    (address) =>
      getRequest(requests.LOAD_CONTINUE_WATCHING_FEED, address, {
        key,
        resetWithoutEmpty: reset,
        downloadContentMap: downloads,
      }),
    'continueWatching',
    key,
    reset,
  )(loadMore);
export const resetContinueWatching = () => ({ type: types.RESET_CONTINUE_WATCHING_FEED, key });

/** Takes a course out of the list. */
export const discontinue =
  (courseUid: string): Thunk<Promise<SuccessAction | undefined>, PaginatorRootState> =>
  (dispatch, getState, screenKey) => {
    // The row's place must be noted before dispatching, because the request action removes the
    // row. Its fields travel in the action, where `withRowBack` finds them after a failure.
    const place = placeOf(selectContinueWatching(getState()), ({ uid }) => uid === courseUid);
    const body = { course_uid: courseUid };
    const request = postRequest(requests.DISCONTINUE, discontinuePath(), body, { key, courseUid, ...place });
    return dispatch({ ...request, screenKey });
  };

/** Copies in the download counters of local courses. */
export const updateContinueWatchingDownloadStatus = (entries: readonly unknown[] | null | undefined) => ({
  type: types.UPDATE_CONTINUE_WATCHING_DOWNLOADS,
  key,
  downloads: getDownloadedCoursesObject(entries),
});

/**
 * The only fields copied from a local download record. A record that also holds a title, say,
 * updates `item_count` but leaves the course's own title alone.
 */
const COUNTERS = [
  'lessons_downloaded',
  'item_count',
  'lessons_queued',
  'lessons_downloading',
  'downloadedCount',
];

/**
 * Finds a course's local record by uid.
 */
const downloadOf = (downloads: unknown, { uid }: UnknownRecord) =>
  entryOf(readRecord(downloads), readText(uid));

const updateReducerContinueWatching: UpdateList = (list, action) => {
  const { type, courseUid } = action;
  switch (type) {
    case successOf(requests.LOAD_CONTINUE_WATCHING_FEED):
      return changeRows(list, (course) => {
        // Freshly loaded rows come without local counters, so they are merged in here from the map
        // sent along with the request. A course with no local record passes through as it came.
        const download = downloadOf(action.downloadContentMap, course);
        return download ? mergeLocalDownloadCourseWithApiModel(course, readRecord(download)) : course;
      });
    case requestOf(requests.DISCONTINUE):
      // Returning undefined drops the row, while returning the course itself keeps it.
      return changeRows(list, (course) => (course.uid === courseUid ? undefined : course));
    case failureOf(requests.DISCONTINUE):
      return withRowBack(list, action);
    case types.UPDATE_CONTINUE_WATCHING_DOWNLOADS:
      return changeRows(list, (course) => {
        const download = downloadOf(action.downloads, course);
        return download ? { ...course, ...pick(readRecord(download), COUNTERS) } : course;
      });
    case types.CLEAR_DOWNLOAD:
      // Here the course is named by `target` rather than `courseUid`. The course stays in the list
      // and only its download fields are overwritten.
      return changeRows(list, (course) =>
        course.uid === action.target ? { ...course, ...NO_COURSE_DOWNLOADS } : course,
      );
    case changeDownload.type:
      // Each row is offered to the helper along with the change, with no uid comparison at this
      // point.
      return changeRows(list, (course) => updateCourseDownloadCounters(course, readRecord(action.params)));
    default:
      return list;
  }
};

export const continueWatchingLists: ListFamilies = {
  continueWatching: {
    types: listTypes(requests.LOAD_CONTINUE_WATCHING_FEED, types.RESET_CONTINUE_WATCHING_FEED),
    // The other action's `key` names a library list.
    mapActionToKey: (action) => (action.type === types.CLEAR_DOWNLOAD ? key : action.key),
    updateReducer: updateReducerContinueWatching,
    updateTypes: [
      ...requests.DISCONTINUE,
      types.CLEAR_DOWNLOAD,
      types.UPDATE_CONTINUE_WATCHING_DOWNLOADS,
      changeDownload.type,
    ],
  },
};

export const selectContinueWatching = (state: PaginatorRootState) =>
  selectList(state, 'continueWatching', key);
