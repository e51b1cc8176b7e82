/*
 * Names the events of a checkout and offers sending methods for many of them. Each such method has
 * its event name fixed by sender and passes the caller's properties unchanged to sendSegmentEvent.
 * The builder of common properties sends nothing: it returns an object that describes the
 * purchase, with the default value for each null or undefined argument. A price of 0 or an empty
 * title is kept. The defaults for a checkout without a plan come from the same builder, called
 * with a business platform alone.
 */
import { BUSINESS_PLATFORM_VALUES } from '@kovani/app/models/subscription/subscriptionTypes';
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { type EventProperties, sendSegmentEvent } from '../transports';

/**
 * Some names have " - " after "Checkout" and others a colon. They are sent exactly as written, so
 * making them uniform would change the events.
 */
export const CHECKOUT_STARTED_SEG = 'Checkout - Started';
export const CHECKOUT_DURATION_SELECTED = 'Checkout: Duration Selected';
export const CHECKOUT_CHANGE_DURATION = 'Checkout: Change Duration';
export const CHECKOUT_PROCEED_TO_PAYMENT_SELECTED = 'Checkout: Proceed To Payment Selected';
export const CHECKOUT_CREDITS_REDEEMED = 'Checkout: Credits Redeemed';
export const CHECKOUT_REFERRAL_CODE_APPLIED = 'Checkout: Referral Code Applied';
/**
 * Also the start of the marketing event's name: the category "X" gives "Checkout: Order Created X
 * Marketing". A change here renames both.
 */
export const CHECKOUT_ORDER_CREATED = 'Checkout: Order Created';
export const CHECKOUT_ORDER_CREATION_FAILED = 'Checkout - Order Creation Failed';
/**
 * The three payment results have no method of their own below. They can be sent with sendEvent,
 * which takes the name as its first argument.
 */
export const CHECKOUT_PAYMENT_SUCCESSFUL = 'Checkout: Payment Successful';
export const CHECKOUT_PAYMENT_FAILED = 'Checkout: Payment Failed';
export const CHECKOUT_PAYMENT_PENDING = 'Checkout: Payment Pending';
export const CHECKOUT_PIP_SELECTED = 'Checkout: PIP: Pay In Parts Selected';
export const CHECKOUT_PIP_FAQ_CLICKED = 'Checkout: PIP: Part Payment FAQs Clicked';
export const CHECKOUT_PIP_PARTS_SELECTED = 'Checkout: PIP: Number Of Parts Selected';
/**
 * The small "s" of "successful" is part of the name, unlike in the payment event above.
 */
export const CHECKOUT_PIP_SUCCESSFUL = 'Checkout: PIP: Part Payment successful';
/**
 * Sent by sendCheckoutPACSelected, whose name doesn't follow this constant.
 */
export const CHECKOUT_CASH_PAYMENT_SELECTED = 'Checkout - Cash Payment Selected';
export const CHECKOUT_CASH_PAYMENT_CANCELLED = 'Checkout - Cash Payment Cancelled';
/** The trailing space is part of the event name. */
export const CHECKOUT_GENERATE_RECEIPT_CLICKED = 'Checkout - Generate Receipt Clicked ';
export const CHECKOUT_RECEIPT_GENERATE = 'Checkout - Receipt Generated';
export const CHECKOUT_DOWNLOAD_RECEIPT_CLICKED = 'Checkout - Download Receipt Clicked';
export const CHECKOUT_ICICI_BANK_LOCATOR = 'Checkout - Icici Bank Locator';
export const CHECKOUT_PAY_AT_BANK_SELECTED = 'Checkout - Pay At Bank Selected';
export const CHECKOUT_COMBO_GOAL_ADDED = 'Checkout - Combo Goal Added';
export const CHECKOUT_COMBO_GOAL_REMOVED = 'Checkout - Combo Goal Removed';
export const CHECKOUT_SUMMARY_VIEWED = 'Checkout - Summary Viewed';
/**
 * The text says "View Summary Closed", so it isn't the counterpart of "Summary Viewed" word for
 * word.
 */
export const CHECKOUT_SUMMARY_CLOSED = 'Checkout - View Summary Closed';

/** Property keys that the events of a checkout have in common. */
export const ENTITY_TYPE = 'entity_content_type';
/**
 * This key and the others of the group are used as computed keys in the builder below, so a new
 * text here changes the properties of each event that includes its result.
 */
export const ENTITY_UID = 'entity_uid';
export const ENTITY_TITLE = 'entity_title';
export const START_DATE_COMMON = 'start_date';
export const END_DATE_COMMON = 'end_date';

/**
 * The builder below chooses between the first and the last of these; it doesn't return the Velgar
 * value. The space before the colon in "Others : Topology" belongs to the value.
 */
export const ENTITY_TYPE_VALUES = {
  PLATFORM_BATCH_GROUP: 'Platform Purchase: Platform Batch Group',
  VELGAR_BATCH_GROUP: 'Velgar Purchase: Velgar Batch Group',
  OTHERS: 'Others : Topology',
} as const;

/**
 * Compared with ===, so the id has to be a number: 7420000 gives the platform batch group, while
 * "7420000" or a missing id gives OTHERS.
 */
const PLATFORM_BATCH_GROUP_CONTENT_TYPE = 7420000;

/**
 * Fixes the event name when the module loads and leaves the properties to the call. Nothing is
 * checked or filled in on the way, so a caller that wants the common properties has to include
 * them.
 */
const sender = (name: string) => (properties: EventProperties) => sendSegmentEvent(name, properties);

/** Describes the purchase; unknown or unselected values are "NA". */
const getAdditionalPaymentsCommonProperties = (
  businessPlatform?: string | null,
  price?: string | number | null,
  contentTypeId?: unknown,
  uid?: string | null,
  title?: string | null,
  startDate?: string | null,
  endDate?: string | null,
) => ({
  business_platform: businessPlatform ?? DEFAULT_EVENT_VALUE,
  subscription_price: price ?? DEFAULT_EVENT_VALUE,
  [ENTITY_TYPE]:
    contentTypeId === PLATFORM_BATCH_GROUP_CONTENT_TYPE
      ? ENTITY_TYPE_VALUES.PLATFORM_BATCH_GROUP
      : ENTITY_TYPE_VALUES.OTHERS,
  [ENTITY_UID]: uid ?? DEFAULT_EVENT_VALUE,
  [ENTITY_TITLE]: title ?? DEFAULT_EVENT_VALUE,
  [START_DATE_COMMON]: startDate ?? DEFAULT_EVENT_VALUE,
  [END_DATE_COMMON]: endDate ?? DEFAULT_EVENT_VALUE,
});

/** Events from plan selection to payment. */
export const checkoutAnalytics = {
  sendEvent: sendSegmentEvent,
  sendCheckoutDurationSelected: sender(CHECKOUT_DURATION_SELECTED),
  sendProceedToPaymentSelected: sender(CHECKOUT_PROCEED_TO_PAYMENT_SELECTED),
  sendCheckoutCreditsRedeemedEvent: sender(CHECKOUT_CREDITS_REDEEMED),
  sendCheckoutReferralApplied: sender(CHECKOUT_REFERRAL_CODE_APPLIED),
  sendCheckoutComboGoalAdded: sender(CHECKOUT_COMBO_GOAL_ADDED),
  sendCheckoutComboGoalRemoved: sender(CHECKOUT_COMBO_GOAL_REMOVED),
  sendCheckoutSummaryViewed: sender(CHECKOUT_SUMMARY_VIEWED),
  sendCheckoutSummaryClosed: sender(CHECKOUT_SUMMARY_CLOSED),
  sendCheckoutOrderCreatedEvent: sender(CHECKOUT_ORDER_CREATED),
  sendCheckoutOrderCreationFailed: sender(CHECKOUT_ORDER_CREATION_FAILED),
  sendCheckoutPIPSelected: sender(CHECKOUT_PIP_SELECTED),
  sendCheckoutPIPFaqClicked: sender(CHECKOUT_PIP_FAQ_CLICKED),
  sendCheckoutPIPPartsSelected: sender(CHECKOUT_PIP_PARTS_SELECTED),
  sendCheckoutPACSelected: sender(CHECKOUT_CASH_PAYMENT_SELECTED),
  sendCheckoutCashPaymentCancelled: sender(CHECKOUT_CASH_PAYMENT_CANCELLED),
  sendCheckoutGenerateReceiptClicked: sender(CHECKOUT_GENERATE_RECEIPT_CLICKED),
  sendCheckoutReceiptGenerate: sender(CHECKOUT_RECEIPT_GENERATE),
  sendDownloadCashReceiptClicked: sender(CHECKOUT_DOWNLOAD_RECEIPT_CLICKED),
  sendCheckoutIciciBankLocatorClicked: sender(CHECKOUT_ICICI_BANK_LOCATOR),
  sendPayAtBankClick: sender(CHECKOUT_PAY_AT_BANK_SELECTED),

  /** The order event, categorised for the marketing services. */
  sendCheckoutOrderCreatedCategoryEvent: (properties: EventProperties, category: string): void =>
    sendSegmentEvent(`${CHECKOUT_ORDER_CREATED} ${category} Marketing`, properties),

  getAdditionalPaymentsCommonProperties,

  /** Defaults for a checkout that starts before a plan is chosen. */
  getDefaultCheckoutStartedItems: () =>
    getAdditionalPaymentsCommonProperties(BUSINESS_PLATFORM_VALUES.KOVANI),
} as const;
