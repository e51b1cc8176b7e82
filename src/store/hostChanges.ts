import { onHostEvent } from '@kovani/platform/host';
import type { Subscription } from '@kovani/platform/types';
import { setMark } from './marks';
import type { Dispatch } from './requestAction';
import { followDownload } from './slices/profile/library';

/** Follows what the learner saves and downloads on the host's screens. */
export function followHostChanges(dispatch: Dispatch): readonly Subscription[] {
  // The host doesn't report whether the item was saved or unsaved.
  const toggleSaved = (uid?: string) => uid && dispatch(setMark('isSaved', uid));
  return [
    onHostEvent('onCourseSave', ({ courseSavedUID }) => toggleSaved(courseSavedUID)),
    onHostEvent('onLessonSave', ({ lessonSavedUID }) => toggleSaved(lessonSavedUID)),
    onHostEvent('onLessonDownloadStateChange', (step) => {
      const { courseUid = '', lessonUid = '', currentDownloadState = 0, previousDownloadState = 0 } = step;
      // The host also reports each percent of progress.
      if (currentDownloadState === previousDownloadState) return;
      dispatch(followDownload({ courseUid, lessonUid, currentDownloadState, previousDownloadState }));
    }),
  ];
}
