import * as at from '@kovani/app/services/endpoints/payments';
import { getRequest, postRequest } from '../../sliceTools';
import * as types from './actionTypes';

const { requests } = types;

export const fetchPaymentMethodsV3 = (
  planUid: string,
  uid: string,
  subscriptionStatus: string,
  referral = '',
) =>
  getRequest(requests.FETCH_PAYMENT_METHODS, at.paymentMethodsPath(planUid, subscriptionStatus, referral), {
    uid,
    subscriptionUid: planUid,
    isReferralApplied: referral !== '',
  });

export const enrollOrderJuspay = (
  planUid: string,
  renew: boolean,
  referral: string,
  useCredits: boolean,
  phone: string,
  paymentMethodType: unknown,
  paymentMethod: unknown,
  instalments: unknown,
  gateway = 2,
  isPaidInParts = false,
  partCount = 0,
  isIciciBank = false,
) =>
  postRequest(requests.CREATE_ORDER, at.planOrderPath(planUid), {
    renew,
    referral,
    scheme: 2,
    use_credits: useCredits,
    phone,
    gateway,
    payment_method: paymentMethod,
    payment_method_type: paymentMethodType,
    emi_data: instalments,
    upgrade: true,
    ...(isPaidInParts && { is_partial: true, no_of_installments: partCount }),
    ...(isIciciBank && { bank_name: 'ICICI' }),
  });

/** Fetches a short-lived token that authenticates the learner in the web checkout. */
export const getBrowserToken = () =>
  postRequest(requests.FETCH_BROWSER_TOKEN, at.browserTokenPath(), undefined);
/** Without the states the payment goes on. */
export const fetchStatesList = (countryCode: string) =>
  getRequest(requests.FETCH_STATES, at.statesPath(countryCode), { hideGloabalErrorToast: true });

export const getDcEmiEligibility = (phone: string, bankId: string | number, amount: number) =>
  postRequest(
    requests.FETCH_DC_EMI_ELIGIBILITY,
    at.instalmentEligibilityPath(),
    { phone, bank_id: bankId, amount },
    // The screen shows the failure itself.
    { phone, hideGloabalErrorToast: true },
  );
export const clearDcEmiEligibilityError = () => ({ type: types.CLEAR_DC_EMI_ELIGIBILITY_ERROR });

// Pending payments: for the goal, or for a plan that blocks its purchase

/** Many screens check it in the background. */
export const fetchPendingPaymentStatus = (goalUid: string) =>
  getRequest(requests.FETCH_PENDING_PAYMENT_STATUS, at.pendingPaymentPath(goalUid), {
    uid: goalUid,
    hideGloabalErrorToast: true,
  });
export const clearPendingPaymentStatus = () => ({ type: types.CLEAR_PENDING_PAYMENT_STATUS });
export const fetchPartPaymentsStatus = (uid: string, includeRefunds = 1) =>
  getRequest(requests.FETCH_PART_PAYMENT_STATUS, at.partPaymentsPath(uid, includeRefunds), { uid });
export const getCashReceiptData = (uid: string) =>
  getRequest(requests.FETCH_CASH_RECEIPT, at.cashReceiptPath(uid), { uid });
export const setMapPrimaryToClashUidParts = (goalUid: string, clashUid?: string | null) => ({
  type: types.SET_PARTS_CLASH,
  goalUid,
  clashUid,
});
export const setMapPrimaryToClashUidCash = (goalUid: string, clashUid?: string | null) => ({
  type: types.SET_CASH_CLASH,
  goalUid,
  clashUid,
});
export const sendRefundScreenViewedCall = (planUid: string) =>
  postRequest(requests.REFUND_SCREEN_VIEWED, at.refundViewedPath(planUid), undefined);
