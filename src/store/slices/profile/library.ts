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
import type { SuccessAction, Thunk } from '../../requestAction';
import { changeInside, changeRows, entryOf, getRequest, listTypes, successOf } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import { changeDownload } from '../user';
import * as types from './actionTypes';
import type { ProfileRootState } from './state';

const { STORY_TYPE_COURSE, STORY_TYPE_LESSON } = STORY_TYPES;

/** A library list's filter: one story type, or all. */
export type LibraryType = number | 'all';

/** `downloads` are the local entries to merge with the saved items; by default, the stored ones. */
export const getLibrary =
  (
    type: LibraryType = 'all',
    loadMore = false,
    reset = false,
    downloads?: readonly unknown[],
  ): Thunk<Promise<SuccessAction | undefined> | null, ProfileRootState & PaginatorRootState> =>
  (dispatch, getState, screenKey) => {
    const pageSize = type === STORY_TYPE_COURSE || type === STORY_TYPE_LESSON ? 10 : 6;
    const downloadContent = downloads ?? entryOf(getState().profile.downloads, String(type)) ?? [];
    return getInfiniteListDispatchAction(
      savedItemsPath(type === 'all' ? '' : type, pageSize),
      (address) =>
        getRequest(types.requests.LOAD_LIBRARY, address, {
          key: type,
          resetWithoutEmpty: reset,
          downloadContent,
        }),
      'library',
      String(type),
      reset,
    )(loadMore)(dispatch, getState, screenKey);
  };

export const resetLibrary = (type: LibraryType) => ({ type: types.RESET_LIBRARY, key: type });

export const updateRemoveItemFromLibrary = (type: LibraryType, target: string, targetType: number) => ({
  type: types.REMOVE_ITEM_FROM_LIBRARY,
  key: type,
  target,
  targetType,
});
export const markAllSavedInLibrary = (type: LibraryType) => ({ type: types.MARK_LIBRARY_SAVED, key: type });

/** Removes the rows but, unlike `resetLibrary`, keeps the paging state. */
export const emptyLibrary = (type: LibraryType) => ({ type: types.EMPTY_LIBRARY, key: type });

/** The item's downloads were deleted from the phone. */
export const updateDownloadState = (type: LibraryType, target: string, targetType: number) => ({
  type: types.CLEAR_DOWNLOAD,
  key: type,
  target,
  targetType,
});
// Saved items and downloads in one list

const objectOf = (entry: UnknownRecord) => readRecord(entry.object);
const nameOf = (entry: UnknownRecord) => `${readText(entry.target_type)} ${readText(objectOf(entry).uid)}`;
const isLesson = (entry: UnknownRecord) => entry.target_type === STORY_TYPE_LESSON;

/** Unix seconds; 0 if never saved. */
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
 * Merges library rows and downloads without duplicates, newest first by save or download time. While there
 * are more pages, downloads older than the last loaded row are held back.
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
    // An item may be listed as a download before the page with its saved row arrives.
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
    // With no saved items, show all downloads.
    else if (rows.length === 0 || (isWanted(download) && (!hasMore || downloadedAt(download) >= oldest))) {
      items.set(name, { entry: download, saved: 0 });
    }
  }
  return [...items.values()]
    .map(({ entry, saved }) => ({ entry, time: Math.max(saved, downloadedAt(entry)) }))
    .sort((one, other) => other.time - one.time)
    .map(({ entry }) => entry);
}

const asSaved = (row: UnknownRecord) =>
  changeInside(row, 'object', (item) => ({ ...item, bookmarked: true }));

function completePage(
  list: PaginatedListState,
  page: readonly unknown[],
  downloads: unknown,
): PaginatedListState {
  const fresh = new Set(page);
  const rows = list.results.filter(isRecord).map((row) => (fresh.has(row) ? asSaved(row) : row));
  const results = mergeLibraryAndDownload(rows, readRecords(downloads), Boolean(list.next), keyOf(list));
  return { ...list, results };
}

/** Converts the list's key back to its library type. */
const keyOf = ({ key }: PaginatedListState) => (key === 'all' ? key : readNumber(key));

const NO_LESSON_DOWNLOAD = { downloadTimeStamp: null, download_state: DOWNLOAD_STATES.NOT_DOWNLOADED };
export const NO_COURSE_DOWNLOADS = {
  lessons_downloaded: 0,
  lessons_failed_downloading: 0,
  lessons_queued: 0,
  lessons_downloading: 0,
  downloadedCount: 0,
  latestDownloadTimeStamp: null,
};

const updateReducer: UpdateList = (list, action) => {
  const { type, target, targetType } = action;
  const isAbout = (row: UnknownRecord) => objectOf(row).uid === target && row.target_type === targetType;
  switch (type) {
    case successOf(types.requests.LOAD_LIBRARY):
      return completePage(list, readRecords(readRecord(action.result).results), action.downloadContent);
    case types.REMOVE_ITEM_FROM_LIBRARY:
      return changeRows(list, (row) => (isAbout(row) ? undefined : row));
    case types.MARK_LIBRARY_SAVED:
      return changeRows(list, asSaved);
    case types.EMPTY_LIBRARY:
      return changeRows(list, () => undefined);
    case types.CLEAR_DOWNLOAD:
      return changeRows(list, (row) =>
        isAbout(row)
          ? {
              ...row,
              object: { ...objectOf(row), ...(isLesson(row) ? NO_LESSON_DOWNLOAD : NO_COURSE_DOWNLOADS) },
            }
          : row,
      );
    case changeDownload.type:
      return changeRows(list, (row) => lessonDownloadItemUpdate(row, readRecord(action.params)));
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
      types.REMOVE_ITEM_FROM_LIBRARY,
      types.MARK_LIBRARY_SAVED,
      types.EMPTY_LIBRARY,
      types.CLEAR_DOWNLOAD,
      changeDownload.type,
    ],
  },
};

export const selectLibrary = (state: PaginatorRootState, type: LibraryType) =>
  selectList(state, 'library', String(type));
