import type { Navigation } from '@kovani/app/navigation/types';
import { leaveFlow } from '@kovani/app/screen-frame/leaveFlow';
import { EVENT_REFRESH_SUBJECTIVE_DATA, eventBus } from '@kovani/app/services/eventBus';
import { activity } from '@kovani/platform/host';

/** Tells the test's pages to reload, and closes the flow's screens. */
export function leaveTestFlow(navigation: Navigation, quizUid: string) {
  eventBus.publish(EVENT_REFRESH_SUBJECTIVE_DATA, quizUid);
  activity.updateTestDetailsScreen?.();
  return leaveFlow(navigation, [
    'SubjectiveTestQuestionScreen',
    'TestUploadScreen',
    'UploadPdfScreen',
    'UploadImageScreen',
  ]);
}
