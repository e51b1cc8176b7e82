import type { RouteParams } from '@kovani/app/router/types';
import type { Navigation } from '../types';
import { openInHost, opens } from './opens';

const pricing = (uid: string, extraEventsData: RouteParams = {}, options: RouteParams = {}) => ({
  uid,
  ...options,
  extraEventsData,
});

const NO_EVENT_DATA: RouteParams = {};

/** The options shared by both operations that open the pre-payment step. */
const profileDefaults = {
  renew: false,
  referral: '',
  parentScreen: '',
  sourceType: '',
  extraEventsData: NO_EVENT_DATA,
  shouldSkipComboCheck: false,
  pricingUid: '',
  isReferralCodeAppliedOnSelectedPlan: false,
  isDirectNavigation: false,
  creditsApplied: false,
  subUid: '',
};
const pushedProfileDefaults = { ...profileDefaults, shouldPop: false, referralCodeForPropagation: '' };
const replacingProfileDefaults = { ...profileDefaults, isWebViewRedirectionEnabled: false };

interface BundleOptions {
  readonly referral?: string;
  readonly isReferralAppliedOnSelectedPlan?: boolean;
  readonly recommendedReferralExpVariation?: string;
  readonly maximumDiscountPercentage?: number;
  readonly referralCodeForPropagation?: string;
  readonly addOnUid?: string;
  readonly isOffersNavigation?: boolean;
}

const bundleParams = (planUid: string, uid: string, options: BundleOptions = {}) => ({
  planUid,
  uid,
  recommendedReferralExpVariation: 'Control',
  referralCodeForPropagation: '',
  ...options,
});

const replaceWithBundles = opens(
  'BundlePlansSelectionScreen',
  (...args: Parameters<typeof bundleParams>) => ({ replace: true, ...bundleParams(...args) }),
);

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
    (...args: Parameters<typeof bundleParams>) => ({
      key: `BundlePlansSelectionScreen${Date.now()}`,
      ...bundleParams(...args),
    }),
  ),
  gotoBundlePlansSelectionScreenReplace: replaceWithBundles,
  gotoBundlePlansSelectionScreenReplaceProfile: replaceWithBundles,
  gotoCompleteYourProfile: opens(
    'ProfileDetails',
    (uid: string, options: Partial<typeof pushedProfileDefaults> = {}) => ({
      key: `profile_details_${uid}`,
      uid,
      ...pushedProfileDefaults,
      ...options,
    }),
  ),
  gotoCompleteYourProfileReplace: opens(
    'ProfileDetails',
    (uid: string, options: Partial<typeof replacingProfileDefaults> = {}) => ({
      replace: true,
      uid,
      ...replacingProfileDefaults,
      ...options,
    }),
  ),
  gotoCompletePartPaymentScreen: (_navigation: Navigation, _replace: boolean, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  gotoCompletePartPaymentScreenFromPricingLanding: (_navigation: Navigation, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  gotoInvite: opens('InviteScreen', (source: string) => ({ source })),
  gotoCreditsHistory: opens('CreditsHistory', () => ({})),
};
