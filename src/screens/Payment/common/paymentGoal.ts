import { goalAccess } from '@kovani/app/models/goalAccess';
import { NEET_PG_GOAL_UID } from '@kovani/app/models/learnerGoals';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { Navigation } from '@kovani/app/navigation/types';
import { selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import { selectGoalPricing } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';

const NO_PLANS: readonly SubscriptionPlan[] = [];

/** The goal that a page's parameters name, or else the page's own. */
export const goalToBuy = (state: RootState, navigation: Navigation, goalUid: string) =>
  goalUid || (selectPageGoal(state, navigation)?.uid ?? '');

export const selectPlans = (state: RootState, goalUid: string) =>
  selectGoalPricing(state, goalUid)?.result?.subscriptions ?? NO_PLANS;

export const isSubscribedToGoal = (state: RootState, goalUid: string) =>
  goalAccess(selectUser(state), goalUid).hasPlan;

/** New buyers of exam goals see the longest plan first. */
export const shouldReversePlans = (state: RootState, goalUid: string) =>
  !isSubscribedToGoal(state, goalUid) &&
  goalUid !== NEET_PG_GOAL_UID &&
  !selectTopologyNode(state, goalUid)?.isNonTestPrep;
