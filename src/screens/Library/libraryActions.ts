import type Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import type { SuccessAction, Thunk } from '@kovani/app/store/requestAction';
import {
  type LibraryType,
  library,
  setUpDownloadedContent,
  updateRemoveItemFromDownloads,
  updateRemoveItemFromLibrary,
} from '@kovani/app/store/slices/profile';
import { selectLaunchProperties, type UserRootState } from '@kovani/app/store/slices/user';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import { DOWNLOAD_STATES, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { downloadHelper } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readList } from '@kovani/platform/read';

const { STORY_TYPE_COURSE, STORY_TYPE_LESSON } = STORY_TYPES;
const { DOWNLOADED, DOWNLOADING, QUEUED } = DOWNLOAD_STATES;

export type LibraryItem = Course | Lesson;

const describeItem = (item: LibraryItem) => ({
  uid: item.uid ?? '',
  isSaved: item.isSaved,
  type: item instanceof Lesson ? STORY_TYPE_LESSON : STORY_TYPE_COURSE,
});

function isOnPhone(item: LibraryItem): boolean {
  if (!(item instanceof Lesson)) return item.downloadedCount > 0;
  return [DOWNLOADED, DOWNLOADING, QUEUED].some((state) => state === item.downloadState);
}

/** Loads downloaded courses, lessons or both from the host. */
export const fetchDownloadedContent =
  (type: LibraryType, subscriptionOnly = false): Thunk<Promise<void>> =>
  (dispatch) => {
    const keep = (...lists: readonly unknown[]) =>
      void dispatch(setUpDownloadedContent(lists.flatMap(readList), type));
    if (type === STORY_TYPE_COURSE) return nativeHelper.getDownloadCourses(subscriptionOnly, keep);
    if (type === STORY_TYPE_LESSON) return nativeHelper.getDownloadedLessons(subscriptionOnly, keep);
    return nativeHelper.getCombinedDownloadLessonsAndCourses(subscriptionOnly, keep);
  };

/** Reloads a library section and its downloads. Existing rows stay until the response arrives. */
export const reloadLibrary =
  (type: LibraryType): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch, getState, screenKey) => {
    await dispatch(fetchDownloadedContent(type));
    return library.refresh(type)(dispatch, getState, screenKey);
  };

export function startDownload(item: LibraryItem): void {
  const { uid } = describeItem(item);
  // The host reports progress through events, so the callback is unused.
  const done = () => {};
  if (item instanceof Lesson) downloadHelper.downloadLesson?.(uid, done);
  else downloadHelper.downloadCourse?.(uid, done);
}

/** An item that isn't saved is also removed from the library. */
export const deleteDownload =
  (item: LibraryItem): Thunk<void> =>
  (dispatch) => {
    const { uid, type, isSaved } = describeItem(item);
    const done = () => {
      dispatch(updateRemoveItemFromDownloads(type, uid, type));
      if (!isSaved) dispatch(updateRemoveItemFromLibrary(type, uid, type));
    };
    if (item instanceof Lesson) downloadHelper.deleteDownloadedLesson?.(uid, done);
    else downloadHelper.deleteDownloadedCourse?.(uid, done);
  };

/** The host stores the saved flag with the download, for offline use. */
function updateSavedFlagInHost(item: LibraryItem, isSaved: boolean): void {
  const { uid } = describeItem(item);
  if (item instanceof Lesson) nativeHelper.updateLessonInDB(uid, isSaved);
  else nativeHelper.updateCourseInDB(uid, isSaved);
}

/** Saves or unsaves an item. Does nothing if the learner has no goal. */
export const toggleSave =
  (item: LibraryItem): Thunk<Promise<void>, UserRootState> =>
  async (dispatch, getState, screenKey) => {
    const { type, ...saved } = describeItem(item);
    if (!selectLaunchProperties(getState()).user_default_goal_id) return;
    const answer = await dispatch({ ...toggleBookmarkItem(saved, type), screenKey });
    if (answer) updateSavedFlagInHost(item, !item.isSaved);
  };

/** Each learner's items with a save request in flight; further taps on them are ignored. */
const pendingSaves = new Set<string>();

/** Saves or unsaves a row of the library. An unsaved item leaves it, unless it has downloads. */
export const toggleSaveInLibrary =
  (item: LibraryItem): Thunk<Promise<void>, UserRootState> =>
  async (dispatch, getState, screenKey) => {
    const { type, ...saved } = describeItem(item);
    const { uid, isSaved } = saved;
    const pendingSave = `${selectLearnerUid(getState())} ${uid}`;
    if (pendingSaves.has(pendingSave)) return;
    pendingSaves.add(pendingSave);
    const answer = await dispatch({ ...toggleBookmarkItem(saved, type), screenKey });
    pendingSaves.delete(pendingSave);
    if (!answer) return;
    if (isSaved && !isOnPhone(item)) dispatch(updateRemoveItemFromLibrary(type, uid, type));
    else updateSavedFlagInHost(item, !isSaved);
  };
