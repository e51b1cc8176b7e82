/*
 * Decides whether a learner may be asked for a store review and starts the host's review flow. The
 * caller asks shouldAskForReview first, waits REVIEW_DELAY_MS, then calls the trigger, which
 * checks the time since the last request by itself.
 */
import { ANALYTICS_EVENT_NAMES } from '@kovani/app/analytics/eventNames';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { sendSegmentEvent } from '@kovani/app/analytics/transports';
import type User from '@kovani/app/models/User';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { activity, promisifyHostCall } from '@kovani/platform/host';
import { readNumber } from '@kovani/platform/read';

/** A host preference: when a review was last asked for, in milliseconds since the epoch. */
const LAST_REVIEW_REQUEST = 'last_in_app_review_request';
const REVIEW_INTERVAL_MS = 30 * DateTimeUtils.MILLI_SECONDS_PER_DAY;
const MIN_ANSWERS = 10;

export const REVIEW_DELAY_MS = 1500;

/** Only a learner who answered enough of the latest attempt is asked. */
export async function shouldAskForReview(): Promise<boolean> {
  // A missing host response is passed to readNumber as undefined.
  const response = await promisifyHostCall(activity.getSharedPreferenceInt, 'attempted_questions_count');
  return readNumber(response?.[0]) >= MIN_ANSWERS;
}

export async function triggerGoogleInAppReviewFlow(
  goal: { readonly uid?: string; readonly name?: string } | null | undefined,
  learner: User | null | undefined,
): Promise<void> {
  const response = await promisifyHostCall(activity.getSharedPreferenceString, LAST_REVIEW_REQUEST);
  const lastRequest = Number(response?.[0] || -1);
  // With nothing stored, lastRequest is -1, so the elapsed time is far over 30 days and the flow
  // runs. A request 10 days old returns here, as does a stored value that reads as 0 or isn't a
  // number.
  if (!lastRequest || Date.now() - lastRequest < REVIEW_INTERVAL_MS) return;
  activity.triggerGoogleInAppReviewFlow?.();
  sendSegmentEvent(ANALYTICS_EVENT_NAMES.EVENT_GOOGLE_PLAY_STORE_API_CALLED, {
    [KEYS.GOAL_ID]: goal?.uid ?? null,
    [KEYS.GOAL_NAME]: goal?.name ?? null,
    [KEYS.LEARNER_ID]: learner?.uid ?? null,
    [KEYS.LEARNER_USERNAME]: learner?.username ?? null,
  });
  // Stored as text, since the value is read back through the string preference. This starts the
  // next 30 days.
  activity.setSharedPreferenceString?.(LAST_REVIEW_REQUEST, String(Date.now()));
}
