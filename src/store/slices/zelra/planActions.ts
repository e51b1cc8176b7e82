import type { SubscriptionPlan } from '@kovani/app/models/SubscriptionPlan';
import * as at from '@kovani/app/services/endpoints/payments';
import { readList, readRecord } from '@kovani/platform/read';
import type { RequestAction } from '../../requestAction';
import { getRequest } from '../../sliceTools';
import * as types from './actionTypes';
import type { ReferralPlan } from './records';

const { requests } = types;

/** The request with its answer changed, for the store as for whoever waits for it. */
const withAnswer = (request: RequestAction, change: (answer: unknown) => unknown): RequestAction => ({
  ...request,
  promise: async (client) => {
    const answer = await request.promise(client);
    return { ...answer, response: change(answer.response) };
  },
});

// Plans and codes. Screens show the plans with and without a code in each other's place, so both lists turn.

export function fetchGoalPricings(
  goalUid: string,
  premium = false,
  _unused = false,
  reversePlans = false,
): RequestAction {
  const fields = { uid: goalUid, reversePlans };
  const request = getRequest(requests.FETCH_GOAL_PRICINGS, at.goalPlansPath(goalUid, premium), fields);
  if (!reversePlans) return request;
  return withAnswer(request, (answer) => {
    const pricing = readRecord(answer);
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
  // A code that is not valid comes back as a record with the reason.
  return reversePlans
    ? withAnswer(request, (answer) => (Array.isArray(answer) ? answer.toReversed() : answer))
    : request;
}

export const clearValidateReferralAllFail = () => ({ type: types.CLEAR_VALIDATE_REFERRAL_ALL_FAIL });
export const getDefaultReferralCodeDetails = () =>
  getRequest(requests.FETCH_DEFAULT_REFERRAL, at.defaultReferralPath());
export const getReferralDetail = () => getRequest(requests.GET_REFERRAL_DETAIL, at.referralDetailPath());
export const fetchCouponData = (planUid: string) =>
  getRequest(requests.GET_RENEWAL_COUPON, at.couponsPath(planUid));
export const fetchSubscriptionVelgar = (goalUid: string) =>
  getRequest(requests.FETCH_VELGAR_PLAN, at.batchPlanPath(goalUid));
export const getUserPurchasedItems = () =>
  getRequest(requests.FETCH_PURCHASED_ITEMS, at.purchasedItemsPath());

/** The plan that the learner chose for the goal; the payment steps read it. */
export const setSubscriptionSelectedForGoal = (goalUid: string, plan: SubscriptionPlan) => ({
  type: types.SELECT_PLAN,
  goalUid,
  plan,
});
/** The same plan as the learner's code prices it; nothing without a code. */
export const setSubscriptionSelectedWithReferralCodeForGoal = (
  goalUid: string,
  plan?: ReferralPlan | null,
) => ({ type: types.SELECT_PLAN_WITH_REFERRAL, goalUid, plan });
/** The plans that the learner chose in an earlier run, by goal. */
export const hydrateUserSubscriptionData = (plans: unknown) => ({
  type: types.HYDRATE_PLAN_SELECTION,
  plans,
});

// Bundles

/** Without a code the plain add-ons can stand for those with a code too. */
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
  getRequest(requests.FETCH_GOAL_BUNDLE, at.goalBundlePath(goalUid));
