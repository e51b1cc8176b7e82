/*
 * Sends the analytics of the scholarship card: an offer seen, a purchase begun and a retake
 * chosen. The senders build their goal properties with one helper, so the events can be compared
 * by goal.
 */
import { CHECKOUT_STARTED_SEG } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { sendSegmentEvent } from '@kovani/app/analytics/transports';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type User from '@kovani/app/models/User';
import { purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import { activity } from '@kovani/platform/host';

const SOURCE = { [KEYS.LAST_PRIMARY_SOURCE_SECTION_SC]: 'Scholarship Card' };

/**
 * An empty uid or name is sent as "NA" too, so both keys carry text.
 */
const goalOf = ({ goalUid, goalName }: Quiz) => ({
  [KEYS.GOAL_UID_SC]: goalUid || 'NA',
  [KEYS.GOAL_NAME_SC]: goalName || 'NA',
});

export const sendDstCardViewedEvent = (quiz: Quiz) =>
  sendSegmentEvent('Scholarship Test - Card Viewed', {
    ...goalOf(quiz),
    [KEYS.IS_RESUMED]: false,
    [KEYS.IS_REATTEMPT]: true,
  });

export function sendGetScholarshipEvent(quiz: Quiz, user: User | null | undefined): void {
  // Later spreads win, so a key that the purchase details also hold would replace the goal's or
  // the source's value.
  const properties = { ...goalOf(quiz), ...SOURCE, ...purchaseDetails(user, quiz.goalUid) };
  sendSegmentEvent(CHECKOUT_STARTED_SEG, properties);
  // The goal's uid is part of this event's name: for "abc" it is "Checkout- Started abc
  // Marketing". The same properties go to both events and to the host's two optional trackers.
  sendSegmentEvent(`Checkout- Started ${quiz.goalUid} Marketing`, properties);
  activity.sendAddToCartToAppsFlyer?.(properties);
  activity.sendAddToCartToFacebook?.(properties);
}

export const sendReattemptTestEvent = (quiz: Quiz) =>
  sendSegmentEvent('Scholarship Test - Reattempt Clicked', {
    ...goalOf(quiz),
    ...SOURCE,
    [KEYS.IS_SUBSCRIPTION_ACTIVE_SC]: false,
    [KEYS.SUBSCRIPTION_DURATION_SC]: 'NA',
    [KEYS.SUBSCRIPTION_END_DATE_SC]: 'NA',
    [KEYS.IS_REATTEMPT]: true,
  });
