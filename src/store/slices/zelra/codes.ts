/*
 * Checks discount and referral codes, and keeps the last failed check, the default code, the
 * selection that outlives login and two display flags. The request definitions turn raw answers
 * into typed values. `codesReducer` stores only part of these: checked plans, coupons and the
 * referral count have no field in its state. A failed check stays in `validateReferralAllError`
 * until another failure replaces it or the clear action removes it.
 */
import {
  readSubscriptionPlan,
  type SubscriptionPlan,
} from '@kovani/app/models/subscription/SubscriptionPlan';
import * as api from '@kovani/app/services/endpoints/payments';
import { readNumber, readOptionalNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import { defineAction, defineRequest, type RequestFailure } from '../../defineRequest';
import { reducerOf, rowsOf } from '../../sliceTools';
import { fetchReferralAddOns, type ReferralPlan } from './plans';

// Discount and referral codes, and invitations to refer friends

interface ValidationOptions {
  readonly premium?: boolean;
  readonly scheme?: number;
  /** For a list in the order of `fetchGoalPricings` with the same option. */
  readonly reversePlans?: boolean;
}

/**
 * One of the two fields is set: `plans` if the answer is an array, `refusal` if it is anything
 * else.
 */
interface Validation {
  /** The plans with the code's prices; undefined if the server refuses it. */
  readonly plans?: readonly ReferralPlan[];
  readonly refusal?: string;
}

const validate = defineRequest('zelra/VALIDATE_REFERRAL_ALL', {
  url: ({ referral, goal, premium, scheme }: ValidationOptions & { referral: string; goal: string }) =>
    api.referralPlansPath(referral, goal, premium, scheme),
  read(response, { reversePlans }): Validation {
    // A refused code can come as an ordinary answer whose `message` gives the reason. It is then
    // read as a success and returned in `refusal`, so it doesn't pass through `keepFailure`.
    if (!Array.isArray(response)) return { refusal: readText(readRecord(response).message) };
    const plans = readRecords(response).map(({ referral, subscription }) => ({
      referral: readRecord(referral),
      subscription: readSubscriptionPlan(subscription),
    }));
    // `reverse` works in place, but on the array that `map` has just made, so the response keeps
    // its own order. Plans a, b, c come out as c, b, a.
    return { plans: reversePlans ? plans.reverse() : plans };
  },
  // The screen says why the code doesn't apply.
  quiet: true,
  isLimited: true,
});
/**
 * `reversePlans` travels with the parameters but isn't sent; `read` uses it once the answer is
 * there.
 */
export const validateReferralAll = (referral: string, goalUid: string, options: ValidationOptions = {}) =>
  validate({ referral, goal: goalUid, ...options });
export const clearValidateReferralAllFail = defineAction('zelra/CLEAR_VALIDATE_REFERRAL_ALL_FAIL');

export const getDefaultReferralCodeDetails = defineRequest('zelra/FETCH_DEFAULT_REFERRAL', {
  url: () => api.defaultReferralPath(),
  read(response) {
    const { referral_code, discount_percent } = readRecord(response);
    // The discount is kept as text here, while `fetchCouponData` reads a field of the same name as
    // a number, so the two can't be compared without converting one.
    return { referral_code: readText(referral_code), discount_percent: readText(discount_percent) };
  },
  quiet: true,
});

/** Resolves with how many friends the learner has referred; undefined if that is unknown. */
export const getReferralDetail = defineRequest('zelra/GET_REFERRAL_DETAIL', {
  url: () => api.referralDetailPath(),
  // Read as optional, so that an unknown count stays distinct from a count of 0.
  read: (response) => readOptionalNumber(readRecord(response).referral_counts),
  quiet: true,
});

export const fetchCouponData = defineRequest('zelra/GET_RENEWAL_COUPON', {
  url: (planUid: string) => api.couponsPath(planUid),
  read: (response) =>
    rowsOf(response).map(({ discount_percent, valid_till }) => ({
      discount_percent: readNumber(discount_percent),
      valid_till: readText(valid_till),
    })),
  quiet: true,
});

/** The plan and code kept across login; otherwise empty. */
interface KeptSelection {
  readonly goalUid?: string;
  readonly referral?: string;
  readonly pricing?: SubscriptionPlan;
}
/**
 * Replaces the whole selection and merges nothing: saving `{ pricing }` after `{ referral }` loses
 * the referral. Pass every field that should stay, or an empty object to clear them.
 */
export const saveReferralData = defineAction<KeptSelection>('zelra/SAVE_REFERRAL_DATA');
export const setShouldShowReferralBlock = defineAction<boolean>('zelra/SET_REFERRAL_BLOCK_DUE');
export const setShouldShowReferralPopup = defineAction<boolean>('zelra/SET_REFERRAL_POPUP_DUE');

interface CodesState {
  /** Why the last code couldn't be checked, for plans or for add-ons. */
  readonly validateReferralAllError: { readonly status?: number; readonly message: string } | null;
  readonly defaultReferralData: { readonly referral_code?: string; readonly discount_percent?: string };
  readonly referralData: KeptSelection;
  /** This field and the next are null until decided. */
  readonly shouldShowReferralBlock: boolean | null;
  /**
   * Null differs from false: false means that it was decided not to show the pop-up.
   */
  readonly shouldShowReferralPopUp: boolean | null;
}

/**
 * Shared by the plan check and the add-on request, so the field holds whichever failed last. The
 * parameters are ignored, and the state therefore doesn't tell which code or goal the failure
 * belongs to.
 */
const keepFailure = (state: CodesState, _params: unknown, failure: RequestFailure): CodesState => ({
  ...state,
  validateReferralAllError: { status: failure.status, message: failure.message },
});

export const codesReducer = reducerOf<CodesState>(
  {
    validateReferralAllError: null,
    defaultReferralData: {},
    referralData: {},
    shouldShowReferralBlock: null,
    shouldShowReferralPopUp: null,
  },
  {
    ...validate.on({ failure: keepFailure }),
    ...fetchReferralAddOns.on({ failure: keepFailure }),
    ...clearValidateReferralAllFail.on((state) => ({ ...state, validateReferralAllError: null })),
    ...getDefaultReferralCodeDetails.on({
      // Only success is handled, so a failed request leaves the earlier default code in place.
      success: (state, _params, defaultReferralData) => ({ ...state, defaultReferralData }),
    }),
    ...saveReferralData.on((state, referralData) => ({ ...state, referralData })),
    ...setShouldShowReferralBlock.on((state, isDue) => ({ ...state, shouldShowReferralBlock: isDue })),
    ...setShouldShowReferralPopup.on((state, isDue) => ({ ...state, shouldShowReferralPopUp: isDue })),
  },
);
