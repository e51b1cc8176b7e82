import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { serverNow } from '@kovani/app/utils/serverTime';
import { isRunning, type SubscriptionEntry } from './subscription/SubscriptionEntry';
import { FREE_TRIAL, SORVEX_TYPE, TESK_TYPE, ZELRA_TYPE } from './subscription/subscriptionTypes';
import type User from './User';

/** Rules that depend on the learner's subscription to a goal. */

type Learner = User | null | undefined;

const DAY = 86_400_000;

/** The programme type of a course held at a centre. */
const OFFLINE_PROGRAMME_TYPE = 9;

/** The star-educator programme, on the live and the staging servers. */
export const KOVANI_HALVENS_GOAL_ID = 'OUUJV';
export const KOVANI_HALVENS_GOAL_ID_GAMMA = 'KDLIR';
/** The goal whose premium edition is the sibling product Stepvale. */
export const NEET_PG_GOAL_UID = 'SDDOC';

const GTP_GOALS: readonly string[] = ['IWFRC', 'NCLEX'];
const GOALS_WITHOUT_RENEWAL: readonly string[] = [
  KOVANI_HALVENS_GOAL_ID,
  KOVANI_HALVENS_GOAL_ID_GAMMA,
  'IWFRC',
];

export type PurchaseState = 'New Purchase' | 'Extension' | 'Renewal' | typeof DEFAULT_EVENT_VALUE;

export function purchaseState(learner: Learner, goalUid: string): PurchaseState {
  if (!learner) return 'New Purchase';
  if (!learner.uid) return DEFAULT_EVENT_VALUE;
  if (learner.zelraSubscriptionUids.includes(goalUid)) return 'Extension';
  return learner.expiredSubscriptionGoalIds.includes(goalUid) ? 'Renewal' : 'New Purchase';
}

const isUpgrade = (heldType: number | undefined, planType: number | undefined) =>
  heldType === TESK_TYPE
    ? planType === ZELRA_TYPE || planType === SORVEX_TYPE
    : heldType === ZELRA_TYPE && planType === SORVEX_TYPE;

/** Whether a plan of this type is a higher edition than the one that the learner holds. */
export function isUpgradeFor(
  learner: Learner,
  goalUid: string,
  planType: number,
): boolean | typeof DEFAULT_EVENT_VALUE {
  if (!learner?.zelraSubscriptions) return DEFAULT_EVENT_VALUE;
  return isUpgrade(learner.getSubscriptionForGoal(goalUid)?.subscription.type, planType);
}

export interface PlanToBuy {
  /** The goal's uid, or its name, which is all that a combo tells of its further goals. */
  readonly goal: string;
  /** A plan type code; undefined where the learner has yet to choose. */
  readonly type?: number;
}

/** Who has less left wants to renew. */
const RENEWAL_TIME = 21 * DAY;

/**
 * When the plan ends that a purchase would extend, in milliseconds; undefined if nothing runs for long. Trials neither
 * extend a plan nor are extended, and a lower edition isn't, either.
 */
export function planEndToExtend(learner: Learner, purchase: readonly PlanToBuy[]): number | undefined {
  const paid = purchase.filter((plan) => plan.type !== FREE_TRIAL);
  const extended = (learner?.allLatestSubscriptionsTypeWise ?? []).filter(
    ({ subscription: { type, value } }) =>
      type !== FREE_TRIAL && paid.some((plan) => isGoal(value, plan.goal) && !isUpgrade(type, plan.type)),
  );
  const end = Math.max(0, ...extended.map(({ endsAt }) => endsAt));
  return end - serverNow() > RENEWAL_TIME ? end : undefined;
}

/** The goals for which a learner has another plan than before, or has one for another time. */
export function goalsOfNewPlans(before: Learner, now: Learner): readonly string[] {
  const known = before?.allLatestSubscriptionsTypeWise;
  const plans = now?.allLatestSubscriptionsTypeWise;
  if (!known || !plans || before.uid !== now.uid) return [];
  const isKnown = ({ subscription: { type, value }, endsAt }: SubscriptionEntry) =>
    known.some(
      ({ subscription, endsAt: knownEnd }) =>
        subscription.type === type &&
        subscription.value.uid === value.uid &&
        // Copies of a profile can write the same end differently, and every purchase adds more.
        Math.abs(endsAt - knownEnd) < DAY,
    );
  return plans.filter((plan) => isRunning(plan) && !isKnown(plan)).map((plan) => plan.subscription.value.uid);
}

/** Links don't always write a goal's uid in capitals. */
const isGoal = ({ uid, name }: SubscriptionEntry['subscription']['value'], goal: string) =>
  goal !== '' && (uid.toLowerCase() === goal.toLowerCase() || name === goal);

/** When the learner's subscription to the goal began, in milliseconds; 0 without one. */
export function subscriptionStart(learner: Learner, goalUid: string): number {
  const entry = learner?.getSubscriptionForGoal(goalUid);
  return (entry && DateTimeUtils.getMillisFromIso(entry.started_at)) || 0;
}

/** Goals with a test flow of their own, to which the learner is always redirected. */
export const isGTPGoal = (goalUid: string) => GTP_GOALS.includes(goalUid);
export const isRedirectionRequiredForGTPGoal = isGTPGoal;

export const isGoalValidForGenericRenewal = (goalUid: string) => !GOALS_WITHOUT_RENEWAL.includes(goalUid);

/** The goal to renew when none is given: that of the most recently started active subscription. */
export function genericRenewalGoal(learner: Learner): string | null {
  const startOf = (entry: SubscriptionEntry) => DateTimeUtils.getMillisFromIso(entry.started_at);
  const running = (learner?.allLatestSubscriptionsTypeWise ?? []).filter(
    (entry) =>
      isRunning(entry) &&
      startOf(entry) < serverNow() &&
      isGoalValidForGenericRenewal(entry.subscription.value.uid),
  );
  const [latest] = [...running].sort((one, other) => startOf(other) - startOf(one));
  return latest?.subscription.value.uid ?? null;
}

/** A course and the current learner, as course screens select them from the store. */
interface CourseAndLearner {
  readonly data?: { readonly programmeType?: number; readonly isPrimaryCentreCourse?: boolean } | null;
  readonly user?: Learner;
}

export const isOfflineCourseAndCentreLearner = ({ data, user }: CourseAndLearner, goalUid: string) =>
  data?.programmeType === OFFLINE_PROGRAMME_TYPE && user?.isOfflineCentreLearner(goalUid) === true;

export const isOfflineCentreLearnerAndPrimaryCourse = ({ data, user }: CourseAndLearner, goalUid: string) =>
  data?.isPrimaryCentreCourse === true && user?.isOfflineCentreLearner(goalUid) === true;
