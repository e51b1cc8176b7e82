/*
 * Passes the host's save and download events on to the profile and user slices, so that lists
 * drawn from either of them agree. One set of host listeners serves all callers: the first
 * subscription adds it and the last removal takes it away, tracked by a count that the whole
 * module shares. Each event becomes a thunk that sends one update per list that may hold the item.
 */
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

/**
 * Gives '' when there is no user, so the history updates still get a text.
 */
const usernameIn = (state: State) => selectUser(state)?.username ?? '';

/** A lesson's download state changed. */
const applyDownloadChange =
  (step: HostEvents['onLessonDownloadStateChange']): Thunk<void, State> =>
  (dispatch, getState) => {
    // The event's fields may be missing. Defaults let each update below take the same four values
    // in the same order.
    const { courseUid = '', lessonUid = '', currentDownloadState = 0, previousDownloadState = 0 } = step;
    const change = [courseUid, lessonUid, currentDownloadState, previousDownloadState] as const;
    // The same lesson can be in several lists, and each is updated by its own name.
    for (const list of [STORY_TYPE_COURSE, STORY_TYPE_LESSON, 'continue_watching'] as const) {
      dispatch(updateLessonDownloadStatus(...change, list));
    }
    for (const type of knownDownloads(getState())) {
      dispatch(updateLessonDownloadStatusInDownloads(...change, type));
    }
    dispatch(updateHistory(...change, usernameIn(getState())));
  };

/** A course or lesson was saved or unsaved on a host screen. */
const applySaveChange =
  (type: typeof STORY_TYPE_COURSE | typeof STORY_TYPE_LESSON, uid = ''): Thunk<void, State> =>
  (dispatch, getState) => {
    // The event brings a uid but no new saved state, so the updates are toggles and have to run
    // once per event.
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

/**
 * Kept outside the function because stacked screens must see the same count and listeners.
 */
let subscriberCount = 0;
let subscriptions: readonly Subscription[] = [];

/**
 * Keeps the library's lists in sync with the host's save and download events until the subscription is
 * removed. Stacked library screens share their lists, so each event is applied only once.
 */
export const subscribeToHostChanges = (): Thunk<Subscription, State> => (dispatch) => {
  // Only the step from 0 to 1 adds listeners. With two stacked screens the count goes 1, 2, then 1
  // when the upper one closes, which keeps the listeners, and 0 when the lower one does, which
  // removes them.
  if (subscriberCount === 0) {
    subscriptions = [
      onHostEvent('onLessonDownloadStateChange', (step) => dispatch(applyDownloadChange(step))),
      onHostEvent('onCourseSave', ({ courseSavedUID }) =>
        dispatch(applySaveChange(STORY_TYPE_COURSE, courseSavedUID)),
      ),
      onHostEvent('onLessonSave', ({ lessonSavedUID }) =>
        dispatch(applySaveChange(STORY_TYPE_LESSON, lessonSavedUID)),
      ),
    ];
  }
  subscriberCount += 1;
  return {
    remove() {
      // Each caller must remove its subscription exactly once, as every call lowers the shared
      // count.
      subscriberCount -= 1;
      if (subscriberCount === 0) for (const subscription of subscriptions) subscription.remove();
    },
  };
};
