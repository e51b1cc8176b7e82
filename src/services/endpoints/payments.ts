/*
 * Builds the relative URLs for choosing, buying and managing subscriptions, from plans and coupons
 * to orders, part payments and receipts. The functions are pure and send nothing; the caller picks
 * the HTTP method. Interpolated values go through `path`, which encodes them and writes null or
 * undefined as empty text, while `optional` drops the whole parameter when its value is falsy.
 * That is why a referral that defaults to '' disappears from the URL.
 */
import { optional, path } from './path';

/**
 * The outer template is untagged because its first piece is already encoded, and `path` would
 * encode it a second time. Without `premium`, `sorvex` is absent rather than false: goal 'g1' ends
 * in `?goal=g1&v=3&upgrade=true`.
 */
export const goalPlansPath = (goalUid: string, premium = false) =>
  `${path`v3/subscriptions/?goal=${goalUid}&v=3`}${premium ? '&sorvex=true' : ''}&upgrade=true`;
/**
 * Unlike `goalPlansPath`, this sends `sorvex` in both cases, as the word "true" or "false".
 */
export const referralPlansPath = (referral: string, goalUid: string, premium = false, scheme = 2) =>
  path`v2/subscriptions/validate_referral_all_subscriptions/?referral=${referral}&goal=${goalUid}&scheme=${scheme}&sorvex=${premium}&upgrade=true&v=3`;
export const bundleAddOnsPath = (planUid: string, referral = '') =>
  path`api/v1/subscriptions/bundle_add_ons/details/?subscription_uid=${planUid}` +
  optional('referral', referral);
export const goalBundlePath = (goalUid: string) =>
  path`api/v1/subscriptions/bundles/details/?goal_uid=${goalUid}`;
export const batchPlanPath = (goalUid: string) => path`v1/subscriptions/velgar/?goal_uid=${goalUid}`;
/**
 * The referral is called `referral_code` here but `referral` for bundle add-ons. The status is
 * sent even when it is empty.
 */
export const paymentMethodsPath = (planUid: string, subscriptionStatus: string, referral = '') =>
  path`api/v3/payments/all_gateways/payment_methods/?subscription_uid=${planUid}` +
  optional('referral_code', referral) +
  path`&user_subscription_status=${subscriptionStatus}`;
/** POST: orders a plan. */
export const planOrderPath = (planUid: string) => path`v1/subscriptions/order/${planUid}/`;

export const couponsPath = (planUid: string) => path`v1/subscriptions/coupons/?subscription_uid=${planUid}`;
export const defaultReferralPath = () => 'v1/subscriptions/default_referral/';
export const referralDetailPath = () => 'v1/subscriptions/refer-prompt/';
export const purchasedItemsPath = () => 'v1/subscriptions/purchased_items/';
/** POST: returns a short-lived token that authenticates the learner on the web site. */
export const browserTokenPath = () => 'v1/user/me/browser_token/';
export const statesPath = (countryCode: string) => path`v1/constants/states/?country=${countryCode}`;
/** POST with `phone`, `bank_id` and `amount`. */
export const instalmentEligibilityPath = () => 'v1/payments/dc_emi/eligibility/';

export const pendingPaymentPath = (goalUid: string) =>
  path`v1/subscriptions/pending_payment_status/?goal_uid=${goalUid}`;
/**
 * A 0 still goes out as `show_refund=0`, since `path` blanks just null and undefined.
 */
export const partPaymentsPath = (uid: string, includeRefunds: number) =>
  path`v1/subscriptions/part_payments/?uid=${uid}&show_refund=${includeRefunds}`;
export const cashReceiptPath = (uid: string) => path`v1/subscriptions/cash_receipt/?uid=${uid}`;
/** POST: the learner has seen that a part payment is refunded. */
export const refundViewedPath = (planUid: string) =>
  path`v1/subscriptions/part_payments/${planUid}/refund_viewed/`;
/** POST: activates a subscription that was obtained outside the app. */
export const externalActivationPath = () => 'v1/subscriptions/activate_external_subscription';
export const postSpecialClassPath = (goalUid: string, postUid: string) =>
  path`api/v1/kzelra/special_class/zelra_courses/?goal_uid=${goalUid}&post_uid=${postUid}`;
