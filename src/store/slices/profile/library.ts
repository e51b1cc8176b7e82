import Course from '@kovani/app/models/course/Course';
import CourseList from '@kovani/app/models/course/CourseList';
import Lesson from '@kovani/app/models/course/Lesson';
import * as api from '@kovani/app/services/endpoints/library';
import { DOWNLOAD_STATES, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { memoizeLast } from '@kovani/app/utils/memoizeLast';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readList, readNumber, readRecord, readRecords, type UnknownRecord } from '@kovani/platform/read';
import type { StateFromReducersMapObject } from 'redux';
import { defineAction, defineRequest } from '../../defineRequest';
import type { DownloadStep } from '../../downloadCounters';
import {
  type ListFlags,
  mapRows,
  type PagedListsRootState,
  pagedList,
  restoreRow,
} from '../../lists/pagedList';
import { isChanging, type MarksRootState, onMarkSet, selectMarked } from '../../marks';
import type { SuccessAction, Thunk } from '../../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';
import {
  changeDownload,
  type Downloadable,
  type DownloadsRootState,
  forgetDownload,
  isDownloadable,
  isNextStep,
  noteDownloads,
  selectAllDownloaded,
} from '../downloads';
import { changeListSave } from '../lists';
import { changeItem, changeItemWithoutGoal } from '../userFeed/bookmarks';

const { STORY_TYPE_COURSE, STORY_TYPE_LESSON, STORY_TYPE_LIST } = STORY_TYPES;
const { DOWNLOADED, DOWNLOADING, QUEUED } = DOWNLOAD_STATES;

/** A library list's filter: one story type, or all. */
export type LibraryType = number | 'all';

type LibraryItem = Downloadable | CourseList;

/** The type of a course or a lesson in the library. */
export const storyTypeOf = (item: Downloadable) =>
  item instanceof Lesson ? STORY_TYPE_LESSON : STORY_TYPE_COURSE;

/** Reads a saved item or a download. The library has no other types. */
function readItem({ target_type, object }: UnknownRecord, more: object): LibraryItem | undefined {
  const record = { ...readRecord(object), ...more };
  const type = readNumber(target_type);
  if (type === STORY_TYPE_COURSE) return new Course(record);
  if (type === STORY_TYPE_LESSON) return new Lesson(record);
  return type === STORY_TYPE_LIST ? new CourseList(record) : undefined;
}

// Saved items

const removeItem = defineAction<{ type: LibraryType; uid: string }>('profile/REMOVE_ITEM_FROM_LIBRARY');
export const updateRemoveItemFromLibrary = (type: LibraryType, uid: string, _targetType: number) =>
  removeItem({ type, uid });

const pageSizeOf = (type: LibraryType) => (type === STORY_TYPE_COURSE || type === STORY_TYPE_LESSON ? 10 : 6);

export const library = pagedList({
  name: 'library',
  request: 'profile/LOAD_LIBRARY',
  url: (type: LibraryType) => api.savedItemsPath(type === 'all' ? '' : type, pageSizeOf(type)),
  key: String,
  readRow: (row) => readItem(row, { bookmarked: true, bookmarked_at: row.bookmarked_at }),
  resetType: 'profile/RESET_LIBRARY',
}).updateOn({
  // After a save, the first page is due again when the learner next sees the list.
  ...changeItem.on({ success: (list, { targetType }) => withoutAge(list, targetType) }),
  ...changeItemWithoutGoal.on({ success: (list, { targetType }) => withoutAge(list, targetType) }),
  ...changeListSave.on({ success: (list) => withoutAge(list, STORY_TYPE_LIST) }),
  ...onMarkSet((list, flag) => (flag === 'isSaved' ? withoutAge(list) : list)),
  ...removeItem.on((list, { type, uid }) =>
    list.args[0] === type ? mapRows(list, (item) => (item.uid === uid ? undefined : item)) : list,
  ),
});

/** Marks the list as old if it holds items of the type, or whatever it holds. */
function withoutAge<List extends { readonly args: readonly [LibraryType]; readonly requestedAt?: number }>(
  list: List,
  type?: number,
): List {
  const isConcerned = type === undefined || list.args[0] === 'all' || list.args[0] === type;
  return isConcerned ? { ...list, requestedAt: undefined } : list;
}

// Downloads

function readDownloads(entries: readonly unknown[]): readonly Downloadable[] {
  // The host's records know of every save until now, like those of a response.
  const dataKey = `downloads__${Date.now()}__0`;
  return readRecords(entries)
    .map((entry) => readItem(entry, { dataKey }))
    .filter(isDownloadable);
}

/** Stores the downloads of one type as the host app lists them. */
export const setUpDownloadedContent = (entries: readonly unknown[], contentType: LibraryType) =>
  noteDownloads({ contentType, items: readDownloads(entries) });
export const resetDownloads = defineAction<LibraryType>('profile/RESET_DOWNLOADS');

/** Asks the host for downloaded courses, lessons or both. */
function askForDownloads(
  type: LibraryType,
  subscriptionOnly: boolean,
  take: (entries: readonly unknown[]) => void,
): Promise<void> {
  const takeAll = (...lists: readonly unknown[]) => take(lists.flatMap(readList));
  if (type === STORY_TYPE_COURSE) return nativeHelper.getDownloadCourses(subscriptionOnly, takeAll);
  if (type === STORY_TYPE_LESSON) return nativeHelper.getDownloadedLessons(subscriptionOnly, takeAll);
  return nativeHelper.getCombinedDownloadLessonsAndCourses(subscriptionOnly, takeAll);
}

/** Loads the downloads that a page lists. */
export const fetchDownloadedContent =
  (type: LibraryType, subscriptionOnly = false): Thunk<Promise<void>> =>
  (dispatch) =>
    askForDownloads(type, subscriptionOnly, (entries) => dispatch(setUpDownloadedContent(entries, type)));

const markAsAsked = defineAction<LibraryType>('profile/ASK_FOR_DOWNLOADS');

/** Loads the downloads of a type once, for all cards. The host's events keep them current. */
export const expectDownloads =
  (type: LibraryType): Thunk<void, Root> =>
  (dispatch, getState) => {
    if (entryOf(getState().profile.hasAskedForDownloads, String(type))) return;
    dispatch(markAsAsked(type));
    askForDownloads(type, false, (entries) => {
      // A page may list only those of the subscription.
      const isListed = entryOf(getState().profile.downloads, String(type)) !== undefined;
      dispatch(noteDownloads({ items: readDownloads(entries), contentType: isListed ? undefined : type }));
    });
  };

/** Takes a lesson's step. If it doesn't follow on what is known, the phone's own records tell. */
export const followDownload =
  (step: DownloadStep): Thunk<void, DownloadsRootState> =>
  (dispatch, getState) => {
    const isNext = isNextStep(getState(), step);
    dispatch(changeDownload(step));
    if (isNext) return;
    askForDownloads('all', false, (entries) => {
      const items = readDownloads(entries).filter(
        ({ uid }) => uid === step.lessonUid || uid === step.courseUid,
      );
      dispatch(noteDownloads({ items }));
    });
  };

/** The item's downloads were deleted from the phone. */
export const updateRemoveItemFromDownloads = (_contentType: LibraryType, uid: string, _targetType: number) =>
  forgetDownload(uid);
export { updateRemoveItemFromDownloads as updateDownloadState };

/** Takes the phone's downloaded courses, in the form of `setUpDownloadedContent`. */
export const updateContinueWatchingDownloadStatus = (entries: readonly unknown[] | null | undefined) =>
  noteDownloads({ items: readRecords(entries).map(({ object }) => new Course(object)) });

export const libraryFields = {
  /** By type. */
  hasAskedForDownloads: reducerOf<ByKey<boolean>>(
    {},
    markAsAsked.on((types, type) => withEntry(types, type, true)),
  ),
  /** What the phone has downloaded, by type; null after a reset. */
  downloads: reducerOf<ByKey<readonly Downloadable[] | null>>(
    {},
    {
      ...noteDownloads.on((lists, { contentType, items }) =>
        contentType === undefined ? lists : withEntry(lists, contentType, items),
      ),
      ...forgetDownload.on((lists, deleted) =>
        Object.fromEntries(
          Object.entries(lists).map(([type, items]) => [type, items?.filter(({ uid }) => uid !== deleted)]),
        ),
      ),
      ...resetDownloads.on((lists, type) => withEntry(lists, type, null)),
    },
  ),
};

// Saved items and downloads in one list

interface Root extends PagedListsRootState, DownloadsRootState, MarksRootState {
  readonly profile: StateFromReducersMapObject<typeof libraryFields>;
}

/** The downloads of one type; undefined until loaded. */
export function selectDownloads(state: Root, type: LibraryType): readonly Downloadable[] | undefined {
  const items = entryOf(state.profile.downloads, String(type));
  return items ? selectAllDownloaded(state, items) : undefined;
}

/** In Unix seconds; 0 if it isn't saved. */
const savedAt = memoizeLast(({ bookmarkedAt }: Downloadable) =>
  bookmarkedAt ? DateTimeUtils.getMillisFromIso(bookmarkedAt) / 1000 || 0 : 0,
);

const downloadedAt = (item: Downloadable) =>
  readNumber(item instanceof Lesson ? item.downloadTimeStamp : item.latestDownloadTimeStamp);

/**
 * Merges saved items and downloads, newest first by save or download time. While there are more pages, downloads
 * older than the last saved item are held back.
 */
export function mergeLibraryAndDownload(
  saved: readonly Downloadable[],
  downloads: readonly Downloadable[],
  hasMore: boolean,
  type: LibraryType,
): readonly Downloadable[] {
  const savedUids = new Set(saved.map(({ uid }) => uid));
  const last = saved.at(-1);
  const oldest = hasMore && last ? savedAt(last) : 0;
  // Lessons that are only downloaded show among the lessons, and where there is nothing else.
  const isWanted = (item: Downloadable) => type !== 'all' || !last || item.isSaved || item instanceof Course;
  const others = downloads.filter(
    (item) => !savedUids.has(item.uid) && isWanted(item) && downloadedAt(item) >= oldest,
  );
  return [...saved, ...others]
    .map((item) => ({ item, time: Math.max(savedAt(item), downloadedAt(item)) }))
    .sort((one, other) => other.time - one.time)
    .map(({ item }) => item);
}

type LibraryList = ReturnType<typeof library.select>;

function isOnPhone(item: LibraryItem): boolean {
  if (item instanceof CourseList) return false;
  if (!(item instanceof Lesson)) return item.downloadedCount > 0;
  return [DOWNLOADED, DOWNLOADING, QUEUED].some((state) => state === item.downloadState);
}

/**
 * The rows without those that the learner has unsaved, except downloads. While the server hasn't confirmed it, a row
 * stays, so that a second tap can undo the first.
 */
const withoutUnsaved = memoizeLast(
  (items: readonly LibraryItem[], marks: MarksRootState['marks']): readonly LibraryItem[] => {
    const isKept = (item: LibraryItem) =>
      selectMarked({ marks }, item).isSaved || isChanging({ marks }, item, 'isSaved') || isOnPhone(item);
    return items.every(isKept) ? items : items.filter(isKept);
  },
);

const withDownloads = memoizeLast(
  (
    list: LibraryList,
    saved: LibraryList['results'],
    downloads: readonly Downloadable[],
    type: LibraryType,
  ) => ({
    ...list,
    results: mergeLibraryAndDownload(saved.filter(isDownloadable), downloads, Boolean(list.next), type),
  }),
);

const NO_DOWNLOADS: readonly Downloadable[] = [];

/** The saved courses and lessons, with the phone's downloads among them. */
export function selectLibrary(state: Root, type: LibraryType) {
  const list = library.select(state, type);
  // Without a page, the list shows why.
  const downloads = (list.pageCount > 0 && selectDownloads(state, type)) || NO_DOWNLOADS;
  const saved = withoutUnsaved(selectAllDownloaded(state, list.results), state.marks);
  return withDownloads(list, saved, downloads, type);
}

const listsOnly = memoizeLast((list: LibraryList, saved: LibraryList['results']) => ({
  ...list,
  results: saved.filter((item) => item instanceof CourseList),
}));

/** The saved lists of courses. */
export function selectLibraryLists(state: PagedListsRootState & MarksRootState) {
  const list = library.select(state, STORY_TYPE_LIST);
  return listsOnly(list, withoutUnsaved(list.results, state.marks));
}

// Continue watching

interface Removal {
  readonly courseUid: string;
  /** The row and its position, to restore it on failure. */
  readonly course: Course | undefined;
  readonly index: number;
}

const removeStarted = defineRequest('profile/DISCONTINUE', {
  url: (_removal: Removal) => api.discontinuePath(),
  body: ({ courseUid }) => ({ course_uid: courseUid }),
  confirm: 'unnecessary',
});

export const continueWatching = pagedList({
  name: 'continueWatching',
  request: 'profile/LOAD_CONTINUE_WATCHING_FEED',
  url: api.continueWatchingCoursesPath,
  key: () => 'continue_watching',
  readRow: (row) => new Course(row),
  resetType: 'profile/RESET_CONTINUE_WATCHING_FEED',
}).updateOn({
  ...removeStarted.on({
    request: (list, { courseUid }) =>
      mapRows(list, (course) => (course.uid === courseUid ? undefined : course)),
    failure: (list, { course, index }) => restoreRow(list, course, index),
  }),
});

/** Takes a course out of the list. */
export const discontinue =
  (courseUid: string): Thunk<Promise<SuccessAction | undefined>, PagedListsRootState> =>
  (dispatch, getState, screenKey) => {
    const { results } = continueWatching.select(getState());
    const index = results.findIndex(({ uid }) => uid === courseUid);
    return dispatch({ ...removeStarted({ courseUid, course: results[index], index }), screenKey });
  };

// Agreed names (see `ListFlags`)
export const getLibrary = (type: LibraryType = 'all', ...flags: ListFlags) => library.get(flags, type);
export const resetLibrary = library.reset;
export const getContinueWatchingCourses = (...flags: ListFlags) => continueWatching.get(flags);
export const resetContinueWatching = continueWatching.reset;
