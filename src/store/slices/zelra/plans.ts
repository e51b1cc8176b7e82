/*
 * Defines the requests and actions for a goal's plans, the learner's selection and bundle add-ons,
 * together with the reducer that stores them. A request's `url` builds the path from its
 * parameters, `read` turns the response into typed data, and the handlers passed to `on` receive
 * the parameters along with that data. This is how options that never reach the path can still
 * steer reading or storing. The exported wrappers gather their arguments into the single parameter
 * object that a request or action takes.
 */
import {
  type BundleAddOnDetails,
  readBundleAddOnDetails,
} from '@kovani/app/models/subscription/BundleAddOnDetails';
import { canBeSold } from '@kovani/app/models/subscription/planPrices';
import {
  readSubscriptionPlan,
  type SubscriptionPlan,
} from '@kovani/app/models/subscription/SubscriptionPlan';
import * as api from '@kovani/app/services/endpoints/payments';
import { readRecord, readRecords, readText, requireRecords, type UnknownRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';

/** A plan priced with a referral code. */
export interface ReferralPlan {
  /** The discount. */
  readonly referral: UnknownRecord;
  readonly subscription: SubscriptionPlan;
}

/** A goal's plans, and which of them the learner chose. */
interface GoalPricing {
  /**
   * Absent until a pricing request succeeds. A restored selection can create the entry earlier, so
   * a selected plan doesn't imply a loaded list.
   */
  readonly result?: {
    readonly goal: { readonly uid: string; readonly name: string; readonly icon: string };
    /**
     * Holds just the plans that passed `canBeSold`, in the order that the caller asked for.
     */
    readonly subscriptions: readonly SubscriptionPlan[];
  };
  /**
   * The whole plan, not its uid: loading the pricings again replaces `result` and leaves this copy
   * as it was.
   */
  readonly selectedPricing?: SubscriptionPlan;
  readonly selectedPricingWithReferral?: ReferralPlan;
}

/**
 * `premium` shapes the request path, while `reversePlans` is applied to the response after it
 * arrives.
 */
interface PricingOptions {
  readonly premium?: boolean;
  /** Screens swap this list and that of a code, so both must have the same order. */
  readonly reversePlans?: boolean;
}

const fetchPricings = defineRequest('zelra/FETCH_GOAL_PRICINGS', {
  url: ({ uid, premium }: PricingOptions & { uid: string }) => api.goalPlansPath(uid, premium),
  read(response, { reversePlans }): NonNullable<GoalPricing['result']> {
    const body = readRecord(response);
    const goal = readRecord(body.goal);
    // Plans are converted first because `canBeSold` works on the typed plan. With A, B and C in
    // the response and B not sellable, the result is A, C, or C, A when reversed.
    const plans = requireRecords(body.subscriptions).map(readSubscriptionPlan).filter(canBeSold);
    // `reverse` changes its array in place, which is fine here because `filter` has just created
    // it.
    return {
      goal: {
        uid: readText(goal.uid),
        name: readText(goal.name),
        icon: readText(goal.icon),
      },
      subscriptions: reversePlans ? plans.reverse() : plans,
    };
  },
});
/**
 * Without options the plans keep the order of the response.
 */
export const fetchGoalPricings = (goalUid: string, options: PricingOptions = {}) =>
  fetchPricings({ uid: goalUid, ...options });

/** The plan of the goal's batches. */
export const fetchSubscriptionVelgar = defineRequest('zelra/FETCH_VELGAR_PLAN', {
  // The response wraps the plan in `subscription`. `plansReducer` has no handler for this request,
  // so the plan doesn't enter this state.
  url: (goalUid: string) => api.batchPlanPath(goalUid),
  read: (response) => readSubscriptionPlan(readRecord(response).subscription),
});

export const getUserPurchasedItems = defineRequest('zelra/FETCH_PURCHASED_ITEMS', {
  url: () => api.purchasedItemsPath(),
  read: (response) => readRecords(readRecord(response).user_subscriptions),
  quiet: true,
});

// The learner's choice

const selectPlan = defineAction<{ goalUid: string; plan: SubscriptionPlan }>('zelra/SELECT_PLAN');
/** The plan that the learner chose for the goal; the payment steps read it. */
export const setSubscriptionSelectedForGoal = (goalUid: string, plan: SubscriptionPlan) =>
  selectPlan({ goalUid, plan });

/**
 * Leaving out `plan` is a change in itself: the reducer writes undefined over the goal's earlier
 * priced plan, and `selectedPricing` stays.
 */
const selectReferralPlan = defineAction<{ goalUid: string; plan?: ReferralPlan }>(
  'zelra/SELECT_PLAN_WITH_REFERRAL',
);
/** The selected plan priced with the referral code; empty without a code. */
export const setSubscriptionSelectedWithReferralCodeForGoal = (goalUid: string, plan?: ReferralPlan) =>
  selectReferralPlan({ goalUid, plan });

/**
 * The payload is already typed: the creator below passes each stored value through
 * `readSubscriptionPlan`, so the reducer can store the plans directly.
 */
const hydrateSelection = defineAction<ByKey<SubscriptionPlan>>('zelra/HYDRATE_PLAN_SELECTION');
/** Restores the plans selected in an earlier session, by goal. */
export const hydrateUserSubscriptionData = (plans: unknown) =>
  hydrateSelection(
    Object.fromEntries(
      Object.entries(readRecord(plans)).map(([goalUid, plan]) => [goalUid, readSubscriptionPlan(plan)]),
    ),
  );

// Bundles

interface AddOnOptions {
  /**
   * Becomes part of the add-ons path, so the response can depend on the code.
   */
  readonly referral?: string;
  /** Without a code, the plain add-ons can also be used as the discounted ones. */
  readonly shouldSetSameDataInReferral?: boolean;
}

/**
 * `url` ignores `shouldSetSameDataInReferral`; the flag travels with the parameters to the success
 * handler.
 */
const fetchAddOns = defineRequest('zelra/FETCH_BUNDLE_ADD_ONS', {
  url: ({ planUid, referral }: AddOnOptions & { planUid: string }) => api.bundleAddOnsPath(planUid, referral),
  read: readBundleAddOnDetails,
});
export const fetchBundleSubscriptions = (planUid: string, options: AddOnOptions = {}) =>
  fetchAddOns({ planUid, ...options });

/** The screens say why the code doesn't apply. */
export const fetchReferralAddOns = defineRequest('zelra/FETCH_BUNDLE_ADD_ONS_REFERRAL', {
  // Uses the same path builder as the plain add-ons, but here the code is required and the result
  // goes to the discounted map only.
  url: ({ planUid, referral }: { planUid: string; referral: string }) =>
    api.bundleAddOnsPath(planUid, referral),
  read: readBundleAddOnDetails,
  quiet: true,
  isLimited: true,
});
export const fetchBundleSubscriptionsForReferral = (planUid: string, referral: string) =>
  fetchReferralAddOns({ planUid, referral });
/**
 * Empties the message and leaves the add-ons themselves untouched.
 */
export const clearBundleAddOnReferralFail = defineAction('zelra/CLEAR_BUNDLE_ADD_ONS_REFERRAL_FAIL');

/** Fails for a goal that isn't sold as a bundle. */
export const fetchBundleSubscriptionDetails = defineRequest('zelra/FETCH_GOAL_BUNDLE', {
  url: (goalUid: string) => api.goalBundlePath(goalUid),
  quiet: true,
  // The goal isn't sold as a bundle.
  canBeRefused: true,
});

interface PlansState {
  /**
   * Missing from the initial state, so undefined means that no pricing request has started yet.
   * One flag covers all goals and doesn't tell which one is loading.
   */
  readonly isLoadingGoalPricing?: boolean;
  readonly zelraGoalPricingData: ByKey<GoalPricing>;
  /** By goal, then by plan. */
  readonly zelraGoalPricingDataMapping: ByKey<ByKey<SubscriptionPlan>>;
  /** By plan, as is the next field. */
  readonly bundleAddOnData: ByKey<BundleAddOnDetails>;
  /**
   * Two requests write here: the one with a code, and the plain one when its flag is set. For the
   * same plan, the later success wins.
   */
  readonly bundleAddOnDataReferral: ByKey<BundleAddOnDetails>;
  /** Why the last code doesn't apply to the add-ons. */
  readonly validateReferralError: string;
}

/**
 * Spreads the current entry before the changes, so storing a new `result` keeps the selected plans
 * and selecting a plan keeps `result`. The goal's entry and the map around it are replaced, not
 * mutated.
 */
const withPricing = (state: PlansState, goalUid: string, changes: GoalPricing): PlansState => ({
  ...state,
  zelraGoalPricingData: withEntry(state.zelraGoalPricingData, goalUid, {
    ...entryOf(state.zelraGoalPricingData, goalUid),
    ...changes,
  }),
});

export const plansReducer = reducerOf<PlansState>(
  {
    zelraGoalPricingData: {},
    zelraGoalPricingDataMapping: {},
    bundleAddOnData: {},
    bundleAddOnDataReferral: {},
    validateReferralError: '',
  },
  {
    ...fetchPricings.on({
      request: (state) => ({ ...state, isLoadingGoalPricing: true }),
      success(state, { uid }, result) {
        // Plans with the uids `a` and `b` become `{ a: planA, b: planB }`; a repeated uid keeps
        // the last plan.
        const plans = Object.fromEntries(result.subscriptions.map((plan) => [plan.uid, plan]));
        // `withPricing` must come first, because it returns a full state that still has the old
        // flag and mapping; the keys after it replace them.
        return {
          ...withPricing(state, uid, { result }),
          isLoadingGoalPricing: false,
          zelraGoalPricingDataMapping: withEntry(state.zelraGoalPricingDataMapping, uid, plans),
        };
      },
      // Ends the loading state but keeps plans from an earlier success.
      failure: (state) => ({ ...state, isLoadingGoalPricing: false }),
    }),
    ...selectPlan.on((state, { goalUid, plan }) => withPricing(state, goalUid, { selectedPricing: plan })),
    ...selectReferralPlan.on((state, { goalUid, plan }) =>
      withPricing(state, goalUid, { selectedPricingWithReferral: plan }),
    ),
    ...hydrateSelection.on((state, plans) =>
      Object.entries(plans).reduce(
        (at, [goalUid, plan]) => withPricing(at, goalUid, { selectedPricing: plan }),
        state,
      ),
    ),
    ...fetchAddOns.on({
      // Add-ons are keyed by the plan in the request's parameters, so nothing in the response has
      // to name it.
      success(state, { planUid, shouldSetSameDataInReferral }, details) {
        const { bundleAddOnData, bundleAddOnDataReferral: priced } = state;
        return {
          ...state,
          bundleAddOnData: withEntry(bundleAddOnData, planUid, details),
          bundleAddOnDataReferral: shouldSetSameDataInReferral ? withEntry(priced, planUid, details) : priced,
        };
      },
    }),
    ...fetchReferralAddOns.on({
      // Drops the reason given for the previous code, so it isn't shown while a new one is being
      // checked.
      request: (state) => ({ ...state, validateReferralError: '' }),
      success: (state, { planUid }, details) => ({
        ...state,
        bundleAddOnDataReferral: withEntry(state.bundleAddOnDataReferral, planUid, details),
      }),
      // Changes the message alone; add-ons stored earlier for the plan remain.
      failure: (state, _params, { message }) => ({ ...state, validateReferralError: message }),
    }),
    ...clearBundleAddOnReferralFail.on((state) => ({ ...state, validateReferralError: '' })),
  },
);

/**
 * Asks just for the fields declared here, so a root state whose `zelra` holds more fields fits
 * too.
 */
export const selectGoalPricing = ({ zelra }: { readonly zelra: PlansState }, goalUid: string) =>
  entryOf(zelra.zelraGoalPricingData, goalUid);
