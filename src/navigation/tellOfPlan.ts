import type { Thunk } from '@kovani/app/store/requestAction';
import type { NavRootState } from '@kovani/app/store/slices/nav';
import { showToast } from '@kovani/platform/ui/toast';
import { homes } from './homeTabs';
import { navigateTo } from './navigateTo';
import {
  type RouteName,
  ZELRA_DRAWER,
  ZELRA_DRAWER_NON_EXAM,
  ZELRA_MAIN,
  ZELRA_MAIN_NON_EXAM,
} from './routeNames';

const HOMES_WITH_PLAN: readonly string[] = [ZELRA_DRAWER, ZELRA_DRAWER_NON_EXAM];
const HOMES_WITHOUT_PLAN: readonly string[] = [ZELRA_MAIN, ZELRA_MAIN_NON_EXAM];

const PURCHASE_STEPS: readonly string[] = [
  'ChooseSubscriptionScreen',
  'SubscriptionPlanSelection',
  'BundlePlansSelectionScreen',
  'ProfileDetails',
] satisfies RouteName[];

export const frontRoute = ({ nav }: NavRootState) => nav.routes.at(-1)?.routeName ?? '';

export const isAtHome = (state: NavRootState) => Object.hasOwn(homes, frontRoute(state));

/** Whether this home comes with a plan; undefined for any other route. */
export const isPlanHome = (route = ''): boolean | undefined =>
  HOMES_WITH_PLAN.includes(route) || (HOMES_WITHOUT_PLAN.includes(route) ? false : undefined);

/** Says that a purchase has arrived, and opens the home that comes with it in place of what sells plans. */
export const tellOfPlan =
  (goalUid: string): Thunk<void, NavRootState> =>
  (dispatch, getState) => {
    showToast('Your plan is active');
    const route = frontRoute(getState());
    if (isPlanHome(route) === false || PURCHASE_STEPS.includes(route)) dispatch(openGoalHome(goalUid));
  };

export const openGoalHome = (goalUid: string) =>
  navigateTo({ routeName: 'GoalHome', key: 'navigation_reset', params: { goalId: goalUid } });
