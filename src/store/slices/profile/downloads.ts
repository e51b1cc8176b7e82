import { withSave } from '@kovani/app/models/marks';
import { readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { lessonDownloadItemUpdate } from '../../downloadedItems';
import type { PlainAction } from '../../requestAction';
import { changeInside, entryOf, type Handlers, withEntry } from '../../sliceTools';
import * as types from './actionTypes';
import type { LibraryType } from './library';
import type { ProfileState } from './state';

/** Stores the downloads of one type; each entry has its course or lesson in `object`. */
export const setUpDownloadedContent = (entries: readonly unknown[], contentType: LibraryType) => ({
  type: types.SET_DOWNLOADS,
  contentType,
  entries,
});
export const resetDownloads = (contentType: LibraryType) => ({
  type: types.SET_DOWNLOADS,
  contentType,
  entries: null,
});
/** Toggles an item's saved flag. Can be passed as a bookmark request's `mark`. */
export const toggleItemSaveFromDownloads = (uid: string, contentType: LibraryType) => ({
  type: types.TOGGLE_ITEM_FROM_DOWNLOADS,
  contentType,
  uid,
});
export const updateRemoveItemFromDownloads = (contentType: LibraryType, uid: string, targetType: number) => ({
  type: types.REMOVE_ITEM_FROM_DOWNLOADS,
  contentType,
  uid,
  targetType,
});
export const updateLessonDownloadStatusInDownloads = (
  courseUid: string,
  lessonUid: string,
  currentDownloadState: number,
  previousDownloadState: number,
  contentType: LibraryType,
) => ({
  type: types.UPDATE_DOWNLOADS_STATUS,
  contentType,
  courseUid,
  lessonUid,
  currentDownloadState,
  previousDownloadState,
});

const isAbout = (entry: UnknownRecord, { uid }: PlainAction) => readRecord(entry.object).uid === uid;

const changeEntries =
  (change: (entries: readonly UnknownRecord[], action: PlainAction) => readonly UnknownRecord[]) =>
  (state: ProfileState, action: PlainAction): ProfileState => {
    const held = entryOf(state.downloads, readText(action.contentType)) ?? [];
    return { ...state, downloads: withEntry(state.downloads, action.contentType, change(held, action)) };
  };

export const downloadHandlers: Handlers<ProfileState> = {
  [types.SET_DOWNLOADS]: (state, { contentType, entries }) => ({
    ...state,
    downloads: withEntry(state.downloads, contentType, entries === null ? null : readRecords(entries)),
  }),
  [types.TOGGLE_ITEM_FROM_DOWNLOADS]: changeEntries((entries, action) =>
    entries.map((entry) =>
      isAbout(entry, action)
        ? changeInside(entry, 'object', (item) => withSave(item, action.isSaved))
        : entry,
    ),
  ),
  [types.REMOVE_ITEM_FROM_DOWNLOADS]: changeEntries((entries, action) =>
    entries.filter((entry) => !isAbout(entry, action) || entry.target_type !== action.targetType),
  ),
  [types.UPDATE_DOWNLOADS_STATUS]: changeEntries((entries, action) =>
    entries.map((entry) => lessonDownloadItemUpdate(entry, action)),
  ),
};
