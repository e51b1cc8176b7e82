import { goalAccess } from '@kovani/app/models/goalAccess';
import { FREE_TRIAL } from '@kovani/app/models/subscription/subscriptionTypes';
import type { Thunk } from '@kovani/app/store/requestAction';
import type { NavRootState } from '@kovani/app/store/slices/nav';
import { readNewestProfile, selectUser, type UserRootState } from '@kovani/app/store/slices/user';
import { isGuest } from '@kovani/app/store/slices/user/learner';
import { readDate } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { serverNow } from '@kovani/app/utils/serverTime';
import { showAlert } from '@kovani/platform/ui/alert';
import { showToast } from '@kovani/platform/ui/toast';
import { homes } from './homeTabs';
import { navigateTo } from './navigateTo';
import { ZELRA_DRAWER, ZELRA_DRAWER_NON_EXAM, ZELRA_MAIN, ZELRA_MAIN_NON_EXAM } from './routeNames';

type Root = UserRootState & NavRootState;

const HOMES_WITHOUT_PLAN: readonly unknown[] = [ZELRA_MAIN, ZELRA_MAIN_NON_EXAM];

/** A home that only comes with a plan. */
export const isPlanHome = (routeName: unknown) =>
  routeName === ZELRA_DRAWER || routeName === ZELRA_DRAWER_NON_EXAM;

const frontRoute = ({ nav }: NavRootState) => nav.routes.at(-1)?.routeName ?? '';

export const isAtHome = (state: NavRootState) => Object.hasOwn(homes, frontRoute(state));

/** The home in front sells plans to somebody who has one. */
export const isAtWrongHome = (state: Root, goalUid: string) =>
  HOMES_WITHOUT_PLAN.includes(frontRoute(state)) && goalAccess(selectUser(state), goalUid).hasPlan;

/** Says that a purchase has arrived, and opens the home that comes with it. */
export const tellOfPlan =
  (goalUid: string): Thunk<void, Root> =>
  (dispatch) => {
    showToast('Your plan is active');
    const params = { goalId: goalUid, isSubscribed: true };
    dispatch(navigateTo({ routeName: 'GoalHome', key: 'navigation_reset', params }));
  };

/** When the learner's paid plans for the goal end, by the newest profile that can be read soon. Null for guests. */
export const readPlanEnds =
  (goalUid: string): Thunk<Promise<readonly number[] | null>, Root> =>
  async (dispatch, getState) => {
    if (isGuest(getState().user)) return null;
    await dispatch(readNewestProfile());
    // A trial or the light edition can run on beside the plan that was bought after it. Links don't always write a goal's
    // uid in capitals.
    return (selectUser(getState())?.allLatestSubscriptionsTypeWise ?? [])
      .filter(({ time_remaining }) => time_remaining > 0)
      .filter(
        ({ subscription: { type, value } }) =>
          type !== FREE_TRIAL && value.uid.toLowerCase() === goalUid.toLowerCase(),
      )
      .map(({ expired_at }) => readDate(expired_at)?.getTime() ?? 0);
  };

/** Every purchase adds more. Who has less left wants to renew. */
const RENEWAL_TIME = 21 * 86_400_000;

/** Another phone may have bought the plan a minute ago, so nobody whose plan still runs long pays without hearing of it. */
export async function askToExtend(planEnds: readonly number[]): Promise<boolean> {
  const planEnd = Math.max(0, ...planEnds);
  if (planEnd - serverNow() < RENEWAL_TIME) return true;
  const message = `It runs until ${DateTimeUtils.formatDate(planEnd)}. Do you want to extend it?`;
  return new Promise((resolve) =>
    showAlert('You have a plan', message, [
      { text: 'Not now', style: 'cancel', onPress: () => resolve(false) },
      { text: 'Extend', onPress: () => resolve(true) },
    ]),
  );
}
