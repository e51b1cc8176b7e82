/*
 * Holds the labels and codes of payment methods, builds the form for the payment gateway, and
 * turns error lists into maps. getJuspayFormData gets the type, the method and any extra fields
 * from methodFields, then adds the fields that all kinds share. The error transforms rest on
 * indexBy, and the two for issuers also share transformIssuers, which returns early-style empty
 * results when there are no events.
 */
import {
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

export const PaymentMethodType = {
  CARD: 'Debit / Credit card',
  EMI: 'EMI',
  UPI: 'UPI',
  WALLETS: 'Wallets',
  NETBANKING: 'Net Banking',
  CASH: 'Pay in cash',
} as const;

export const CardInputPlaceholders = {
  name: 'Name on card',
  number: 'Card number',
  expiry: 'Valid through (MM/YY)',
  cvc: 'CVV',
  postalCode: '34567',
} as const;

export const REFERRAL_CODE_COPY = 'Add a referral code';
export const REFERRAL_CODE_COPY_TEST = 'Add a discount code';

/** Marks an error that concerns every method of one issuer. */
export const ALL_PAYMENT_METHOD_NAME = 'ALL';
export const GOOGLE_PAY = 'google_pay';
export const PHONEPE = 'phonepe';
export const PAYTM = 'paytm';
export const CREDIT_CARD_ERROR_TYPE = 'CREDIT_CARD';
export const DEBIT_CARD_ERROR_TYPE = 'DEBIT_CARD';
export const CREDIT_CARD_RES_TYPE = 'CREDIT';
export const DEBIT_CARD_RES_TYPE = 'DEBIT';
export const WALLET_PAYMENT_TYPE = 'wallets';

/**
 * The kind is matched as an exact string. One without a case gets an empty type and method and no
 * extra fields, not an error.
 */
function methodFields(kind: string, details: UnknownRecord): [type: string, method: unknown, own?: object] {
  const { card_security_code } = details;
  switch (kind) {
    // The bank itself is the method: bank 'SBI' gives type 'NB' and method 'SBI'.
    case 'Net Banking':
      return ['NB', details.bank];
    case 'Wallet':
      return ['WALLET', details.wallet];
    case 'UPI':
      return ['UPI', 'UPI', { txn_type: 'UPI_COLLECT', upi_vpa: details.upi_vpa }];
    case 'Card Payment':
      return [
        'CARD',
        'CARD',
        {
          card_number: details.card_number,
          card_exp_month: details.expiry_month,
          card_exp_year: details.expiry_year,
          card_security_code,
          name_on_card: details.name,
          save_to_locker: details.should_save,
        },
      ];
    // A saved card goes by its token and security code, so neither the card number nor the expiry
    // enters the form.
    case 'Saved Card Payment':
      return ['CARD', 'CARD', { card_security_code, card_token: details.token }];
    default:
      return ['', ''];
  }
}

/** The payment gateway's transaction form. It can hold card data: never log, store or dispatch it. */
export function getJuspayFormData(kind: string, details: UnknownRecord, orderId: string): FormData {
  const [payment_method_type, payment_method, own] = methodFields(kind, details);
  // Spreading the method's own fields first puts them at the start of the form and lets a shared
  // field win if the names clash. Spreading undefined adds nothing.
  const fields = {
    ...own,
    is_emi: '',
    emi_bank: '',
    emi_tenure: '',
    payment_method_type,
    payment_method,
    order_id: orderId,
    merchant_id: 'kovani',
    gateway_id: '',
    auth_type: '',
    should_create_mandate: '',
    redirect_after_payment: 'true',
    authentication_method: 'GET',
    format: 'json',
    payjs_version: 'v3',
  };
  const form = new FormData();
  // The fallback has to come before String, or a missing detail would be sent as the text
  // "undefined". A false value still goes out as "false".
  for (const [name, value] of Object.entries(fields)) form.append(name, String(value ?? ''));
  return form;
}

/** Gives a premium batch plan the display data that other plans have. */
export const makeCompatiblePlatformSubscriptionData = <Plan extends { readonly display_duration: string }>(
  plan: Plan,
) => ({ ...plan, display_data: { display_duration: plan.display_duration } });

/**
 * An entry whose key reads as empty is dropped. If several share a key, the last one wins, so the
 * order of the list matters.
 */
const indexBy = (entries: readonly UnknownRecord[], field: string) =>
  Object.fromEntries(entries.map((entry) => [readText(entry[field]), entry] as const).filter(([key]) => key));

/**
 * A missing state counts as -1 and is dropped with the negative ones. State 0 survives the check
 * for empty keys because its key is the text "0".
 */
const byState = (messages: unknown) =>
  indexBy(
    readRecords(messages).filter(({ state }) => (readOptionalNumber(state) ?? -1) >= 0),
    'state',
  );

function transformIssuers<Events>(issuers: unknown, transform: (events: readonly UnknownRecord[]) => Events) {
  const { events, message_details } = readRecord(issuers);
  const entries = readRecords(events);
  // An empty event list gives an empty object even if there are message details, so callers must
  // expect both properties to be absent.
  return entries.length > 0 ? { events: transform(entries), errorTypes: byState(message_details) } : {};
}

/** Turns the server's lists of payment method errors into lookup maps. */
export const paymentMethodHelper = {
  transformVpaErrorData(list: unknown) {
    const entries = readRecords(list);
    if (entries.length === 0) return {};
    // General entries are indexed by issuer, since they would all share the one key 'ALL'
    // otherwise. One without an issuer has no key and drops out.
    const isGeneral = (entry: UnknownRecord) => entry.payment_method_name === ALL_PAYMENT_METHOD_NAME;
    const specific = entries.filter((entry) => !isGeneral(entry));
    return {
      vpa: indexBy(specific, 'payment_method_name'),
      general: indexBy(entries.filter(isGeneral), 'issuer'),
    };
  },
  transFormErrorMessageDetails: byState,
  transFormNetbankingData: (issuers: unknown) =>
    transformIssuers(issuers, (events) => indexBy(events, 'issuer')),
  // The events stay a list here, so several for one issuer survive; the net banking variant keeps
  // only the last.
  transFormErrorCardData: (issuers: unknown) => transformIssuers(issuers, (events) => events),
} as const;
