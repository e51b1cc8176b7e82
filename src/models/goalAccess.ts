import type { PendingPaymentStatus } from './subscription/PendingPaymentStatus';
import { FREE_TRIAL } from './subscription/subscriptionTypes';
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
  const { is_active_part_set = false, has_ongoing_cash_payment = false } = pendingPayment?.data ?? {};
  const isPaymentDue = is_active_part_set || has_ongoing_cash_payment;
  return {
    hasPlan: user?.zelraSubscriptionUids.includes(goalUid) === true,
    hasFullPlan: user?.nonTeskZelraSubscriptionIds.includes(goalUid) === true,
    isLight: user?.isTeskUser(goalUid) === true,
    isPremium: user?.isSorvexAvailableInAllSubscriptionsForGoal(goalUid) === true,
    isTrial: running?.subscription.type === FREE_TRIAL,
    isExpired,
    expiresAt: running?.expired_at ?? '',
    isPaymentDue,
    plansLabel: isPaymentDue ? 'Complete Payment' : isExpired ? 'Renew subscription' : 'View plans',
  };
}
