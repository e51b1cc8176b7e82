import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { checkoutAnalytics } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type { EventProperties } from '@kovani/app/analytics/transports';
import { isUpgradeFor, purchaseState } from '@kovani/app/models/learnerGoals';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';

type Learner = User | null | undefined;

/** Analytics for a press on a button that opens a goal's plans. */
export const purchaseDetails = (learner: Learner, goalUid: string) => ({
  [KEYS.PURCHASE_TYPE]: purchaseState(learner, goalUid),
  [KEYS.IS_UPGRADE]: isUpgradeFor(learner, goalUid, 0),
  ...checkoutAnalytics.getDefaultCheckoutStartedItems(),
});

interface Origin {
  readonly goal: { readonly uid: string; readonly name: string };
  /** The page on which the purchase begins. */
  readonly source: string;
  /** More about where the purchase began, such as the course. */
  readonly details?: EventProperties;
  /** Closes the calling screen. */
  readonly replace?: boolean;
}

/** Opens a goal's plans and records where the purchase began. */
export function openPlans(
  navigation: Navigation,
  learner: Learner,
  { goal, source, details, replace }: Origin,
) {
  const origin = {
    ...details,
    [KEYS.GOAL_ID]: goal.uid,
    [KEYS.GOAL_NAME]: goal.name,
    [KEYS.LAST_PRIMARY_SOURCE]: source,
  };
  analyticsSender.sendGetSubscriptionClickEvent(learner?.uid || '', learner?.username ?? '', origin);
  const open = replace
    ? navigationHelper.gotoZelraSubscriptionPricingReplace
    : navigationHelper.gotoZelraSubscriptionPricing;
  return open(navigation, goal.uid, origin);
}
