import type { EventProperties } from '@kovani/app/analytics/transports';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { PaymentGate } from '../common/PaymentGate';
import { openPaymentMethods } from '../common/paymentSteps';
import type { Offer } from './codePrices';
import { type PlanSelectionProps, readParams } from './planSelectionProps';
import { shouldDirectlyGotoPaymentSelection } from './plans';

/**
 * Opens the next step towards payment for a signed-in learner, with the offer that they saw. Resolves to false if it
 * opens nothing.
 */
export async function continueToPayment(
  props: PlanSelectionProps,
  { priced: plan, entry, code }: Offer,
  referralCodeForPropagation: string,
  eventData: EventProperties,
  /** Resolves to undefined if the learner stops waiting. */
  checkAddOns: (planUid: string, code: string) => Promise<boolean | undefined>,
  gate: PaymentGate,
): Promise<boolean> {
  const { navigation, goalUid, user } = props;
  const isApplied = code !== '';
  const skipsAddOns = shouldDirectlyGotoPaymentSelection(plan);
  props.setSubscriptionSelectedForGoal(goalUid, plan);
  props.setSubscriptionSelectedWithReferralCodeForGoal(goalUid, entry);

  if (!user?.state) {
    return navigationHelper.gotoCompleteYourProfile(navigation, goalUid, {
      parentScreen: 'Pricing Screen',
      sourceType: 'Proceed Button',
      extraEventsData: eventData,
      pricingUid: plan.uid,
      subUid: plan.uid,
      referral: code,
      referralCodeForPropagation,
      isReferralCodeAppliedOnSelectedPlan: isApplied,
      shouldSkipComboCheck: skipsAddOns,
      shouldPop: true,
    });
  }

  const hasAddOns = !skipsAddOns && (await checkAddOns(plan.uid, code));
  if (hasAddOns === undefined || !navigation.isFocused()) return false;
  if (!hasAddOns) {
    if (!(await gate.mayPay([{ goal: goalUid, type: plan.type }]))) return false;
    return openPaymentMethods({
      planUid: plan.uid,
      code: referralCodeForPropagation,
      goalUid,
      shouldPop: true,
    });
  }
  const { recommendedReferralExpVariation, maximumDiscountPercentage } = readParams(navigation);
  return navigationHelper.gotoBundlePlansSelectionScreen(navigation, plan.uid, goalUid, {
    referral: code,
    isReferralAppliedOnSelectedPlan: isApplied,
    recommendedReferralExpVariation,
    maximumDiscountPercentage,
    referralCodeForPropagation,
  });
}
