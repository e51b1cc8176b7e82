import { IS_INAPP_REVIEW_REQUESTED, storage } from '@kovani/app/services/storage';
import { activity } from '@kovani/platform/host';

/** Asks for a store review, once on this phone. */
export function requestInAppReview(): void {
  if (!activity.triggerGoogleInAppReviewFlow) return;
  storage.change(IS_INAPP_REVIEW_REQUESTED, (requested) => {
    if (!requested) activity.triggerGoogleInAppReviewFlow?.();
    return 'yes';
  });
}
