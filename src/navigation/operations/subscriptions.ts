import type { RouteParams } from '@kovani/app/router/types';
import type { Navigation } from '../types';
import { openInHost, opens } from './opens';

const pricing = (uid: string, extraEventsData: RouteParams = {}, options: RouteParams = {}) => ({
  uid,
  ...options,
  extraEventsData,
});

/** The arguments shared by both operations that open the pre-payment step. */
type ProfileStep = [
  uid: string,
  renew?: boolean,
  referral?: string,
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

const profileStep = (...step: [...ProfileStep, ...unknown[]]) => ({
  uid: step[0],
  renew: step[1] ?? false,
  referral: step[2] ?? '',
  parentScreen: step[3] ?? '',
  sourceType: step[4] ?? '',
  extraEventsData: step[5] ?? {},
  shouldSkipComboCheck: step[6] ?? false,
  pricingUid: step[7] ?? '',
  isReferralCodeAppliedOnSelectedPlan: step[8] ?? false,
  isDirectNavigation: step[9] ?? false,
  creditsApplied: step[10] ?? false,
  subUid: step[11] ?? '',
});

/** Plans, add-ons and checkout. */
export const subscriptionOperations = {
  gotoZelraSubscriptionPricing: opens('SubscriptionPricingLandingScreen', pricing),
  gotoZelraSubscriptionPricingReplace: opens(
    'SubscriptionPricingLandingScreen',
    (...args: Parameters<typeof pricing>) => ({ ...pricing(...args), replace: true }),
  ),
  gotoZelraSubscriptionPlans: opens(
    'SubscriptionPlanSelection',
    (
      goalUid: string,
      extraEventsData: RouteParams = {},
      options: RouteParams = {},
      isOpenedFromTab = false,
    ) => ({ goalUid, ...options, extraEventsData, isOpenedFromTab }),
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
      key: `BundlePlansSelectionScreen${Date.now()}`,
      planUid,
      uid,
      referral,
      isReferralAppliedOnSelectedPlan,
      recommendedReferralExpVariation,
      maximumDiscountPercentage,
      referralCodeForPropagation,
    }),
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
    (...step: [...ProfileStep, shouldPop?: boolean, referralCodeForPropagation?: string]) => ({
      key: `profile_details_${step[0]}`,
      ...profileStep(...step),
      shouldPop: step[12] ?? false,
      referralCodeForPropagation: step[13] ?? '',
    }),
  ),
  gotoCompleteYourProfileReplace: opens(
    'ProfileDetails',
    (...step: [...ProfileStep, isWebViewRedirectionEnabled?: boolean]) => ({
      replace: true,
      ...profileStep(...step),
      isWebViewRedirectionEnabled: step[12] ?? false,
    }),
  ),
  gotoCompletePartPaymentScreen: (_navigation: Navigation, _replace: boolean, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  gotoCompletePartPaymentScreenFromPricingLanding: (_navigation: Navigation, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  gotoInvite: opens('InviteScreen', (source: string) => ({ source })),
  gotoCreditsHistory: opens('CreditsHistory', () => ({})),
};
