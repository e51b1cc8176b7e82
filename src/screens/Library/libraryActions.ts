/*
 * Asks the host to delete a downloaded lesson or course and updates the profile store's downloads
 * from the callback given to the host. An item without a uid is ignored.
 */
import Lesson from '@kovani/app/models/course/Lesson';
import type { Thunk } from '@kovani/app/store/requestAction';
import type { Downloadable } from '@kovani/app/store/slices/downloads';
import { storyTypeOf, updateRemoveItemFromDownloads } from '@kovani/app/store/slices/profile';
import { downloadHelper } from '@kovani/platform/host';

/** An item that isn't saved then leaves the library, too. */
export const deleteDownload =
  (item: Downloadable): Thunk<void> =>
  (dispatch) => {
    const { uid } = item;
    if (!uid) return;
    const type = storyTypeOf(item);
    // Waits for the host's callback, so a host without the delete method leaves the store as it
    // was.
    const done = () => void dispatch(updateRemoveItemFromDownloads(type, uid, type));
    if (item instanceof Lesson) downloadHelper.deleteDownloadedLesson?.(uid, done);
    else downloadHelper.deleteDownloadedCourse?.(uid, done);
  };
