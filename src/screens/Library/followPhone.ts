import type { Thunk } from '@kovani/app/store/requestAction';
import {
  type ProfileRootState,
  toggleBookmarkContinueWatchingCourseItem,
  toggleItemSaveFromDownloads,
  toggleItemSaveFromLibrary,
  updateLessonDownloadStatus,
  updateLessonDownloadStatusInDownloads,
} from '@kovani/app/store/slices/profile';
import {
  selectUser,
  toggleBookmarkCompletedCoursesItem,
  toggleBookmarkWatchHistoryItem,
  type UserRootState,
  updateLessonDownloadStatus as updateHistory,
} from '@kovani/app/store/slices/user';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { type HostEvents, onHostEvent } from '@kovani/platform/host';
import type { Subscription } from '@kovani/platform/types';
import { knownDownloads } from './libraryActions';

const { STORY_TYPE_COURSE, STORY_TYPE_LESSON } = STORY_TYPES;

type State = ProfileRootState & UserRootState;

const usernameIn = (state: State) => selectUser(state)?.username ?? '';

/** One lesson has moved from one download state to another. */
const followDownload =
  (step: HostEvents['onLessonDownloadStateChange']): Thunk<void, State> =>
  (dispatch, getState) => {
    const { courseUid = '', lessonUid = '', currentDownloadState = 0, previousDownloadState = 0 } = step;
    const change = [courseUid, lessonUid, currentDownloadState, previousDownloadState] as const;
    for (const list of [STORY_TYPE_COURSE, STORY_TYPE_LESSON, 'continue_watching'] as const) {
      dispatch(updateLessonDownloadStatus(...change, list));
    }
    for (const type of knownDownloads(getState())) {
      dispatch(updateLessonDownloadStatusInDownloads(...change, type));
    }
    dispatch(updateHistory(...change, usernameIn(getState())));
  };

/** The learner saved a course or lesson on a screen of the host, or took it back. */
const followSave =
  (type: typeof STORY_TYPE_COURSE | typeof STORY_TYPE_LESSON, uid = ''): Thunk<void, State> =>
  (dispatch, getState) => {
    const username = usernameIn(getState());
    if (type === STORY_TYPE_COURSE) {
      dispatch(toggleBookmarkContinueWatchingCourseItem(uid));
      dispatch(toggleBookmarkCompletedCoursesItem(username, uid));
    } else {
      dispatch(toggleBookmarkWatchHistoryItem(username, uid));
    }
    dispatch(toggleItemSaveFromLibrary(type, uid, type));
    for (const held of knownDownloads(getState())) dispatch(toggleItemSaveFromDownloads(uid, held));
  };

let followers = 0;
let subscriptions: readonly Subscription[] = [];

/**
 * Keeps the library's lists in step with what the host's screens and downloads change, until it is removed.
 * Screens of the library lie above one another and share their lists, so each event counts once for them all.
 */
export const followPhone = (): Thunk<Subscription, State> => (dispatch) => {
  if (followers === 0) {
    subscriptions = [
      onHostEvent('onLessonDownloadStateChange', (step) => dispatch(followDownload(step))),
      onHostEvent('onCourseSave', ({ courseSavedUID }) =>
        dispatch(followSave(STORY_TYPE_COURSE, courseSavedUID)),
      ),
      onHostEvent('onLessonSave', ({ lessonSavedUID }) =>
        dispatch(followSave(STORY_TYPE_LESSON, lessonSavedUID)),
      ),
    ];
  }
  followers += 1;
  return {
    remove() {
      followers -= 1;
      if (followers === 0) for (const subscription of subscriptions) subscription.remove();
    },
  };
};
