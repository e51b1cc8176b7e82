import { CHECKOUT_STARTED_SEG, checkoutAnalytics } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import {
  ANALYTICS_PROPERTY_KEYS as KEYS,
  SEGMENT_PROPERTY_KEYS as SEG,
} from '@kovani/app/analytics/propertyKeys';
import {
  KOVANI_HALVENS_GOAL_ID,
  KOVANI_HALVENS_GOAL_ID_GAMMA,
  type PlanToBuy,
  purchaseState,
} from '@kovani/app/models/learnerGoals';
import {
  type PendingPaymentStatus,
  unfinishedPayment,
} from '@kovani/app/models/subscription/PendingPaymentStatus';
import { makeCompatiblePlatformSubscriptionData } from '@kovani/app/models/subscription/paymentMethods';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { SORVEX_TYPE, TESK_TYPE, ZELRA_TYPE } from '@kovani/app/models/subscription/subscriptionTypes';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { RouteParams } from '@kovani/app/router/types';
import * as pages from '@kovani/app/services/endpoints/checkout';
import {
  CONTROL_VARIATION,
  joinExperiment,
  loadThresholds,
  TEST1_VARIATION,
} from '@kovani/app/store/experiments';
import type { Thunk, TypedRequestAction } from '@kovani/app/store/requestAction';
import { checkAndFetchPriceHikeData } from '@kovani/app/store/slices/priceHike';
import { loadEditionFeatures } from '@kovani/app/store/slices/sorvex';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import {
  loadAccessControl,
  selectAccessControl,
  selectCurrentGoal,
  selectUser,
} from '@kovani/app/store/slices/user';
import * as zelra from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { isUnknown } from '@kovani/app/store/withOutcome';
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { readFlag, readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { isSubscribedToGoal, selectPlans } from '../common/paymentGoal';
import { checkAddOns } from '../common/paymentSteps';
import { loadPendingPayment } from '../common/pendingPayment';
import { applyCode } from '../planSelection/codePrices';
import {
  DETAILS_TIME_LIMIT,
  describeOpenPayment,
  type OpenPayment,
  owedGoalOf,
  type Reminder,
} from './openPayment';
import { coveredEdition, highestDiscount, offerKind, purchaseDestination } from './purchaseDestination';

export const readParams = paramsReader(['SubscriptionPricingLandingScreen', 'SubscriptionPricingTab'], {
  uid: readText,
  navigation_reset: readFlag,
  isGenericReferral: readFlag,
  isPlatform: readFlag,
  goalSlug: readText,
  primaryUid: readText,
  subscriptionType: readOptionalNumber,
  addOnUid: readText,
  addOnGoalUid: readText,
  referral_code: readText,
  isUpgradeToBrowser: readFlag,
  fromApp: readFlag,
  isSubscriptionPlansPreFetched: readFlag,
  openedAfterChooseSubscription: readFlag,
  openedAfterRefund: readFlag,
  sorvex: readFlag,
  extraEventsData: readRecord,
});

type Params = ReturnType<typeof readParams>;

/** A page where somebody can pay for plans. */
interface Sale {
  readonly sells: readonly PlanToBuy[];
}

/** A page to open. */
export type Step =
  | { readonly to: 'refund' }
  | ({ readonly to: 'hostPlans' | 'hostValueProps' | 'combo' } & Sale)
  | ({ readonly to: 'webView'; readonly url: string } & Sale)
  | ({ readonly to: 'browser'; readonly urlFor: (token: string) => string } & Sale)
  | { readonly to: 'nextPart'; readonly url: string }
  | { readonly to: 'cash'; readonly status: PendingPaymentStatus | undefined }
  | { readonly to: 'plans' | 'editions'; readonly params: RouteParams }
  | ({ readonly to: 'payment'; readonly planUid: string; readonly isBatch: boolean } & Sale)
  | { readonly to: 'nowhere'; readonly message: string };

/** An earlier payment, to be completed before the learner sees the plans. */
export interface PaymentFirst {
  readonly to: 'reminder';
  readonly reminder: Reminder;
  /** The reminder with the details that were late. */
  readonly complete: Promise<Reminder>;
  readonly payment: Step;
  readonly plans: Step;
}

export type Destination = Step | PaymentFirst;

/** Resolves with undefined if what decides the step failed to load. */
type Search = Thunk<Promise<Destination | undefined>, RootState>;

const DEFAULT_DISCOUNT_PERCENTAGE = 10;

/**
 * Determines the next step of a goal's purchase. A repeated search doesn't report another checkout, and doesn't insist on
 * what the first one couldn't find out.
 */
export function findDestination(
  goalUid: string,
  params: Params,
  isTab: boolean,
  isRepeated: boolean,
): Search {
  if (params.isPlatform) return findBatchPlan(goalUid);
  const isStarProgramme = [KOVANI_HALVENS_GOAL_ID, KOVANI_HALVENS_GOAL_ID_GAMMA].includes(goalUid);
  return isStarProgramme ? findStarPlan(goalUid) : findForGoal(goalUid, params, isTab, isRepeated);
}

const payFor =
  (goalUid: string, plan: SubscriptionPlan | undefined, isBatch: boolean): Thunk<Destination> =>
  (dispatch) => {
    if (!plan?.uid) return { to: 'nowhere', message: 'Something went wrong' };
    dispatch(zelra.setSubscriptionSelectedForGoal(goalUid, plan));
    dispatch(zelra.setSubscriptionSelectedWithReferralCodeForGoal(goalUid));
    return { to: 'payment', planUid: plan.uid, isBatch, sells: [{ goal: goalUid, type: plan.type }] };
  };

const findBatchPlan =
  (goalUid: string): Search =>
  async (dispatch, _getState, screenKey) => {
    const response = await dispatch({ ...zelra.fetchSubscriptionVelgar(goalUid), screenKey });
    if (!response) return undefined;
    return dispatch(payFor(goalUid, makeCompatiblePlatformSubscriptionData(response.data), true));
  };

const findStarPlan =
  (goalUid: string): Search =>
  async (dispatch, getState, screenKey) => {
    if (isSubscribedToGoal(getState(), goalUid))
      return { to: 'nowhere', message: 'You are already subscribed' };
    const response = await dispatch({ ...zelra.fetchGoalPricings(goalUid), screenKey });
    return response && dispatch(payFor(goalUid, response.data.subscriptions[0], false));
  };

function sendCheckoutEvent(state: RootState, goalUid: string, params: Params) {
  const properties = {
    [SEG.GOAL_ID_SEG]: goalUid,
    [SEG.GOAL_NAME_SEG]: selectTopologyNode(state, goalUid)?.name ?? DEFAULT_EVENT_VALUE,
    [KEYS.PURCHASE_TYPE]: purchaseState(selectUser(state), goalUid),
    [KEYS.IS_UPGRADE]: params.isUpgradeToBrowser && params.fromApp,
    [SEG.REFERRAL_CODE_SEG]: params.referral_code || DEFAULT_EVENT_VALUE,
    ...checkoutAnalytics.getDefaultCheckoutStartedItems(),
  };
  checkoutAnalytics.sendEvent(CHECKOUT_STARTED_SEG, properties);
  checkoutAnalytics.sendEvent(`Checkout- Started ${goalUid} Marketing`, properties);
  activity.sendAddToCartToAppsFlyer?.(properties);
  activity.sendAddToCartToFacebook?.(properties);
}

const findForGoal =
  (goalUid: string, params: Params, isTab: boolean, isRepeated: boolean): Search =>
  async (dispatch, getState, screenKey) => {
    const send = <Data>(request: TypedRequestAction<Data>) => dispatch({ ...request, screenKey });
    // After the edition choice, the responses of the first pass are still fresh.
    const isSecondPass =
      params.openedAfterChooseSubscription &&
      params.isSubscriptionPlansPreFetched &&
      selectPlans(getState(), goalUid).length > 0;

    // New buyers choose in the host, which has its own list; this one only serves to find an offer in it.
    const isSubscribed = isSubscribedToGoal(getState(), goalUid);
    const loadPlans = () => {
      const request = zelra.fetchGoalPricings(goalUid, { premium: true });
      if (isSubscribed) return send(request);
      return offerKind(params) && send(quietly(request));
    };
    const thresholds = dispatch(loadThresholds());
    const join = (key: string) => thresholds.then(() => dispatch(joinExperiment(key)));
    let recommendedReferralExpVariation: string = CONTROL_VARIATION;
    join(EXPERIMENT_KEYS.RECOMMENDED_REFERRAL_CODE).then((variation) => {
      recommendedReferralExpVariation = variation;
    });
    if (!isSecondPass) {
      send(zelra.getDefaultReferralCodeDetails());
      // Loaded early: a price-hike card that comes late moves the plans under the learner's finger.
      if (isSubscribed) dispatch(checkAndFetchPriceHikeData());
    }
    // The plans and the comparison of editions show them, and must not change their texts under the reader.
    const features = isSubscribed ? dispatch(loadEditionFeatures(goalUid)) : undefined;
    const isEditionOpen = isSubscribed && !params.sorvex && !params.openedAfterChooseSubscription;
    const validation =
      isEditionOpen && params.referral_code
        ? send(zelra.validateReferralAll(params.referral_code, goalUid, { premium: true }))
        : undefined;
    const [hasPlans, bundle, status, planSelectionExpVariation, permissions] = await Promise.all([
      isSecondPass || loadPlans(),
      isSecondPass ? undefined : send(zelra.fetchBundleSubscriptionDetails(goalUid)),
      dispatch(loadPendingPayment(goalUid, !isSecondPass)),
      join(EXPERIMENT_KEYS.MWEB_PLAN_SELECTION),
      isSecondPass ? undefined : dispatch(loadAccessControl(goalUid)),
      dispatch(findTopologyNode(goalUid)),
    ]);

    const state = getState();
    const isContinued = isRepeated || isSecondPass || params.openedAfterRefund;
    if (!isContinued) sendCheckoutEvent(state, goalUid, params);
    // Prices would sell again what is still being paid for. But who tries again, or has chosen an edition since, goes on
    // with what is known.
    if (status === 'unknown' && !isContinued) return undefined;
    const anyPlan = [{ goal: goalUid }];
    if (bundle?.data)
      return { to: 'webView', url: pages.bundleGoalPage(goalUid, params.goalSlug), sells: anyPlan };

    const pending = status === 'unknown' ? undefined : status;
    const unfinished = unfinishedPayment(pending);
    const isRefundDue = pending?.data.show_refund_screen === true && !params.openedAfterRefund;
    const openPayment = isRefundDue ? 'refund' : unfinished;
    if (openPayment && pending && !isTab) return openPaymentPage(openPayment, pending);
    if (isSubscribed && !hasPlans) return undefined;

    const isPlanSelectionExperiment = planSelectionExpVariation === TEST1_VARIATION;
    const mayTakeOffer = !selectCurrentGoal(state)?.isSubscribed && !unfinished;
    const offer = mayTakeOffer && (await dispatch(findOffer(goalUid, params, isPlanSelectionExperiment)));
    if (offer) return offer;

    const plans = selectPlans(state, goalUid);
    const sells = (type: number) => plans.some((plan) => plan.type === type);
    const hasPremium = selectTopologyNode(state, goalUid)?.isSorvexAvailable ?? sells(SORVEX_TYPE);
    const access = selectAccessControl(state, goalUid);
    const hasLight = access?.tesk_sub_exists || sells(TESK_TYPE);
    const to = purchaseDestination({
      hasPremium,
      hasLight,
      isPlanSelectionExperiment,
      isSubscribed,
      isEditionChosen: params.openedAfterChooseSubscription,
      isPremiumChosen: params.sorvex,
      isGenericReferral: params.isGenericReferral,
    });
    // The comparison would lack an edition.
    if (to === 'editions' && !access && isUnknown(permissions?.failure) && !isRepeated) return undefined;
    if (to === 'hostPlans' || to === 'hostValueProps') {
      const plans: Step = { to, sells: anyPlan };
      if (!openPayment || !pending) return plans;
      // The host's list may sell the plan once more, whereas the app's own checks for itself.
      const described = await dispatch(describeOpenPayment(openPayment, pending));
      return { to: 'reminder', ...described, payment: openPaymentPage(openPayment, pending), plans };
    }
    if (to === 'browserUpgrade' || to === 'browserExtend') {
      const isUpgrade = to === 'browserUpgrade';
      return {
        to: 'browser',
        urlFor: (token) => pages.getBrowserDeeplinkZelraUser(token, params.referral_code, goalUid, isUpgrade),
        sells: isUpgrade ? [{ goal: goalUid, type: SORVEX_TYPE }] : anyPlan,
      };
    }

    // Only this variation shows the percentage, so nobody else waits for the coupons.
    const variation = recommendedReferralExpVariation;
    const maximumDiscountPercentage =
      variation === TEST1_VARIATION && plans[0]
        ? highestDiscount((await send(zelra.fetchCouponData(plans[0].uid)))?.data)
        : DEFAULT_DISCOUNT_PERCENTAGE;
    const [validated] = await Promise.all([
      withTimeLimit(validation, DETAILS_TIME_LIMIT),
      withTimeLimit(features, DETAILS_TIME_LIMIT),
    ]);
    const { entries } = applyCode(params.referral_code, validated?.data.plans ?? [], plans);
    return {
      to,
      params: {
        ...coveredEdition(
          entries.filter(({ discount }) => discount).map(({ subscription }) => subscription.type),
          to === 'editions' && hasPremium ? SORVEX_TYPE : ZELRA_TYPE,
        ),
        isSubscriptionPlansPreFetched: true,
        isSorvexAvailablePreFetched: hasPremium,
        recommendedReferralExpVariation: variation,
        maximumDiscountPercentage,
        ...(to === 'editions' && {
          teskSubExists: hasLight,
          isPlanSelectionExp: isPlanSelectionExperiment,
          goalName: zelra.selectGoalPricing(state, goalUid)?.result?.goal.name,
        }),
      },
    };
  };

function openPaymentPage(payment: OpenPayment, status: PendingPaymentStatus): Step {
  if (payment === 'refund') return { to: 'refund' };
  if (payment === 'cash') return { to: 'cash', status };
  const url = pages.getPaymentDeeplinkPath(owedGoalOf(status), status.data.subscription_uid);
  return { to: 'nextPart', url };
}

/** Resolves with undefined if the link holds no offer that the goal sells. */
const findOffer =
  (goalUid: string, params: Params, isPlanSelectionExperiment: boolean): Search =>
  async (dispatch, getState) => {
    const { primaryUid, addOnUid, addOnGoalUid } = params;
    const kind = offerKind(params);
    const plan = selectPlans(getState(), goalUid).find(({ uid }) => uid === primaryUid);
    if (!kind || !plan) return undefined;
    dispatch(payFor(goalUid, plan, false));
    const main = { goal: goalUid, type: plan.type };
    if (kind === 'plan')
      return { to: 'webView', url: pages.getPaymentDeeplinkPath(goalUid, primaryUid), sells: [main] };
    if (!addOnGoalUid || !(await dispatch(checkAddOns(primaryUid, '')))) return undefined;
    const sells = [main, { goal: addOnGoalUid }];
    if (!isPlanSelectionExperiment) return { to: 'combo', sells };
    const urlFor = (token: string) => pages.getBrowserComboDeeplink(token, goalUid, addOnUid, primaryUid);
    return { to: 'browser', urlFor, sells };
  };
