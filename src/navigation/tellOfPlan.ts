import type { Thunk } from '@kovani/app/store/requestAction';
import type { NavRootState } from '@kovani/app/store/slices/nav';
import { hasNewPlan, notePlans, readNewestProfile, type UserRootState } from '@kovani/app/store/slices/user';
import { isGuest } from '@kovani/app/store/slices/user/learner';
import { showToast } from '@kovani/platform/ui/toast';
import { homes } from './homeTabs';
import { navigateTo } from './navigateTo';
import { ZELRA_MAIN, ZELRA_MAIN_NON_EXAM } from './routeNames';
import type { Navigation } from './types';

type Root = UserRootState & NavRootState;

const HOMES_WITHOUT_PLAN: readonly unknown[] = [ZELRA_MAIN, ZELRA_MAIN_NON_EXAM];

const frontRoute = ({ nav }: NavRootState) => nav.routes.at(-1)?.routeName ?? '';

export const isAtHome = (state: NavRootState) => Object.hasOwn(homes, frontRoute(state));

/** The home in front sells plans. */
export const isAtHomeWithoutPlan = (state: NavRootState) => HOMES_WITHOUT_PLAN.includes(frontRoute(state));

/** Tells the learner of a plan that is new to them. */
export const announcePlan =
  (goalUid: string): Thunk<void, UserRootState> =>
  (dispatch, getState) => {
    if (!hasNewPlan(getState(), goalUid)) return;
    showToast('Your plan is active');
    dispatch(notePlans(goalUid));
  };

/** Also opens the home that comes with the plan, unless the learner is at one. */
export const tellOfPlan =
  (goalUid: string): Thunk<void, Root> =>
  (dispatch, getState) => {
    dispatch(announcePlan(goalUid));
    if (isAtHome(getState()) && !isAtHomeWithoutPlan(getState())) return;
    const params = { goalId: goalUid, isSubscribed: true };
    dispatch(navigateTo({ routeName: 'GoalHome', key: 'navigation_reset', params }));
  };

/**
 * For whatever leads to a payment. Reads the newest profile, and resolves to whether it has a plan for the goal that is
 * new to the learner, who then reads of it and goes home. A learner whose profile can't be read soon may go on.
 */
export const lookForNewPlan =
  (navigation: Navigation, goalUid: string): Thunk<Promise<boolean>, Root> =>
  async (dispatch, getState) => {
    // Guests own nothing, and log in first.
    if (!isGuest(getState().user)) await dispatch(readNewestProfile());
    const isNew = hasNewPlan(getState(), goalUid);
    if (isNew && navigation.isFocused()) dispatch(tellOfPlan(goalUid));
    return isNew;
  };
