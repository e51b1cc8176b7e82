import type { RouteParams } from '../../router/types';
import type { Navigation } from '../types';
import { openInHost, opens } from './opens';

const pricing = (uid: string, extraEventsData: RouteParams = {}, options: RouteParams = {}) => ({
  uid,
  ...options,
  extraEventsData,
});

/** What both ways to the step before payment take; the other values follow as each needs them. */
type ProfileStep = [
  uid: string,
  renew: boolean,
  referral: string,
  parentScreen?: string,
  sourceType?: string,
  extraEventsData?: RouteParams,
  shouldSkipComboCheck?: boolean,
  pricingUid?: string,
  isReferralCodeAppliedOnSelectedPlan?: boolean,
  isDirectNavigation?: boolean,
  creditsApplied?: boolean,
  subUid?: string,
];

function profileStep(
  ...[
    uid,
    renew,
    referral,
    parentScreen = '',
    sourceType = '',
    extraEventsData = {},
    shouldSkipComboCheck = false,
    pricingUid = '',
    isReferralCodeAppliedOnSelectedPlan = false,
    isDirectNavigation = false,
    creditsApplied = false,
    subUid = '',
  ]: ProfileStep
) {
  return {
    uid,
    renew,
    referral,
    parentScreen,
    sourceType,
    extraEventsData,
    shouldSkipComboCheck,
    pricingUid,
    isReferralCodeAppliedOnSelectedPlan,
    isDirectNavigation,
    creditsApplied,
    subUid,
  };
}

/** Plans, add-ons and the way to a payment. */
export const subscriptionOperations = {
  gotoZelraSubscriptionPricing: opens('SubscriptionPricingLandingScreen', pricing),
  gotoZelraSubscriptionPricingReplace: opens(
    'SubscriptionPricingLandingScreen',
    (...args: Parameters<typeof pricing>) => ({ ...pricing(...args), replace: true }),
  ),
  gotoZelraSubscriptionPlans: opens(
    'SubscriptionPlanSelection',
    (uid: string, extraEventsData: RouteParams = {}, options: RouteParams = {}, isOpenedFromTab = false) => ({
      ...pricing(uid, extraEventsData, options),
      isOpenedFromTab,
    }),
  ),
  gotoSubscriptionBSScreen: opens(
    'SubscriptionBSScreen',
    ({ goalUid = '' }: { readonly goalUid?: string }) => ({
      goalUid,
    }),
  ),
  gotoBundlePlansSelectionScreen: opens(
    'BundlePlansSelectionScreen',
    (
      planUid: string,
      uid: string,
      referral?: string,
      isReferralAppliedOnSelectedPlan?: boolean,
      recommendedReferralExpVariation = 'Control',
      maximumDiscountPercentage?: number,
      referralCodeForPropagation = '',
    ) => ({
      planUid,
      uid,
      referral,
      isReferralAppliedOnSelectedPlan,
      recommendedReferralExpVariation,
      maximumDiscountPercentage,
      referralCodeForPropagation,
    }),
    () => `BundlePlansSelectionScreen${Date.now()}`,
  ),
  gotoBundlePlansSelectionScreenReplace: opens(
    'BundlePlansSelectionScreen',
    (
      planUid: string,
      uid: string,
      referral?: string,
      isReferralAppliedOnSelectedPlan?: boolean,
      addOnUid?: string,
      isOffersNavigation = false,
      recommendedReferralExpVariation = 'Control',
      maximumDiscountPercentage?: number,
    ) => ({
      replace: true,
      planUid,
      uid,
      referral,
      isReferralAppliedOnSelectedPlan,
      addOnUid,
      isOffersNavigation,
      recommendedReferralExpVariation,
      maximumDiscountPercentage,
    }),
  ),
  gotoBundlePlansSelectionScreenReplaceProfile: opens(
    'BundlePlansSelectionScreen',
    (
      planUid: string,
      uid: string,
      referral?: string,
      isReferralAppliedOnSelectedPlan?: boolean,
      referralCodeForPropagation = '',
    ) => ({
      replace: true,
      planUid,
      uid,
      referral,
      isReferralAppliedOnSelectedPlan,
      referralCodeForPropagation,
    }),
  ),
  gotoCompleteYourProfile: opens(
    'ProfileDetails',
    (...args: [...ProfileStep, shouldPop?: boolean, referralCodeForPropagation?: string]) => {
      const [shouldPop = false, referralCodeForPropagation = ''] = args.slice(12);
      return { ...profileStep(...args), shouldPop, referralCodeForPropagation };
    },
    ({ uid }) => `profile_details_${uid}`,
  ),
  gotoCompletePartPaymentScreen: (_navigation: Navigation, _replace: boolean, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  gotoCompletePartPaymentScreenFromPricingLanding: (_navigation: Navigation, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  gotoInvite: opens('InviteScreen', (source: string) => ({ source })),
  gotoCreditsHistory: opens('CreditsHistory', () => ({})),
};
