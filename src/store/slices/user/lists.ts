import { withSave } from '@kovani/app/models/marks';
import { completedCoursesPath, creditLogsPath, watchHistoryPath } from '@kovani/app/services/endpoints/user';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { isRecord, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { initialListState, type PaginatedListState } from '../../lists/paginatedLists';
import type { ListFamilies } from '../../lists/paginatorState';
import type { PlainAction } from '../../requestAction';
import { changeRows, getRequest, listTypes } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import { withConfirmedSaves } from '../userFeed/confirmedSaves';
import * as types from './actionTypes';
import { updateCourseDownloadCounters } from './downloadCounters';

type DownloadedRecords = Readonly<Record<string, unknown>>;

// Every list is keyed by username.

export const getCreditLogs = (username: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    creditLogsPath(username),
    (address) => getRequest(types.requests.LOAD_CREDIT_LOGS, address, { key: username }),
    'creditLogs',
    username,
  )(loadMore);

export const getWatchHistory = (username: string, loadMore = false, refresh = false) =>
  getInfiniteListDispatchAction(
    watchHistoryPath(username),
    (address) =>
      getRequest(types.requests.LOAD_WATCH_HISTORY, address, {
        key: username,
        resetWithoutEmpty: refresh,
      }),
    'watchHistory',
    username,
    refresh,
  )(loadMore);

export const getCompletedCourses = (username: string, loadMore = false, refresh = false) =>
  getInfiniteListDispatchAction(
    completedCoursesPath(username),
    (address) =>
      getRequest(types.requests.LOAD_COMPLETED_COURSES, address, {
        key: username,
        resetWithoutEmpty: refresh,
      }),
    'completedCourses',
    username,
    refresh,
  )(loadMore);

export const resetWatchHistory = (username: string) => ({ type: types.RESET_WATCH_HISTORY, key: username });
export const resetCompletedCourses = (username: string) => ({
  type: types.RESET_COMPLETED_COURSES,
  key: username,
});

// These toggle the saved flag and can be passed as a bookmark request's `mark`.

export const toggleBookmarkWatchHistoryItem = (username: string, uid: string) => ({
  type: types.TOGGLE_WATCH_HISTORY_BOOKMARK,
  key: username,
  uid,
});
export const toggleBookmarkCompletedCoursesItem = (username: string, uid: string) => ({
  type: types.TOGGLE_COMPLETED_COURSE_BOOKMARK,
  key: username,
  uid,
});

/** Marks the downloaded lessons. */
export const updateWatchHistoryDownloadStatus = (lessons: DownloadedRecords, username: string) => ({
  type: types.UPDATE_WATCH_HISTORY_DOWNLOADS,
  key: username,
  downloads: lessons,
});
/** Copies in each course's local download counters. */
export const updateCompletedCoursesDownloadStatus = (courses: DownloadedRecords, username: string) => ({
  type: types.UPDATE_COMPLETED_COURSES_DOWNLOADS,
  key: username,
  downloads: courses,
});
export const updateLessonDownloadStatus = (
  courseUid: string,
  lessonUid: string,
  currentDownloadState: number,
  previousDownloadState: number,
  username: string,
) => ({
  type: types.UPDATE_LESSON_DOWNLOAD_STATUS,
  key: username,
  courseUid,
  lessonUid,
  currentDownloadState,
  previousDownloadState,
});

const changeRow = (list: PaginatedListState, uid: unknown, change: (row: UnknownRecord) => UnknownRecord) =>
  changeRows(list, (row) => (row.uid === uid ? change(row) : row));

const downloadOf = (action: PlainAction, row: UnknownRecord) => {
  const downloads = readRecord(action.downloads);
  const uid = String(row.uid);
  return Object.hasOwn(downloads, uid) && isRecord(downloads[uid]) ? downloads[uid] : undefined;
};

export function watchHistoryUpdateReducer(list: PaginatedListState, action: PlainAction): PaginatedListState {
  switch (action.type) {
    case types.TOGGLE_WATCH_HISTORY_BOOKMARK:
      return changeRow(list, action.uid, (row) => withSave(row, action.isSaved));
    case types.UPDATE_WATCH_HISTORY_DOWNLOADS:
      return changeRows(list, (row) => {
        const download = downloadOf(action, row);
        if (!download) return row;
        return { ...row, download_state: download.download_state ?? DOWNLOAD_STATES.DOWNLOADED };
      });
    case types.UPDATE_LESSON_DOWNLOAD_STATUS:
      return changeRow(list, action.lessonUid, (row) => ({
        ...row,
        download_state: action.currentDownloadState,
      }));
    default:
      return list;
  }
}

export function completedCoursesUpdateReducer(
  list: PaginatedListState,
  action: PlainAction,
): PaginatedListState {
  switch (action.type) {
    case types.TOGGLE_COMPLETED_COURSE_BOOKMARK:
      return changeRow(list, action.uid, (row) => withSave(row, action.isSaved));
    case types.UPDATE_COMPLETED_COURSES_DOWNLOADS:
      return changeRows(list, (row) => {
        const download = downloadOf(action, row);
        if (!download) return row;
        const { lessons_downloaded, item_count, lessons_queued, lessons_downloading, downloadedCount } =
          download;
        return {
          ...row,
          lessons_downloaded,
          item_count,
          lessons_queued,
          lessons_downloading,
          downloadedCount,
        };
      });
    case types.UPDATE_LESSON_DOWNLOAD_STATUS:
      return changeRows(list, (row) => updateCourseDownloadCounters(row, action));
    default:
      return list;
  }
}

const mapActionToKey = (action: PlainAction) => action.key;

/** The learner's families of paginated lists, by list name. */
export const userLists: ListFamilies = {
  creditLogs: {
    types: listTypes(types.requests.LOAD_CREDIT_LOGS),
    mapActionToKey,
    // A changed balance means a new transaction, so the history is reloaded.
    updateReducer: (list, { type }) => (type === types.ADD_CREDITS ? initialListState : list),
    updateTypes: [types.ADD_CREDITS],
  },
  watchHistory: withConfirmedSaves({
    types: listTypes(types.requests.LOAD_WATCH_HISTORY, types.RESET_WATCH_HISTORY),
    mapActionToKey,
    updateReducer: watchHistoryUpdateReducer,
    updateTypes: [
      types.TOGGLE_WATCH_HISTORY_BOOKMARK,
      types.UPDATE_WATCH_HISTORY_DOWNLOADS,
      types.UPDATE_LESSON_DOWNLOAD_STATUS,
    ],
  }),
  completedCourses: withConfirmedSaves({
    types: listTypes(types.requests.LOAD_COMPLETED_COURSES, types.RESET_COMPLETED_COURSES),
    mapActionToKey,
    updateReducer: completedCoursesUpdateReducer,
    updateTypes: [
      types.TOGGLE_COMPLETED_COURSE_BOOKMARK,
      types.UPDATE_COMPLETED_COURSES_DOWNLOADS,
      types.UPDATE_LESSON_DOWNLOAD_STATUS,
    ],
  }),
};
