import type { EventProperties } from '@kovani/app/analytics/transports';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openPaymentMethods } from '../common/paymentSteps';
import type { Offer } from './codePrices';
import { type PlanSelectionProps, readParams } from './planSelectionProps';
import { shouldDirectlyGotoPaymentSelection } from './plans';

/** Opens the next step towards payment for a signed-in learner, with the offer that they saw. */
export async function continueToPayment(
  props: PlanSelectionProps,
  { priced: plan, entry, code }: Offer,
  referralCodeForPropagation: string,
  eventData: EventProperties,
  setChecking: (isChecking: boolean) => void,
) {
  const { navigation, goalUid, user } = props;
  const isApplied = code !== '';
  const skipsAddOns = shouldDirectlyGotoPaymentSelection(plan);
  props.setSubscriptionSelectedForGoal(goalUid, plan);
  props.setSubscriptionSelectedWithReferralCodeForGoal(goalUid, entry);

  if (!user?.state) {
    navigationHelper.gotoCompleteYourProfile(navigation, goalUid, {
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
    return;
  }

  setChecking(!skipsAddOns);
  const hasAddOns = !skipsAddOns && (await props.checkAddOns(plan.uid, code));
  setChecking(false);
  if (!navigation.isFocused()) return;
  if (!hasAddOns) {
    openPaymentMethods({ planUid: plan.uid, code: referralCodeForPropagation, goalUid, shouldPop: true });
    return;
  }
  const { recommendedReferralExpVariation, maximumDiscountPercentage } = readParams(navigation);
  navigationHelper.gotoBundlePlansSelectionScreen(navigation, plan.uid, goalUid, {
    referral: code,
    isReferralAppliedOnSelectedPlan: isApplied,
    recommendedReferralExpVariation,
    maximumDiscountPercentage,
    referralCodeForPropagation,
  });
}
