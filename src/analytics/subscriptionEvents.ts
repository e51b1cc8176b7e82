/*
 * Sends the events on the way from the subscription home to payment, all through `sendKv`. Most
 * senders come from three small factories that fix the event's name in advance: one takes just
 * properties, one takes the source as separate arguments, and one takes a goal's name and uid. The
 * remaining senders turn their own arguments into properties. The order in which each object is
 * put together decides which value wins when a key occurs twice.
 */
import { ANALYTICS_EVENT_NAMES as NAMES } from './eventNames';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { type EventProperties, sendKv } from './transports';

/**
 * The properties are spread after the name, so they must not contain a `name` of their own, which
 * would replace the event's. Without an argument the event consists of its name alone.
 */
const eventOf =
  (name: string) =>
  (properties: EventProperties = {}): void =>
    sendKv({ name, ...properties });

/** The source is a separate argument and overrides the one in the properties. */
const eventWithSource =
  (name: string) =>
  (properties: EventProperties, place?: string, section?: string): void =>
    sendKv({
      name,
      ...properties,
      [KEYS.LAST_PRIMARY_SOURCE]: place,
      [KEYS.LAST_PRIMARY_SOURCE_SECTION]: section,
    });

/**
 * The goal's name comes before its uid. Both are strings, so the compiler won't notice if they are
 * swapped.
 */
const goalPageOf =
  (name: string) =>
  (goalName: string, goalUid: string, place?: string): void =>
    sendKv({ name, 'Goal Id': goalUid, 'Goal Name': goalName, [KEYS.LAST_PRIMARY_SOURCE]: place });

/** Events from the subscription home to payment. */
export const subscriptionEvents = {
  sendFreeTrialOnboardingComplete: eventOf('Zelra: Free Trial Onboarding Complete'),
  sendFreeTrialUnlocked: eventOf('Zelra: Free Trial Unlocked'),
  sendStartFreeTrial: eventOf('Zelra: Start Free Trial'),
  sendSelectUnlockFreeTrial: eventOf('Zelra: Select Unlock Free Trial'),
  sendZelraRenewCardVisible: eventOf('Zelra: Extend Subscription Card Visible'),
  sendZelraHomeAnalytics: eventOf(NAMES.ZELRA_HOME_SCREEN),
  sendZelraHomeActionAnalytics: eventOf(NAMES.ZELRA_HOME_SCREEN_ACTIONS),
  sendAbandonedCardDisplayEvent: eventOf(NAMES.ABANDONED_CART_MODAL_DISPLAY),
  sendAbandonedCardSubmitFeedbackEvent: eventOf(NAMES.ABANDONED_CART_MODAL_SUBMIT_FEEDBACK),

  sendRegisterNowEvent: eventWithSource(NAMES.REGISTER_NOW),
  sendEnterInvoiceDetails: eventWithSource(NAMES.ENTER_INVOICE_DETAILS),
  sendProceedPaymentAnalytics: eventWithSource(NAMES.PROCEED_PAYMENT),
  sendZelraCheckoutAnalytics: eventWithSource(NAMES.PAYMENT_SELECTION),
  sendZelraPaymentSuccessAnalytics: eventWithSource(NAMES.PURCHASE_ZELRA),
  sendZelraPaymentFailureAnalytics: eventWithSource(NAMES.PAYMENT_FAILURE),
  sendSeeFAQsEvent: eventWithSource(NAMES.ZELRA_COURSE_SEE_FAQS),
  sendSeeReviewsEvent: eventWithSource(NAMES.ZELRA_COURSE_SEE_REVIEWS),
  // Turns the title and uid into properties. The source has to go on as separate arguments,
  // because `eventWithSource` sets both source keys last, even to undefined when they are left
  // out.
  sendZelraSeeallAnalytics: (title: string, uid: string, place?: string, section?: string): void =>
    eventWithSource(NAMES.ZELRA_SEE_ALL)({ title, uid }, place, section),

  sendZelraGoalGroupPageAnalytics: goalPageOf(NAMES.ZELRA_GOAL_GROUP_SCREEN),
  sendZelraGoalPageAnalytics: goalPageOf(NAMES.ZELRA_GOAL_SCREEN),

  // `source` is spread last, so it can override the learner's id and username if it has the same
  // keys.
  sendGetSubscriptionClickEvent: (uid: string, username: string, source: EventProperties): void =>
    sendKv({
      name: NAMES.ZELRA_GET_SUBSCRIPTION,
      [KEYS.LEARNER_ID]: uid,
      [KEYS.LEARNER_USERNAME]: username,
      ...source,
    }),
  // For events without a sender of their own: here the caller supplies the name with each call.
  sendZelraEvent: (name: string, properties: EventProperties): void => sendKv({ name, ...properties }),
} as const;
