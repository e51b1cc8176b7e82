import {
  type ClashDetails,
  type PendingPaymentStatus,
  readClashDetails,
  readPendingPaymentStatus,
} from '@kovani/app/models/subscription/PendingPaymentStatus';
import * as api from '@kovani/app/services/endpoints/payments';
import {
  isRecord,
  readFlag,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction, defineRequest } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../../sliceTools';

// Paying for a plan

interface MethodsParams {
  readonly uid: string;
  readonly subscriptionUid: string;
  readonly subscriptionStatus: string;
  readonly referral: string;
}

const fetchPaymentMethods = defineRequest('zelra/FETCH_PAYMENT_METHODS', {
  url: ({ subscriptionUid, subscriptionStatus, referral }: MethodsParams) =>
    api.paymentMethodsPath(subscriptionUid, subscriptionStatus, referral),
});
export const fetchPaymentMethodsV3 = (
  planUid: string,
  uid: string,
  subscriptionStatus: string,
  referral = '',
) => fetchPaymentMethods({ uid, subscriptionUid: planUid, subscriptionStatus, referral });

interface Order {
  readonly renew: boolean;
  readonly referral: string;
  readonly useCredits: boolean;
  readonly phone: string;
  readonly paymentMethodType: unknown;
  readonly paymentMethod: unknown;
  readonly instalments: unknown;
  readonly gateway?: number;
  /** Set if the plan is paid in parts. */
  readonly partCount?: number;
  readonly isIciciBank?: boolean;
}

const createOrder = defineRequest('zelra/CREATE_ORDER', {
  url: ({ planUid }: Order & { planUid: string }) => api.planOrderPath(planUid),
  body: (order) => ({
    renew: order.renew,
    referral: order.referral,
    scheme: 2,
    use_credits: order.useCredits,
    phone: order.phone,
    gateway: order.gateway ?? 2,
    payment_method: order.paymentMethod,
    payment_method_type: order.paymentMethodType,
    emi_data: order.instalments,
    upgrade: true,
    ...(order.partCount && { is_partial: true, no_of_installments: order.partCount }),
    ...(order.isIciciBank && { bank_name: 'ICICI' }),
  }),
  // Nothing is charged until the learner pays an order.
  confirm: 'unnecessary',
});
export const enrollOrderJuspay = (planUid: string, order: Order) => createOrder({ planUid, ...order });

/** Resolves with a short-lived token for the web checkout, which also opens without it. */
export const getBrowserToken = defineRequest('zelra/FETCH_BROWSER_TOKEN', {
  url: () => api.browserTokenPath(),
  method: 'post',
  confirm: 'unnecessary',
  read: (response) => readText(readPath(response, 'token_details.value')),
  quiet: true,
});

/** Without the states the payment goes on. */
export const fetchStatesList = defineRequest('zelra/FETCH_STATES', {
  url: (countryCode: string) => api.statesPath(countryCode),
  read: (response) =>
    rowsOf(response).map(({ name, code }) => ({ name: readText(name), code: readText(code) })),
  quiet: true,
});

interface InstalmentParams {
  readonly phone: string;
  readonly bank_id: string | number;
  readonly amount: number;
}

const checkInstalments = defineRequest('zelra/FETCH_DC_EMI_ELIGIBILITY', {
  url: () => api.instalmentEligibilityPath(),
  body: (card: InstalmentParams) => card,
  confirm: 'unnecessary',
});
export const getDcEmiEligibility = (phone: string, bankId: string | number, amount: number) =>
  checkInstalments({ phone, bank_id: bankId, amount });
export const clearDcEmiEligibilityError = defineAction('zelra/CLEAR_DC_EMI_ELIGIBILITY_ERROR');

/** The payment method selected in an earlier session. */
export const hydrateUserSelectedPayment = defineAction<UnknownRecord>('zelra/HYDRATE_PAYMENT_SELECTION');

// Unfinished payments, for a goal or for a plan that blocks its purchase

/** Many screens check it in the background. */
export const fetchPendingPaymentStatus = defineRequest('zelra/FETCH_PENDING_PAYMENT_STATUS', {
  url: (goalUid: string) => api.pendingPaymentPath(goalUid),
  read(response) {
    // Nobody may pay twice because this is unknown.
    if (readRecord(response).data === undefined) throw new Error('The response lacks the status');
    return readPendingPaymentStatus(response);
  },
  quiet: true,
});
export const clearPendingPaymentStatus = defineAction('zelra/CLEAR_PENDING_PAYMENT_STATUS');

export interface PartPaymentStatus {
  readonly is_active_part_set: boolean;
  readonly clash_details: ClashDetails;
  readonly subscription: { readonly uid: string };
  /** Undefined if the server didn't send them. */
  readonly part_payments?: readonly {
    readonly amount: number | undefined;
    readonly due_date: string;
    /** Null until the part is paid. */
    readonly payment: { readonly purchased_at: string } | null;
  }[];
}

function readPartPaymentStatus(response: unknown): PartPaymentStatus {
  const status = readRecord(response);
  const { is_active_part_set, clash_details } = status;
  const hasParts = readFlag(is_active_part_set) && !clash_details;
  const { subscription, part_payments } = hasParts ? status : optional(status);
  return {
    is_active_part_set: readFlag(is_active_part_set),
    clash_details: readClashDetails(clash_details),
    subscription: { uid: readText(readRecord(subscription).uid) },
    part_payments: Array.isArray(part_payments)
      ? readRecords(part_payments).map(({ amount, due_date, payment }) => ({
          amount: readOptionalNumber(amount),
          due_date: readText(due_date),
          payment: isRecord(payment) ? { purchased_at: readText(payment.purchased_at) } : null,
        }))
      : undefined,
  };
}

const fetchPartPayments = defineRequest('zelra/FETCH_PART_PAYMENT_STATUS', {
  url: ({ uid, includeRefunds }: { uid: string; includeRefunds: number }) =>
    api.partPaymentsPath(uid, includeRefunds),
  read: readPartPaymentStatus,
});
export const fetchPartPaymentsStatus = (uid: string, includeRefunds = 1) =>
  fetchPartPayments({ uid, includeRefunds });

/** Tests check it in the background. */
export const getCashReceiptData = defineRequest('zelra/FETCH_CASH_RECEIPT', {
  url: (uid: string) => api.cashReceiptPath(uid),
  read(response) {
    const { has_ongoing_cash_payment, clash_details } = readRecord(response);
    return {
      has_ongoing_cash_payment: readFlag(has_ongoing_cash_payment),
      clash_details: readClashDetails(clash_details),
    };
  },
  quiet: true,
});

interface Clash {
  readonly goalUid: string;
  readonly clashUid?: string;
}
const setPartsClash = defineAction<Clash>('zelra/SET_PARTS_CLASH');
export const setMapPrimaryToClashUidParts = (goalUid: string, clashUid?: string) =>
  setPartsClash({ goalUid, clashUid });
const setCashClash = defineAction<Clash>('zelra/SET_CASH_CLASH');
export const setMapPrimaryToClashUidCash = (goalUid: string, clashUid?: string) =>
  setCashClash({ goalUid, clashUid });

export const sendRefundScreenViewedCall = defineRequest('zelra/REFUND_SCREEN_VIEWED', {
  url: (planUid: string) => api.refundViewedPath(planUid),
  method: 'post',
  confirm: 'unnecessary',
  quiet: true,
});

interface PaymentsState {
  readonly states: readonly { readonly name: string; readonly code: string }[];
  readonly userPaymentSelection: UnknownRecord;
  readonly emiEligibility: {
    readonly data: unknown;
    readonly userPhoneNo: string | null;
    readonly errorMessage: string | null;
  };
  readonly pendingPaymentStatus: ByKey<PendingPaymentStatus>;
  /** The plan whose cash payment blocks the goal's purchase. The next field is the same for part payments. */
  readonly clashDataPayAsCash: ByKey<string>;
  readonly clashDataPayInParts: ByKey<string>;
  /** By goal, or by the blocking plan, as is the next field. */
  readonly cashReceiptData: ByKey<{
    readonly has_ongoing_cash_payment: boolean;
    readonly clash_details: ClashDetails;
  }>;
  readonly partPaymentStatus: ByKey<PartPaymentStatus>;
  readonly partPaymentStatusLoading: boolean;
}

const withInstalmentError = (state: PaymentsState, errorMessage: string | null): PaymentsState => ({
  ...state,
  emiEligibility: { ...state.emiEligibility, errorMessage },
});

export const paymentsReducer = reducerOf<PaymentsState>(
  {
    states: [],
    userPaymentSelection: {},
    emiEligibility: { data: null, userPhoneNo: null, errorMessage: null },
    pendingPaymentStatus: {},
    clashDataPayAsCash: {},
    clashDataPayInParts: {},
    cashReceiptData: {},
    partPaymentStatus: {},
    partPaymentStatusLoading: false,
  },
  {
    ...fetchStatesList.on({ success: (state, _country, states) => ({ ...state, states }) }),
    ...hydrateUserSelectedPayment.on((state, userPaymentSelection) => ({ ...state, userPaymentSelection })),
    ...checkInstalments.on({
      success: (state, { phone }, data) => ({
        ...state,
        emiEligibility: { data, userPhoneNo: phone, errorMessage: null },
      }),
      failure: (state, _params, { message }) => withInstalmentError(state, message),
    }),
    ...clearDcEmiEligibilityError.on((state) => withInstalmentError(state, null)),
    ...fetchPendingPaymentStatus.on({
      success: (state, uid, status) => ({
        ...state,
        pendingPaymentStatus: withEntry(state.pendingPaymentStatus, uid, status),
      }),
    }),
    ...clearPendingPaymentStatus.on((state) => ({ ...state, pendingPaymentStatus: {} })),
    ...fetchPartPayments.on({
      request: (state) => ({ ...state, partPaymentStatusLoading: true }),
      success: (state, { uid }, status) => ({
        ...state,
        partPaymentStatusLoading: false,
        partPaymentStatus: withEntry(state.partPaymentStatus, uid, status),
      }),
      failure: (state) => ({ ...state, partPaymentStatusLoading: false }),
    }),
    ...getCashReceiptData.on({
      success: (state, uid, receipt) => ({
        ...state,
        cashReceiptData: withEntry(state.cashReceiptData, uid, receipt),
      }),
    }),
    ...setPartsClash.on((state, { goalUid, clashUid }) => ({
      ...state,
      clashDataPayInParts: withEntry(state.clashDataPayInParts, goalUid, clashUid),
    })),
    ...setCashClash.on((state, { goalUid, clashUid }) => ({
      ...state,
      clashDataPayAsCash: withEntry(state.clashDataPayAsCash, goalUid, clashUid),
    })),
  },
);

interface Root {
  readonly zelra: PaymentsState;
}

export const selectPendingPayment = ({ zelra }: Root, goalUid: string) =>
  entryOf(zelra.pendingPaymentStatus, goalUid);

// The receipt of a plan that blocks the goal's purchase takes priority.

export const selectCashReceipt = ({ zelra }: Root, goalUid: string) =>
  entryOf(zelra.cashReceiptData, entryOf(zelra.clashDataPayAsCash, goalUid) ?? goalUid);
export const selectPartPaymentStatus = ({ zelra }: Root, goalUid: string) =>
  entryOf(zelra.partPaymentStatus, entryOf(zelra.clashDataPayInParts, goalUid) ?? goalUid);
