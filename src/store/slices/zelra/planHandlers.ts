/*
 * Writes plan, referral code and payment actions into the zelra state. Handlers are keyed by plain
 * action types or by the request, success and failure types of a request; they return a new state,
 * or the same one if nothing usable arrived. Payload fields arrive unchecked, so readers and
 * guards such as `isPlan` narrow them before they are stored, though the EMI eligibility result is
 * kept as it came. Pricing and both selections share one entry per goal, which `withPricing`
 * merges. Add-ons are stored by plan instead.
 */
import { readBundleAddOnDetails } from '@kovani/app/models/subscription/BundleAddOnDetails';
import { readPendingPaymentStatus } from '@kovani/app/models/subscription/PendingPaymentStatus';
import { readSubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { readFlag, readOptionalNumber, readOptionalText, readRecord, readText } from '@kovani/platform/read';
import {
  entryOf,
  failureOf,
  failureText,
  type Handlers,
  requestOf,
  rowsOf,
  successOf,
  withEntry,
} from '../../sliceTools';
import * as types from './actionTypes';
import { byUid, updateField } from './fieldHandlers';
import { type GoalPricing, isPlan, isReferralPlan, readGoalPricing, recordWith } from './records';
import type { ZelraState } from './state';

const { requests } = types;

/**
 * Merges into the goal's entry instead of replacing it: an entry `{ result }` given `{
 * selectedPricing }` ends up with both. A goal without an entry starts from nothing, since
 * spreading undefined adds no keys. A change whose value is undefined still overwrites the old
 * value.
 */
const withPricing = (state: ZelraState, goalUid: unknown, changes: GoalPricing): ZelraState => ({
  ...state,
  zelraGoalPricingData: withEntry(state.zelraGoalPricingData, goalUid, {
    ...entryOf(state.zelraGoalPricingData, readText(goalUid)),
    ...changes,
  }),
});

/** Reducer handlers for plans, codes and payments. */
export const planHandlers: Handlers<ZelraState> = {
  // Plans and codes
  [successOf(requests.FETCH_GOAL_PRICINGS)]: (state, { uid, result }) => {
    const pricing = readGoalPricing(result);
    // Indexes the plans by uid for direct lookup. If two plans share a uid, the later one wins
    // here, while the list in `pricing` keeps both.
    const plans = Object.fromEntries(pricing.subscriptions.map((plan) => [plan.uid, plan]));
    const mapping = withEntry(state.zelraGoalPricingDataMapping, uid, plans);
    // The mapping must follow the spread, because `withPricing` copies the old mapping along with
    // the rest of the state.
    return { ...withPricing(state, uid, { result: pricing }), zelraGoalPricingDataMapping: mapping };
  },
  // A value without a text `uid` is ignored, so the earlier selection stays. An accepted plan is
  // stored whole, including fields that screens added.
  [types.SELECT_PLAN]: (state, { goalUid, plan }) =>
    isPlan(plan) ? withPricing(state, goalUid, { selectedPricing: plan }) : state,
  // Unlike the handler above, a value that isn't a referral plan clears the earlier one, so a
  // stale discount can't outlive its code.
  [types.SELECT_PLAN_WITH_REFERRAL]: (state, { goalUid, plan }) =>
    withPricing(state, goalUid, { selectedPricingWithReferral: isReferralPlan(plan) ? plan : undefined }),
  // Each step builds on the state returned by the previous one; starting from `state` every time
  // would keep just the last goal's plan.
  [types.HYDRATE_PLAN_SELECTION]: (state, { plans }) =>
    Object.entries(readRecord(plans)).reduce(
      (at, [goalUid, plan]) => withPricing(at, goalUid, { selectedPricing: readSubscriptionPlan(plan) }),
      state,
    ),
  [failureOf(requests.VALIDATE_REFERRAL_ALL)]: updateField('validateReferralAllError', (action) => ({
    status: readOptionalNumber(readRecord(action.error).status),
    message: failureText(action),
  })),
  [types.CLEAR_VALIDATE_REFERRAL_ALL_FAIL]: updateField('validateReferralAllError', () => null),
  [successOf(requests.FETCH_DEFAULT_REFERRAL)]: updateField('defaultReferralData', ({ result }) =>
    recordWith(readText, 'referral_code', 'discount_percent')(result),
  ),
  // Without the flag, the discounted map keeps its old reference, so code that compares by
  // reference sees no change there.
  [successOf(requests.FETCH_BUNDLE_ADD_ONS)]: (state, { planUid, result, shouldSetSameDataInReferral }) => {
    const { bundleAddOnData, bundleAddOnDataReferral: priced } = state;
    // Read once, so that both maps can hold the same object.
    const bundle = readBundleAddOnDetails(result);
    return {
      ...state,
      bundleAddOnData: withEntry(bundleAddOnData, planUid, bundle),
      bundleAddOnDataReferral: shouldSetSameDataInReferral ? withEntry(priced, planUid, bundle) : priced,
    };
  },
  [successOf(requests.FETCH_BUNDLE_ADD_ONS_REFERRAL)]: updateField(
    'bundleAddOnDataReferral',
    (action, current) => withEntry(current, action.planUid, readBundleAddOnDetails(action.result)),
  ),
  [requestOf(requests.FETCH_BUNDLE_ADD_ONS_REFERRAL)]: updateField('validateReferralError', () => ''),
  [failureOf(requests.FETCH_BUNDLE_ADD_ONS_REFERRAL)]: updateField('validateReferralError', failureText),
  [types.CLEAR_BUNDLE_ADD_ONS_REFERRAL_FAIL]: updateField('validateReferralError', () => ''),

  // Payments
  [successOf(requests.FETCH_STATES)]: updateField('states', ({ result }) =>
    rowsOf(result).map(recordWith(readText, 'name', 'code')),
  ),
  [successOf(requests.FETCH_DC_EMI_ELIGIBILITY)]: updateField('emiEligibility', ({ result, phone }) => ({
    data: result,
    userPhoneNo: readText(phone),
    errorMessage: null,
  })),
  [failureOf(requests.FETCH_DC_EMI_ELIGIBILITY)]: updateField('emiEligibility', (action, current) => ({
    ...current,
    errorMessage: failureText(action),
  })),
  [types.CLEAR_DC_EMI_ELIGIBILITY_ERROR]: updateField('emiEligibility', (_, current) => ({
    ...current,
    errorMessage: null,
  })),
  [successOf(requests.FETCH_PENDING_PAYMENT_STATUS)]: updateField(
    'pendingPaymentStatus',
    byUid(readPendingPaymentStatus),
  ),
  [types.CLEAR_PENDING_PAYMENT_STATUS]: updateField('pendingPaymentStatus', () => ({})),
  [successOf(requests.FETCH_PART_PAYMENT_STATUS)]: updateField(
    'partPaymentStatus',
    byUid(recordWith(readFlag, 'is_active_part_set')),
  ),
  [successOf(requests.FETCH_CASH_RECEIPT)]: updateField(
    'cashReceiptData',
    byUid(recordWith(readFlag, 'has_ongoing_cash_payment')),
  ),
  [types.SET_PARTS_CLASH]: updateField('clashDataPayInParts', ({ goalUid, clashUid }, current) =>
    withEntry(current, goalUid, readOptionalText(clashUid)),
  ),
  [types.SET_CASH_CLASH]: updateField('clashDataPayAsCash', ({ goalUid, clashUid }, current) =>
    withEntry(current, goalUid, readOptionalText(clashUid)),
  ),
};
