/*
 * Builds the parameters of the plan, profile and credit screens and opens them through `opens`,
 * while part payments go to the host. The operations that push a screen and those that replace the
 * current one share parameter builders or a base set of defaults, so a change to a shared one
 * reaches both. Where properties overlap the later one wins, so the position of each spread
 * decides whether a caller can override a value.
 */
import type { UnknownRecord } from '@kovani/platform/read';
import type { ParamsOf } from '../routeParams';
import type { Navigation } from '../types';
import { type OpenOptions, openInHost, opens } from './opens';

/**
 * `extraEventsData` follows the options, so the argument wins even when it is omitted:
 * `pricing('G1', undefined, { extraEventsData: { a: 1 } })` yields an empty record. The replacing
 * operation adds `replace: true` after this result, so the options can't undo it.
 */
const pricing = (
  uid: string,
  extraEventsData: UnknownRecord = {},
  options: OpenOptions<'SubscriptionPricingLandingScreen'> = {},
) => ({
  uid,
  ...options,
  extraEventsData,
});

/**
 * One object serves both sets of profile defaults, so it must not be mutated. The annotation gives
 * the option the type `UnknownRecord`; an inferred `{}` would also accept a string or a number.
 */
const NO_EVENT_DATA: UnknownRecord = {};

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
/**
 * Its type also lists the options that `gotoCompleteYourProfile` accepts, so a field added here
 * becomes an option there. An option passed explicitly as undefined still overrides its default.
 */
const pushedProfileDefaults = { ...profileDefaults, shouldPop: false, referralCodeForPropagation: '' };
/**
 * Does the same for `gotoCompleteYourProfileReplace`, which therefore accepts
 * `isWebViewRedirectionEnabled` but not `shouldPop`.
 */
const replacingProfileDefaults = { ...profileDefaults, isWebViewRedirectionEnabled: false };

/**
 * The options come last and override the two referral defaults. Their type leaves out both uids,
 * which are set by the arguments alone.
 */
const bundleParams = (
  planUid: string,
  uid: string,
  options: Omit<ParamsOf<'BundlePlansSelectionScreen'>, 'planUid' | 'uid'> = {},
) => ({
  planUid,
  uid,
  recommendedReferralExpVariation: 'Control',
  referralCodeForPropagation: '',
  ...options,
});

/**
 * Serves two operation names, so a change here affects both. Unlike the pushing operation, it adds
 * no `openedAt` time.
 */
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
      extraEventsData: UnknownRecord = {},
      options: OpenOptions<'SubscriptionPlanSelection'> = {},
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
    (...args: Parameters<typeof bundleParams>) => ({ openedAt: Date.now(), ...bundleParams(...args) }),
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
  // Ignores the first two arguments; they only keep the goal's uid in third place for callers.
  // `replace` therefore changes nothing.
  gotoCompletePartPaymentScreen: (_navigation: Navigation, _replace: boolean, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  // Makes the same host call, but without a `replace` argument, so the goal's uid comes second.
  gotoCompletePartPaymentScreenFromPricingLanding: (_navigation: Navigation, goalUid: string) =>
    openInHost('gotoPayInPartsActivity', goalUid, true, true),
  gotoInvite: opens('InviteScreen', (source: string) => ({ source })),
  gotoCreditsHistory: opens('CreditsHistory', () => ({})),
};
