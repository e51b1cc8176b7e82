import { IS_INAPP_REVIEW_REQUESTED, storage } from '@kovani/app/services/storage';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { activity } from '@kovani/platform/host';

/** Asks for a store review, once on this phone. */
function requestInAppReview() {
  storage.change(IS_INAPP_REVIEW_REQUESTED, (requested) => {
    if (!requested) activity.triggerGoogleInAppReviewFlow?.();
    return 'yes';
  });
}

/** Call it when the host has been asked to open its feedback page, which puts the app in the background. */
export function requestReviewAfterFeedback() {
  if (!activity.gotoClassFeedbackScreen) return requestInAppReview();
  const subscription = onAppStateChange((state) => {
    if (state !== 'active') return;
    subscription.remove();
    requestInAppReview();
  });
}
