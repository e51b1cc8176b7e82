import { handleEvent } from '@kovani/app/analytics/handleEvent';
import { SORVEX_TYPE } from '@kovani/app/models/subscription/subscriptionTypes';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { CONTROL_VARIATION } from '@kovani/app/store/experiments';
import type { Thunk } from '@kovani/app/store/requestAction';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  checkAndFetchPriceHikeData,
  getCentrePlanSubscriptionData,
  getPriceHikeDataToShow,
  selectCentrePlanData,
} from '@kovani/app/store/slices/priceHike';
import { getSubscriptionFeaturesForSorvex, selectSorvexValueProps } from '@kovani/app/store/slices/sorvex';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import * as zelra from '@kovani/app/store/slices/zelra';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { readFlag, readNumber, readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { checkCode, type Unchecked } from '../common/codeCheck';
import { selectCodePlaceholder, setupReferralCopyExperiment } from '../common/codeExperiment';
import { readBuyer } from '../common/PaymentGate';
import { goalToBuy, isSubscribedToGoal, selectPlans, shouldReversePlans } from '../common/paymentGoal';
import { checkAddOns } from '../common/paymentSteps';
import { loadPendingPayment } from '../common/pendingPayment';
import { type AppliedCode, applyCode, type CodePlan } from './codePrices';

export const readParams = paramsReader('SubscriptionPlanSelection', {
  goalUid: readText,
  duration: readOptionalNumber,
  selectHighestSubscriptionPlan: readFlag,
  referral_code: readText,
  extraEventsData: readRecord,
  isOpenedFromTab: readFlag,
  handleNormalBack: readFlag,
  sorvex: readFlag,
  default_tesk: readFlag,
  openedAfterChooseSubscription: readFlag,
  isSubscriptionPlansPreFetched: readFlag,
  isSorvexAvailablePreFetched: readFlag,
  recommendedReferralExpVariation: (value) => readText(value) || CONTROL_VARIATION,
  maximumDiscountPercentage: (value) => readNumber(value),
});

/** Resolves with the goal's plans, or with undefined on failure. */
const loadPlans =
  (
    goalUid: string,
    isPreFetched: boolean,
  ): Thunk<Promise<ReturnType<typeof selectPlans> | undefined>, RootState> =>
  async (dispatch, getState, screenKey) => {
    const reversePlans = shouldReversePlans(getState(), goalUid);
    const request = zelra.fetchGoalPricings(goalUid, { premium: true, reversePlans });
    const atHand = selectPlans(getState(), goalUid);
    if (isPreFetched && atHand.length > 0) return atHand;
    return (await dispatch({ ...request, screenKey }))?.data.subscriptions;
  };

const loadFeatures =
  (goalUid: string): Thunk<void, RootState> =>
  (dispatch, getState, screenKey) => {
    if (settings.isNewPaymentScreenEnable && !selectSorvexValueProps(getState(), goalUid))
      dispatch({ ...getSubscriptionFeaturesForSorvex(goalUid), screenKey });
  };

/** Loads what surrounds the plans, as far as the store lacks it. */
const loadDetails =
  (goalUid: string): Thunk<void, RootState> =>
  (dispatch, getState, screenKey) => {
    dispatch(checkAndFetchPriceHikeData());
    dispatch(setupReferralCopyExperiment());
    if (!getState().zelra.defaultReferralData.referral_code)
      dispatch({ ...zelra.getDefaultReferralCodeDetails(), screenKey });
    dispatch(loadFeatures(goalUid));
  };

export type Verdict =
  | { readonly is: 'accepted'; readonly applied: AppliedCode }
  /** The server says why. */
  | { readonly is: 'refused'; readonly reason: string }
  | { readonly is: 'invalid' }
  | Unchecked;

const validateCode =
  (code: string, goalUid: string, hasPremium: boolean): Thunk<Promise<Verdict>, RootState> =>
  async (dispatch, getState, screenKey) => {
    const reversePlans = shouldReversePlans(getState(), goalUid);
    const request = zelra.validateReferralAll(code, goalUid, { premium: hasPremium, reversePlans });
    const check = await dispatch(checkCode({ ...request, screenKey }));
    if (check.is !== 'answered') return check;
    const { plans, refusal } = check.data;
    if (plans) return { is: 'accepted', applied: applyCode(code, plans, selectPlans(getState(), goalUid)) };
    return refusal ? { is: 'refused', reason: refusal } : { is: 'invalid' };
  };

/** A plan's price with the code that was just applied on its add-ons page; empty without a code or for other goals. */
const priceFromAddOns =
  (code: string, planUid: string, goalUid: string): Thunk<readonly CodePlan[], RootState> =>
  (_dispatch, getState) => {
    const { referral = {}, subscription } = entryOf(getState().zelra.bundleAddOnDataReferral, planUid) ?? {};
    const priced = code && subscription ? [{ referral, subscription }] : [];
    return applyCode(code, priced, selectPlans(getState(), goalUid)).entries;
  };

export const actions = {
  loadPlans,
  loadDetails,
  loadFeatures,
  findTopologyNode,
  validateCode,
  priceFromAddOns,
  checkAddOns,
  loadPendingPayment,
  readBuyer,
  getCentrePlanSubscriptionData,
  saveReferralData: zelra.saveReferralData,
  setSubscriptionSelectedForGoal: zelra.setSubscriptionSelectedForGoal,
  setSubscriptionSelectedWithReferralCodeForGoal: zelra.setSubscriptionSelectedWithReferralCodeForGoal,
  raiseError,
  handleEvent,
};

export function mapState(state: RootState, { navigation }: ScreenProps) {
  const params = readParams(navigation);
  const goalUid = goalToBuy(state, navigation, params.goalUid);
  const node = selectTopologyNode(state, goalUid);
  const goal = zelra.selectGoalPricing(state, goalUid)?.result?.goal;
  const plans = selectPlans(state, goalUid);
  return {
    user: selectUser(state),
    goalUid,
    goalName: goal?.name || node?.name || '',
    goalIcon: goal?.icon ?? '',
    plans,
    isSubscribed: isSubscribedToGoal(state, goalUid),
    // A tab without plans would be a dead end, whatever the goal's flag says.
    isSorvexAvailable:
      (node === undefined || node.isSorvexAvailable || params.isSorvexAvailablePreFetched) &&
      plans.some(({ type }) => type === SORVEX_TYPE),
    isCentreAvailable: node?.isCentreAvailable === true,
    sorvexValueProps: selectSorvexValueProps(state, goalUid),
    priceHike: getPriceHikeDataToShow(state, goalUid),
    centrePlanData: selectCentrePlanData(state),
    referralData: state.zelra.referralData,
    defaultReferralData: state.zelra.defaultReferralData,
    codePlaceholder: selectCodePlaceholder(state),
  };
}

export type PlanSelectionProps = ConnectedProps<typeof mapState, typeof actions>;
