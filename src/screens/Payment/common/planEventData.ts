import { checkoutAnalytics } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import { datesOf } from '@kovani/app/models/subscription/planPrices';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { getBusinessPlatform } from '@kovani/app/models/subscription/subscriptionTexts';

/** The properties that every checkout event has about a plan. */
export function getCheckoutCommonEventData(plan: SubscriptionPlan | undefined, price = plan?.price) {
  const dates = plan && datesOf(plan);
  return checkoutAnalytics.getAdditionalPaymentsCommonProperties(
    getBusinessPlatform(plan?.type),
    price ? Math.trunc(price) : null,
    plan?.content_type_id,
    plan?.uid,
    plan?.title || null,
    dates?.start || null,
    dates?.end || null,
  );
}
