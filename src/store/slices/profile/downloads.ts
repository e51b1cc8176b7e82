/*
 * Builds the actions that set, reset and remove downloads, and reduces them into `downloads`,
 * which holds one list per content type. Setting replaces the list of a type, resetting stores
 * null for it, and removal filters the held list. The handlers also listen to `changeDownload`:
 * its steps aren't tied to a content type, so each one runs over the entries of every type.
 */
import { readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { lessonDownloadItemUpdate } from '../../downloadedItems';
import type { PlainAction } from '../../requestAction';
import { changeInside, entryOf, type Handlers, withEntry } from '../../sliceTools';
import { changeDownload } from '../user';
import * as types from './actionTypes';
import type { LibraryType } from './library';
import type { ProfileState } from './state';

/** Stores the downloads of one type; each entry has its course or lesson in `object`. */
export function setUpDownloadedContent(entries: readonly unknown[], contentType: LibraryType) {
  // The host's records know of every save until now, like those of a response.
  const dataKey = `downloads__${Date.now()}__0`;
  // `dataKey` is spread last, so it replaces the one an item came with; all items of one call
  // share it.
  const records = readRecords(entries).map((entry) =>
    changeInside(entry, 'object', (item) => ({ ...item, dataKey })),
  );
  return { type: types.SET_DOWNLOADS, contentType, entries: records };
}
export const resetDownloads = (contentType: LibraryType) => ({
  type: types.SET_DOWNLOADS,
  contentType,
  entries: null,
});
export const updateRemoveItemFromDownloads = (contentType: LibraryType, uid: string, targetType: number) => ({
  type: types.REMOVE_ITEM_FROM_DOWNLOADS,
  contentType,
  uid,
  targetType,
});

/**
 * Compares the uid alone. The removal handler also compares `target_type`, so an entry with the
 * same uid but another target type stays.
 */
const isAbout = (entry: UnknownRecord, { uid }: PlainAction) => readRecord(entry.object).uid === uid;

const changeEntries =
  (change: (entries: readonly UnknownRecord[], action: PlainAction) => readonly UnknownRecord[]) =>
  (state: ProfileState, action: PlainAction): ProfileState => {
    // A type that was never set, or was reset to null, counts as an empty list, so `change` can
    // filter without a check.
    const held = entryOf(state.downloads, readText(action.contentType)) ?? [];
    return { ...state, downloads: withEntry(state.downloads, action.contentType, change(held, action)) };
  };

export const downloadHandlers: Handlers<ProfileState> = {
  [types.SET_DOWNLOADS]: (state, { contentType, entries }) => ({
    ...state,
    downloads: withEntry(state.downloads, contentType, entries === null ? null : readRecords(entries)),
  }),
  [types.REMOVE_ITEM_FROM_DOWNLOADS]: changeEntries((entries, action) =>
    entries.filter((entry) => !isAbout(entry, action) || entry.target_type !== action.targetType),
  ),
  ...changeDownload.on((state: ProfileState, step) => ({
    ...state,
    downloads: Object.fromEntries(
      Object.entries(state.downloads).map(([type, entries]) => [
        type,
        entries?.map((entry) => lessonDownloadItemUpdate(entry, { ...step })),
      ]),
    ),
  })),
};
