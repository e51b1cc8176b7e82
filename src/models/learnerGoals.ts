import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { serverNow } from '@kovani/app/utils/serverTime';
import type { SubscriptionEntry } from './subscription/SubscriptionEntry';
import { SORVEX_TYPE, TESK_TYPE, ZELRA_TYPE } from './subscription/subscriptionTypes';
import type User from './User';

/** Rules that depend on the learner's subscription to a goal. */

type Learner = User | null | undefined;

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

/** Whether a plan of this type is a higher edition than the one that the learner holds. */
export function isUpgradeFor(
  learner: Learner,
  goalUid: string,
  planType: number,
): boolean | typeof DEFAULT_EVENT_VALUE {
  if (!learner?.zelraSubscriptions) return DEFAULT_EVENT_VALUE;
  const current = learner.getSubscriptionForGoal(goalUid)?.subscription.type;
  if (current === TESK_TYPE) return planType === ZELRA_TYPE || planType === SORVEX_TYPE;
  return current === ZELRA_TYPE && planType === SORVEX_TYPE;
}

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
      entry.time_remaining > 0 &&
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
