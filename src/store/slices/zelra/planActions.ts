import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import * as at from '@kovani/app/services/endpoints/payments';
import { readList, readRecord } from '@kovani/platform/read';
import type { RequestAction } from '../../requestAction';
import { getRequest } from '../../sliceTools';
import * as types from './actionTypes';
import type { ReferralPlan } from './records';

const { requests } = types;

/** For requests that the checkout can do without. */
const QUIET = { hideGloabalErrorToast: true };

/** Transforms a request's response, for both the store and the caller. */
const mapResponse = (request: RequestAction, change: (result: unknown) => unknown): RequestAction => ({
  ...request,
  promise: async (client) => {
    const result = await request.promise(client);
    return { ...result, response: change(result.response) };
  },
});

// Plans and codes. Screens swap the lists with and without a code, so both must be reversed.

export function fetchGoalPricings(
  goalUid: string,
  premium = false,
  _unused = false,
  reversePlans = false,
): RequestAction {
  const fields = { uid: goalUid, reversePlans };
  const request = getRequest(requests.FETCH_GOAL_PRICINGS, at.goalPlansPath(goalUid, premium), fields);
  if (!reversePlans) return request;
  return mapResponse(request, (result) => {
    const pricing = readRecord(result);
    return { ...pricing, subscriptions: readList(pricing.subscriptions).toReversed() };
  });
}

export function validateReferralAll(
  referral: string,
  goalUid: string,
  premium = false,
  scheme = 2,
  _unused = false,
  reversePlans = false,
): RequestAction {
  const address = at.referralPlansPath(referral, goalUid, premium, scheme);
  const fields = { shouldReversePlans: reversePlans, goal: goalUid };
  const request = getRequest(requests.VALIDATE_REFERRAL_ALL, address, fields);
  // An invalid code returns an object with the reason instead of an array.
  return reversePlans
    ? mapResponse(request, (result) => (Array.isArray(result) ? result.toReversed() : result))
    : request;
}

export const clearValidateReferralAllFail = () => ({ type: types.CLEAR_VALIDATE_REFERRAL_ALL_FAIL });
export const getDefaultReferralCodeDetails = () =>
  getRequest(requests.FETCH_DEFAULT_REFERRAL, at.defaultReferralPath(), QUIET);
export const getReferralDetail = () =>
  getRequest(requests.GET_REFERRAL_DETAIL, at.referralDetailPath(), QUIET);
export const fetchCouponData = (planUid: string) =>
  getRequest(requests.GET_RENEWAL_COUPON, at.couponsPath(planUid), QUIET);
export const fetchSubscriptionVelgar = (goalUid: string) =>
  getRequest(requests.FETCH_VELGAR_PLAN, at.batchPlanPath(goalUid));
export const getUserPurchasedItems = () =>
  getRequest(requests.FETCH_PURCHASED_ITEMS, at.purchasedItemsPath(), QUIET);

/** The plan that the learner chose for the goal; the payment steps read it. */
export const setSubscriptionSelectedForGoal = (goalUid: string, plan: SubscriptionPlan) => ({
  type: types.SELECT_PLAN,
  goalUid,
  plan,
});
/** The selected plan priced with the referral code; empty without a code. */
export const setSubscriptionSelectedWithReferralCodeForGoal = (
  goalUid: string,
  plan?: ReferralPlan | null,
) => ({ type: types.SELECT_PLAN_WITH_REFERRAL, goalUid, plan });
/** Restores the plans selected in an earlier session, by goal. */
export const hydrateUserSubscriptionData = (plans: unknown) => ({
  type: types.HYDRATE_PLAN_SELECTION,
  plans,
});

// Bundles

/** Without a code, the plain add-ons can also be used as the discounted ones. */
export const fetchBundleSubscriptions = (
  planUid: string,
  referral = '',
  shouldSetSameDataInReferral = false,
) =>
  getRequest(requests.FETCH_BUNDLE_ADD_ONS, at.bundleAddOnsPath(planUid, referral), {
    planUid,
    shouldSetSameDataInReferral,
  });
export const fetchBundleSubscriptionsForReferral = (planUid: string, referral: string) =>
  getRequest(requests.FETCH_BUNDLE_ADD_ONS_REFERRAL, at.bundleAddOnsPath(planUid, referral), { planUid });
export const clearBundleAddOnReferralFail = () => ({ type: types.CLEAR_BUNDLE_ADD_ONS_REFERRAL_FAIL });
export const fetchBundleSubscriptionDetails = (goalUid: string) =>
  getRequest(requests.FETCH_GOAL_BUNDLE, at.goalBundlePath(goalUid), QUIET);
