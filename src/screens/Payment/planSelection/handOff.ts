import type { EventProperties } from '@kovani/app/analytics/transports';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openPaymentMethods } from '../common/handOver';
import type { Offer } from './codePrices';
import { type PlanSelectionProps, readParams } from './connection';
import { shouldDirectlyGotoPaymentSelection } from './plans';

/** Takes a signed-in learner from the offer that they saw to the next step on the way to paying for it. */
export async function handOff(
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
