import { type PendingPaymentStatus, unfinishedPayment } from './subscription/PendingPaymentStatus';
import { FREE_TRIAL, TESK_TYPE } from './subscription/subscriptionTypes';
import type User from './User';

/** The learner's access to a goal, computed the same way for all screens. */
export interface GoalAccess {
  /** A plan is active, of whichever edition. */
  readonly hasPlan: boolean;
  /** A plan above the light edition is active. */
  readonly hasFullPlan: boolean;
  readonly isLight: boolean;
  readonly isPremium: boolean;
  readonly isTrial: boolean;
  readonly isExpired: boolean;
  /** When the active plan expires; empty if there is none. */
  readonly expiresAt: string;
  readonly isPaymentDue: boolean;
  /** The label of the button that opens the plans. */
  readonly plansLabel: string;
}

export function goalAccess(
  user: User | null | undefined,
  goalUid: string,
  pendingPayment?: PendingPaymentStatus,
): GoalAccess {
  const running = user?.getSubscriptionDetailsForGoal(goalUid);
  const isExpired = user?.expiredSubscriptionGoalIds.includes(goalUid) === true;
  const isPaymentDue = unfinishedPayment(pendingPayment) !== undefined;
  // After an upgrade, the light edition runs on beside the higher one.
  const editions = (user?.allLatestSubscriptionsTypeWise ?? [])
    .filter((entry) => entry.time_remaining > 0 && entry.subscription.value.uid === goalUid)
    .map((entry) => entry.subscription.type);
  const hasFullPlan = editions.some((type) => type !== TESK_TYPE);
  return {
    hasPlan: user?.zelraSubscriptionUids.includes(goalUid) === true,
    hasFullPlan,
    isLight: editions.length > 0 && !hasFullPlan,
    isPremium: user?.isSorvexAvailableInAllSubscriptionsForGoal(goalUid) === true,
    isTrial: running?.subscription.type === FREE_TRIAL,
    isExpired,
    expiresAt: running?.expired_at ?? '',
    isPaymentDue,
    plansLabel: isPaymentDue ? 'Complete Payment' : isExpired ? 'Renew subscription' : 'View plans',
  };
}
