import { withSave, withSavedMark } from '@kovani/app/models/marks';
import { savedItemsPath } from '@kovani/app/services/endpoints/library';
import { DOWNLOAD_STATES, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import {
  isRecord,
  readFlag,
  readNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import {
  lessonDownloadItemUpdate,
  mergeLocalDownloadCourseWithApiModel,
  mergeLocalDownloadLessonWithApiModel,
} from '../../downloadedItems';
import type { PaginatedListState, UpdateList } from '../../lists/paginatedLists';
import { type ListFamilies, type PaginatorRootState, selectList } from '../../lists/paginatorState';
import { changeInside, changeRows, getRequest, listTypes, successOf } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import * as types from './actionTypes';

const { STORY_TYPE_COURSE, STORY_TYPE_LESSON } = STORY_TYPES;

/** What a library list holds: one story type, or everything. */
export type LibraryType = number | 'all';

/** `downloads` are the phone's entries of that type; they stand among what the learner saved. */
export const getLibrary = (
  type: LibraryType = 'all',
  loadMore = false,
  reset = false,
  downloads: readonly unknown[] = [],
) => {
  const pageSize = type === STORY_TYPE_COURSE || type === STORY_TYPE_LESSON ? 10 : 6;
  return getInfiniteListDispatchAction(
    savedItemsPath(type === 'all' ? '' : type, pageSize),
    (address) =>
      getRequest(types.requests.LOAD_LIBRARY, address, {
        key: type,
        resetWithoutEmpty: reset,
        downloadContent: downloads,
      }),
    'library',
    String(type),
    reset,
  )(loadMore);
};

export const resetLibrary = (type: LibraryType) => ({ type: types.RESET_LIBRARY, key: type });

/** Turns the saved mark of an item; as the `mark` of a bookmark request it follows that. */
export const toggleItemSaveFromLibrary = (type: LibraryType, target: string, targetType: number) => ({
  type: types.TOGGLE_ITEM_FROM_LIBRARY,
  key: type,
  target,
  targetType,
});
export const updateRemoveItemFromLibrary = (type: LibraryType, target: string, targetType: number) => ({
  type: types.REMOVE_ITEM_FROM_LIBRARY,
  key: type,
  target,
  targetType,
});
/** The item's downloads were deleted from the phone. */
export const updateDownloadState = (type: LibraryType, target: string, targetType: number) => ({
  type: types.CLEAR_DOWNLOAD,
  key: type,
  target,
  targetType,
});
/** One lesson moved from one download state to another. The key is a library's or "continue_watching". */
export const updateLessonDownloadStatus = (
  courseUid: string,
  lessonUid: string,
  currentDownloadState: number,
  previousDownloadState: number,
  key: LibraryType | 'continue_watching',
) => ({
  type: types.UPDATE_LESSON_DOWNLOAD_STATUS,
  key,
  courseUid,
  lessonUid,
  currentDownloadState,
  previousDownloadState,
});
/** An item that left the library is no longer saved in the goal's feed either. */
export const updateRemoveItemForFeed = (uid: string, goalUid: string) => ({
  type: types.REMOVE_ITEM_FROM_LIBRARY_FOR_FEED,
  uid,
  key: goalUid,
  isSaved: false,
});

// Saved items and downloads in one list

const objectOf = (entry: UnknownRecord) => readRecord(entry.object);
const nameOf = (entry: UnknownRecord) => `${readText(entry.target_type)} ${readText(objectOf(entry).uid)}`;
const isLesson = (entry: UnknownRecord) => entry.target_type === STORY_TYPE_LESSON;

/** Seconds since 1970; 0 for what was never saved. */
const savedAt = ({ bookmarked_at }: UnknownRecord) =>
  (bookmarked_at ? DateTimeUtils.getMillisFromIso(readText(bookmarked_at)) : 0) / 1000 || 0;

function downloadedAt(entry: UnknownRecord): number {
  const { downloadTimeStamp, latestDownloadTimeStamp } = objectOf(entry);
  return readNumber(isLesson(entry) ? downloadTimeStamp : latestDownloadTimeStamp);
}

const withDownload = (entry: UnknownRecord, download: UnknownRecord): UnknownRecord => {
  const merge = isLesson(entry) ? mergeLocalDownloadLessonWithApiModel : mergeLocalDownloadCourseWithApiModel;
  return { ...entry, object: merge(objectOf(entry), objectOf(download)) };
};

/**
 * The library's rows with the phone's downloads, each item once and the latest first, by the time of saving or
 * downloading. While the server has more, downloads older than what it sent so far wait for their place.
 */
export function mergeLibraryAndDownload(
  rows: readonly UnknownRecord[],
  downloads: readonly UnknownRecord[],
  hasMore: boolean,
  type: unknown,
): readonly UnknownRecord[] {
  const items = new Map<string, { readonly entry: UnknownRecord; readonly saved: number }>();
  let oldest = Number.POSITIVE_INFINITY;
  for (const row of rows) {
    const name = nameOf(row);
    const held = items.get(name)?.entry;
    const saved = savedAt(row);
    if (saved > 0) oldest = Math.min(oldest, saved);
    // An item can stand there as a download before the page comes that has it as saved.
    items.set(name, { entry: held ? withDownload(row, held) : row, saved });
  }

  const isWanted = (download: UnknownRecord) =>
    type === 'all'
      ? !isLesson(download) || readFlag(objectOf(download).bookmarked)
      : download.target_type === type;
  for (const download of downloads) {
    const name = nameOf(download);
    const held = items.get(name);
    if (held) items.set(name, { ...held, entry: withDownload(held.entry, download) });
    // Where nothing is saved, whatever is on the phone is shown.
    else if (rows.length === 0 || (isWanted(download) && (!hasMore || downloadedAt(download) >= oldest))) {
      items.set(name, { entry: download, saved: 0 });
    }
  }
  return [...items.values()]
    .map(({ entry, saved }) => ({ entry, time: Math.max(saved, downloadedAt(entry)) }))
    .sort((one, other) => other.time - one.time)
    .map(({ entry }) => entry);
}

function completePage(
  list: PaginatedListState,
  page: readonly unknown[],
  downloads: unknown,
): PaginatedListState {
  const fresh = new Set(page);
  const rows = list.results
    .filter(isRecord)
    .map((row) => (fresh.has(row) ? changeInside(row, 'object', (item) => withSavedMark(item, true)) : row));
  const results = mergeLibraryAndDownload(rows, readRecords(downloads), Boolean(list.next), keyOf(list));
  return { ...list, results };
}

/** The list's key as the type that it stands for. */
const keyOf = ({ key }: PaginatedListState) => (key === 'all' ? key : readNumber(key));

const noDownload = {
  lesson: { downloadTimeStamp: null, download_state: DOWNLOAD_STATES.NOT_DOWNLOADED },
  course: {
    lessons_downloaded: 0,
    lessons_failed_downloading: 0,
    lessons_queued: 0,
    lessons_downloading: 0,
    downloadedCount: 0,
    latestDownloadTimeStamp: null,
  },
};

const updateReducer: UpdateList = (list, action) => {
  const { type, target, targetType } = action;
  const isAbout = (row: UnknownRecord) => objectOf(row).uid === target && row.target_type === targetType;
  switch (type) {
    case successOf(types.requests.LOAD_LIBRARY):
      return completePage(list, readRecords(readRecord(action.result).results), action.downloadContent);
    case types.TOGGLE_ITEM_FROM_LIBRARY:
      return changeRows(list, (row) =>
        isAbout(row) ? changeInside(row, 'object', (item) => withSave(item, action.isSaved)) : row,
      );
    case types.REMOVE_ITEM_FROM_LIBRARY:
      return changeRows(list, (row) => (isAbout(row) ? undefined : row));
    case types.CLEAR_DOWNLOAD:
      return changeRows(list, (row) =>
        isAbout(row)
          ? {
              ...row,
              object: { ...objectOf(row), ...(isLesson(row) ? noDownload.lesson : noDownload.course) },
            }
          : row,
      );
    case types.UPDATE_LESSON_DOWNLOAD_STATUS:
      return changeRows(list, (row) => lessonDownloadItemUpdate(row, action));
    default:
      return list;
  }
};

export const libraryLists: ListFamilies = {
  library: {
    types: listTypes(types.requests.LOAD_LIBRARY, types.RESET_LIBRARY),
    mapActionToKey: ({ key }) => key,
    updateReducer,
    updateTypes: [
      types.TOGGLE_ITEM_FROM_LIBRARY,
      types.REMOVE_ITEM_FROM_LIBRARY,
      types.CLEAR_DOWNLOAD,
      types.UPDATE_LESSON_DOWNLOAD_STATUS,
    ],
  },
};

export const selectLibrary = (state: PaginatorRootState, type: LibraryType) =>
  selectList(state, 'library', String(type));
