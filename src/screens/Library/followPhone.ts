import { type HostEvents, onHostEvent } from '@kovani/platform/host';
import type { Subscription } from '@kovani/platform/types';
import type { Thunk } from '../../store/requestAction';
import {
  type ProfileRootState,
  toggleBookmarkContinueWatchingCourseItem,
  toggleItemSaveFromLibrary,
  updateLessonDownloadStatus,
  updateLessonDownloadStatusInDownloads,
} from '../../store/slices/profile';
import {
  selectUser,
  toggleBookmarkCompletedCoursesItem,
  toggleBookmarkWatchHistoryItem,
  type UserRootState,
  updateLessonDownloadStatus as updateHistory,
} from '../../store/slices/user';
import { STORY_TYPES } from '../../theme/tokens/codes';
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

/** The learner saved a course on a screen of the host, or took it back. */
const followCourseSave =
  (uid = ''): Thunk<void, State> =>
  (dispatch, getState) => {
    dispatch(toggleBookmarkContinueWatchingCourseItem(uid));
    dispatch(toggleBookmarkCompletedCoursesItem(usernameIn(getState()), uid));
    dispatch(toggleItemSaveFromLibrary(STORY_TYPE_COURSE, uid, STORY_TYPE_COURSE));
  };

const followLessonSave =
  (uid = ''): Thunk<void, State> =>
  (dispatch, getState) => {
    dispatch(toggleBookmarkWatchHistoryItem(usernameIn(getState()), uid));
    dispatch(toggleItemSaveFromLibrary(STORY_TYPE_LESSON, uid, STORY_TYPE_LESSON));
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
      onHostEvent('onCourseSave', ({ courseSavedUID }) => dispatch(followCourseSave(courseSavedUID))),
      onHostEvent('onLessonSave', ({ lessonSavedUID }) => dispatch(followLessonSave(lessonSavedUID))),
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
