import { goalAccess } from '@kovani/app/models/goalAccess';
import {
  readSubscriptionEntries,
  type SubscriptionEntry,
} from '@kovani/app/models/subscription/SubscriptionEntry';
import { learnerKey, rememberLearner, storage } from '@kovani/app/services/storage';
import { readDate } from '@kovani/app/utils/calendar';
import { isRecord, parseJson, readOptionalNumber } from '@kovani/platform/read';
import { defineAction } from '../../defineRequest';
import type { Thunk } from '../../requestAction';
import type { UserRootState } from './selectors';
import { withProfile } from './signIn';
import type { KnownPlans, UserState } from './types';

/** JSON: the `KnownPlans`, without the time that they had left then. */
const KNOWN_PLANS = learnerKey('known_plans');

const endOf = ({ expired_at }: SubscriptionEntry) => readDate(expired_at)?.getTime() ?? 0;

/** The host's profile and the server's can write the same end differently. Every purchase adds more than a day. */
const DAY_MS = 86_400_000;

/** Links don't always write a goal's uid in capitals. */
const isFor = (goalUid: string) => (entry: SubscriptionEntry) =>
  entry.subscription.value.uid.toLowerCase() === goalUid.toLowerCase();

/** The plans that another list lacks, or has for a shorter time. */
const missingIn = (others: readonly SubscriptionEntry[], plans: readonly SubscriptionEntry[]) =>
  plans.filter(
    (plan) =>
      !others.some(
        (other) => other.subscription.uid === plan.subscription.uid && endOf(other) > endOf(plan) - DAY_MS,
      ),
  );

/** Whether the learner has a plan for the goal that they don't know of, or has one for longer than they know. */
export function hasNewPlan({ user: { data, knownPlans } }: UserRootState, goalUid: string): boolean {
  const plans = data?.allLatestSubscriptionsTypeWise?.filter(isFor(goalUid)) ?? [];
  const running = plans.filter(({ time_remaining }) => time_remaining > 0);
  return missingIn(knownPlans?.plans ?? running, running).length > 0;
}

const plansShown = defineAction<string>('user/PLANS_SHOWN');
const plansRestored = defineAction<KnownPlans>('user/PLANS_RESTORED');

const store = (known: KnownPlans | null) =>
  storage.set(
    KNOWN_PLANS,
    JSON.stringify(known, (name, value) => (name === 'time_remaining' ? undefined : value)),
  );

/** The learner has read of their plans for the goal. */
export const notePlans =
  (goalUid: string): Thunk<void, UserRootState> =>
  (dispatch, getState) => {
    dispatch(plansShown(goalUid));
    store(getState().user.knownPlans);
  };

/**
 * The learner sees the goal's home. It shows whether there is a plan, but not that another phone has extended it. After a
 * refund, the next plan can end earlier than the old one, and is news nevertheless.
 */
export const noteHome =
  (goalUid: string, comesWithPlan: boolean): Thunk<void, UserRootState> =>
  (dispatch, getState) => {
    const { data, knownPlans } = getState().user;
    const known = knownPlans?.plans.filter(isFor(goalUid)) ?? [];
    const hadPlan = known.some(({ time_remaining }) => time_remaining > 0);
    if (comesWithPlan ? !hadPlan : !goalAccess(data, goalUid).hasPlan) dispatch(plansShown(goalUid));
    // Also for the next start after a login.
    store(getState().user.knownPlans);
  };

/** Goes on with what the learner knew in an earlier run. */
export const restorePlans = (): Thunk<Promise<void>, UserRootState> => async (dispatch, getState) => {
  const isSameLearner = rememberLearner();
  const stored = parseJson(await storage.get(KNOWN_PLANS));
  if (!isSameLearner()) return;
  if (!isRecord(stored)) {
    store(getState().user.knownPlans);
    return;
  }
  const serverTime = readOptionalNumber(stored.serverTime);
  dispatch(plansRestored({ serverTime, plans: readSubscriptionEntries(stored.plans) }));
};

export const knownPlansHandlers = {
  ...plansShown.on<UserState>((state, goalUid) => {
    const { data, knownPlans } = state;
    const listed = data?.allLatestSubscriptionsTypeWise;
    if (!listed || !knownPlans) return state;
    const shown = listed.filter(isFor(goalUid));
    const others = knownPlans.plans.filter((entry) => !isFor(goalUid)(entry));
    return { ...state, knownPlans: { serverTime: data.serverTime, plans: [...others, ...shown] } };
  }),
  ...plansRestored.on<UserState>((state, knownPlans) => {
    const { data } = state;
    const { plans, serverTime = 0 } = knownPlans;
    const restored = { ...state, knownPlans };
    if (!data || data.isAnonymous) return restored;
    const { serverTime: launched = serverTime, allLatestSubscriptionsTypeWise: listed } = data;
    if (listed && serverTime <= launched) return restored;
    // The host started the app with an older profile, or with one that lists no plans.
    const others = missingIn(plans, listed ?? []);
    return withProfile(restored, {
      uid: data.uid,
      current_epoch: Math.max(serverTime, launched),
      latest_user_subscriptions_type_wise: [...missingIn(others, plans), ...others],
    });
  }),
};
