import type { Navigation } from '@kovani/app/navigation/types';
import { leaveFlow } from '@kovani/app/screen-frame/leaveFlow';
import { EVENT_REFRESH_SUBJECTIVE_DATA, eventBus } from '@kovani/app/services/eventBus';
import { activity } from '@kovani/platform/host';
import { showToast } from '@kovani/platform/ui/toast';

/** For answers that have arrived from nobody knows which phone. This one's photos stay on it. */
export function leaveHandedIn(navigation: Navigation, quizUid: string) {
  showToast('Your answers have been handed in, from this phone or another one.', { duration: 'long' });
  return leaveTestFlow(navigation, quizUid);
}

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
