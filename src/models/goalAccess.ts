import { type PendingPaymentStatus, unfinishedPayment } from './subscription/PendingPaymentStatus';
import { isRunning } from './subscription/SubscriptionEntry';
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
  const isPaymentDue = unfinishedPayment(pendingPayment) !== undefined;
  const plans = (user?.allLatestSubscriptionsTypeWise ?? []).filter(
    (entry) => entry.subscription.value.uid === goalUid,
  );
  // After an upgrade, the light edition runs on beside the higher one.
  const editions = plans.filter(isRunning).map((entry) => entry.subscription.type);
  const hasPlan = editions.length > 0;
  const isExpired = plans.length > 0 && !hasPlan;
  const hasFullPlan = editions.some((type) => type !== TESK_TYPE);
  return {
    hasPlan,
    hasFullPlan,
    isLight: hasPlan && !hasFullPlan,
    isPremium: user?.isSorvexAvailableInAllSubscriptionsForGoal(goalUid) === true,
    isTrial: running?.subscription.type === FREE_TRIAL,
    isExpired,
    expiresAt: running?.expired_at ?? '',
    isPaymentDue,
    plansLabel: isPaymentDue ? 'Complete Payment' : isExpired ? 'Renew subscription' : 'View plans',
  };
}
