import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { CHECKOUT_STARTED_SEG, checkoutAnalytics } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import { ANALYTICS_EVENT_NAMES as NAMES } from '@kovani/app/analytics/eventNames';
import { PROFILE_UI_KEYS as UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import {
  ANALYTICS_PROPERTY_KEYS as KEYS,
  SEGMENT_PROPERTY_KEYS as SEG,
} from '@kovani/app/analytics/propertyKeys';
import type { EventProperties } from '@kovani/app/analytics/transports';
import { isUpgradeFor, purchaseState } from '@kovani/app/models/learnerGoals';
import { totalOf, totalRowOf } from '@kovani/app/models/subscription/planPrices';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import {
  getSubscriptionTabType,
  getSubscriptionTypeText,
} from '@kovani/app/models/subscription/subscriptionTexts';
import { SWITCH_ZELRA, ZELRA_TYPE } from '@kovani/app/models/subscription/subscriptionTypes';
import type User from '@kovani/app/models/User';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { DEFAULT_EVENT_VALUE as NA } from '@kovani/app/utils/constants';
import { readText } from '@kovani/platform/read';
import { getCheckoutCommonEventData } from '../common/planEventData';
import type { Offer } from './codePrices';
import { type Tab, typeOfTab } from './plans';

export const SCREEN_NAME = 'SubscriptionPlanSelection';

/** The screen at the time of an event. */
interface EventContext {
  readonly user: User | null;
  readonly goalUid: string;
  readonly goalName: string;
  readonly extraEventsData: EventProperties;
  readonly typedCode: string;
  readonly isCodeApplied: boolean;
  readonly report: EventRedirection;
}

const CART_ITEMS: Readonly<Record<number, string>> = {
  30: 'Zelra Subscription 1 Month',
  180: 'Zelra Subscription 6 Month',
  365: 'Zelra Subscription 12 Month',
};

export function checkoutEvents(context: EventContext) {
  const { user, goalUid, goalName, extraEventsData } = context;
  const { sendKv, sendSegmentEvent } = analyticsSender;
  const purchase = (planType = 0) => ({
    [KEYS.PURCHASE_TYPE]: purchaseState(user, goalUid),
    [KEYS.IS_UPGRADE]: isUpgradeFor(user, goalUid, planType),
  });
  const learner = { [KEYS.LEARNER_ID]: user?.uid || null, [KEYS.LEARNER_USERNAME]: user?.username ?? null };
  const goalAndLearner = { [KEYS.GOAL_ID]: goalUid || '-', [KEYS.GOAL_NAME]: goalName || '-', ...learner };
  const code = { referral_code: context.typedCode, is_referral_successful: context.isCodeApplied };

  const reportPlan = (uiKey: string, plan: SubscriptionPlan | undefined, more: EventProperties = {}) =>
    context.report(uiKey, '-', 'onclick', {
      ...purchase(plan?.type),
      subscription_type: getSubscriptionTypeText(plan?.type),
      subscription_duration: plan?.duration,
      price: plan?.price ? Math.trunc(plan.price) : NA,
      ...more,
      ...getCheckoutCommonEventData(plan),
    });
  const plainPrice = (offer?: Offer) => ({
    [KEYS.SUBSCRIPTION_PRICE]: offer ? Math.trunc(totalOf(offer.plan)) : NA,
  });

  return {
    started: (link?: { readonly code: string; readonly type: string }) =>
      sendSegmentEvent(CHECKOUT_STARTED_SEG, {
        [SEG.GOAL_ID_SEG]: goalUid,
        [SEG.GOAL_NAME_SEG]: goalName,
        ...purchase(),
        [KEYS.LAST_PRIMARY_SOURCE_SECTION_SC]: link
          ? 'deeplink'
          : readText(extraEventsData[KEYS.LAST_PRIMARY_SOURCE_SECTION]) || NA,
        referral_code: link?.code || NA,
        [KEYS.REFERRAL_TYPE]: link?.type || NA,
        subscription_type: NA,
        ...checkoutAnalytics.getDefaultCheckoutStartedItems(),
      }),

    codeChecked(checked: string, isAccepted: boolean, referralType: string, offer: Offer | undefined) {
      if (isAccepted) {
        sendKv({
          ...extraEventsData,
          name: NAMES.ZELRA_APPLY_REFERRAL_CODE,
          ...learner,
          [KEYS.REFERRAL_CODE]: checked,
        });
      }
      reportPlan(UI_KEYS.REFERRAL_CODE_APPLIED, offer?.priced, {
        referral_code: checked,
        is_referral_successful: isAccepted,
        [KEYS.IS_COMBO]: false,
        [KEYS.REFERRAL_TYPE]: referralType || NA,
        ...plainPrice(offer),
      });
    },

    tabChanged: (tab: Tab, offer: Offer | undefined) =>
      context.report(UI_KEYS.SUBSCRIPTION_TYPE_SELECTED, '-', 'onclick', {
        ...purchase(typeOfTab(tab)),
        subscription_type: getSubscriptionTabType(tab),
        ...getCheckoutCommonEventData(offer?.priced),
      }),

    switchPressed: (tab: Tab) =>
      sendKv({
        name: tab === SWITCH_ZELRA ? NAMES.CLICK_ON_CHOOSE_ZELRA : NAMES.CLICK_ON_CHOOSE_SORVEX,
        ...goalAndLearner,
        [KEYS.LAST_PRIMARY_SOURCE_SECTION]: SCREEN_NAME,
      }),

    centres: (name: string, city?: string) =>
      sendKv(
        {
          name,
          ...goalAndLearner,
          [SEG.GOAL_ID_SEG]: goalUid || '-',
          [SEG.GOAL_NAME_SEG]: goalName || '-',
          [KEYS.LAST_PRIMARY_SOURCE_SECTION]: SCREEN_NAME,
          [SEG.LAST_PRIMARY_SOURCE_SECTION_SEG]: SCREEN_NAME,
          [SEG.LEARNER_UID_SEG]: user?.uid || null,
          [SEG.LEARNER_USERNAME_SEG]: user?.username ?? null,
          [KEYS.CITY]: city ?? null,
          [KEYS.KNOW_MORE_FLOW_TYPE]: 'App Subscription',
          [KEYS.BATCH_GROUP_TYPE]: city === undefined ? NA : 'MWeb',
          [KEYS.CITY_SELECT_FLOW]: 'App Subscription',
        },
        true,
      ),

    viewAll: () => sendKv({ name: NAMES.CLICK_ON_VIEW_ALL_PLANS, ...goalAndLearner }),

    cardPressed: (plan: SubscriptionPlan) => reportPlan(UI_KEYS.SUBSCRIPTION_DURATION_SELECTED, plan),

    proceedPressed: (offer: Offer | undefined) =>
      reportPlan(UI_KEYS.PROCEED_TO_PAYMENT_SELECTED, offer?.priced, { ...code, [KEYS.IS_COMBO]: false }),

    /** Returns the properties that the profile step takes along. */
    proceeded(offer: Offer, isFromRow: boolean): EventProperties {
      const { priced: plan } = offer;
      const amount = totalRowOf(plan)?.amount;
      const [noLearner, noText] = isFromRow ? ['', NA] : [NA, ''];
      const details = {
        ...extraEventsData,
        'Goal Name': goalName,
        [KEYS.GOAL_ID]: goalUid || null,
        [KEYS.LEARNER_ID]: user?.uid || noLearner,
        [KEYS.LEARNER_USERNAME]: user?.username ?? noLearner,
        [KEYS.ZELRA_SUBSCRIPTION_DURATION]: plan.duration,
        [KEYS.ZELRA_SUBSCRIPTION_AMOUNT]: amount,
        [KEYS.ZELRA_SUBSCRIPTION_TYPE]: plan.type || ZELRA_TYPE,
        [SEG.GOAL_ID_SEG]: goalUid || NA,
        [SEG.GOAL_NAME_SEG]: goalName || NA,
        [SEG.LEARNER_UID_SEG]: user?.uid || NA,
        [SEG.LEARNER_USERNAME_SEG]: user?.username ?? NA,
        [SEG.PLATFORM_SEG]: 'android',
        [SEG.SUBSCRIPTION_DURATION_SEG]: plan.duration,
        [SEG.PRICE_SEG]: amount && Math.trunc(amount),
        [SEG.SUBSCRIPTION_TYPE_SEG]: getSubscriptionTypeText(plan.type),
      };
      const payment = {
        ...details,
        [KEYS.REFERRAL_CODE]: offer.code || noText,
        [KEYS.HAS_REFERRAL_CODE]: offer.code !== '',
      };
      const reportDuration = () =>
        reportPlan(UI_KEYS.SUBSCRIPTION_DURATION_SELECTED, plan, { ...plainPrice(offer), ...code });
      sendKv({ ...details, name: NAMES.ZELRA_SELECT_SUBSCRIPTION_DURATION });
      if (!isFromRow) reportDuration();
      sendKv({ ...payment, name: NAMES.PROCEED_PAYMENT });
      analyticsSender.sendWebEngageEvent(details);
      if (isFromRow) reportDuration();
      const originGoal = readText(extraEventsData[KEYS.GOAL_NAME]) || noText;
      analyticsSender.sendAddToCartEventToFireBase(
        CART_ITEMS[plan.duration] ?? '',
        plan.price,
        goalUid,
        originGoal,
      );
      return payment;
    },
  };
}

export type CheckoutEvents = ReturnType<typeof checkoutEvents>;
