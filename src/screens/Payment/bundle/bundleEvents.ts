import { checkoutAnalytics } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import {
  ANALYTICS_PROPERTY_KEYS as KEYS,
  SEGMENT_PROPERTY_KEYS as SEG,
} from '@kovani/app/analytics/propertyKeys';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { isUpgradeFor, purchaseState } from '@kovani/app/models/learnerGoals';
import { getSubscriptionTypeText } from '@kovani/app/models/subscription/subscriptionTexts';
import { BUNDLE_TYPE } from '@kovani/app/models/subscription/subscriptionTypes';
import type User from '@kovani/app/models/User';
import { DEFAULT_EVENT_VALUE as NA } from '@kovani/app/utils/constants';
import { getCheckoutCommonEventData } from '../common/planEventData';
import type { BundleOrder } from './bundlePrices';

interface Buyer {
  readonly user: User | null;
  readonly goalUid: string;
  readonly goalName: string;
}

const orderProperties = (
  { user, goalUid, goalName }: Buyer,
  { main, addOn, plan, code, total }: BundleOrder,
) => ({
  [KEYS.PURCHASE_TYPE]: purchaseState(user, goalUid),
  [KEYS.SUBSCRIPTION_DURATION_SC]: main.duration || NA,
  [SEG.PRICE_SEG]: Math.trunc(total),
  [SEG.REFERRAL_CODE_SEG]: code.toLowerCase() || NA,
  [SEG.IS_REFERRAL_SUCCESSFUL_SEG]: code !== '',
  [KEYS.IS_UPGRADE]: isUpgradeFor(user, goalUid, main.type),
  [SEG.SUBSCRIPTION_TYPE_SEG]: getSubscriptionTypeText(addOn ? BUNDLE_TYPE : main.type),
  [KEYS.IS_COMBO]: addOn !== undefined,
  [KEYS.GOAL_UID]: goalUid || NA,
  [SEG.GOAL_NAME_SEG]: goalName || NA,
  [KEYS.LEARNER_UID_SC]: user?.uid || NA,
  [KEYS.LEARNER_USERNAME_SC]: user?.username ?? NA,
  ...getCheckoutCommonEventData(plan),
});

const getEventData = (buyer: Buyer, order: BundleOrder) => ({
  [SEG.CURRENT_SCREEN_SEG]: 'Bundle Plans Selection',
  [KEYS.USER_STATE]: buyer.user?.state || NA,
  [KEYS.IS_EMI]: false,
  [KEYS.IS_SUBSCRIPTION_ACTIVE_SC]: goalAccess(buyer.user, buyer.goalUid).hasPlan,
  ...orderProperties(buyer, order),
});

export const bundleEvents = {
  added: (buyer: Buyer, order: BundleOrder) =>
    checkoutAnalytics.sendCheckoutComboGoalAdded(getEventData(buyer, order)),
  removed: (buyer: Buyer, order: BundleOrder) =>
    checkoutAnalytics.sendCheckoutComboGoalRemoved(getEventData(buyer, order)),
  proceeded: (buyer: Buyer, order: BundleOrder) =>
    checkoutAnalytics.sendProceedToPaymentSelected(orderProperties(buyer, order)),
} as const;
