import { goalAccess } from '@kovani/app/models/goalAccess';
import { hasBoughtSince } from '@kovani/app/models/subscription/purchases';
import { homes } from '@kovani/app/navigation/homeTabs';
import { countHostOpenings } from '@kovani/app/navigation/operations/opens';
import { ZELRA_MAIN, ZELRA_MAIN_NON_EXAM } from '@kovani/app/navigation/routeNames';
import { navigate } from '@kovani/app/router/actions';
import { PageUpdater } from '@kovani/app/screen-frame/PageUpdater';
import { keepPlans, me, noteHome, selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import { onAppStateChange } from '@kovani/platform/device/appState';
import type { Subscription } from '@kovani/platform/types';
import type { ScreenFocus } from '@kovani/platform/ui/ScreenFocus';
import { showToast } from '@kovani/platform/ui/toast';
import { store } from './appStore';

const HOMES_WITHOUT_PLAN: readonly (string | undefined)[] = [ZELRA_MAIN, ZELRA_MAIN_NON_EXAM];

const { dispatch, getState } = store;

const frontRoute = () => getState().nav.routes.at(-1)?.routeName;
const isAtHome = () => Object.hasOwn(homes, frontRoute() ?? '');

/** Tells the learner at a home of a plan that they bought elsewhere, and opens the home that it belongs to. */
function tellOfPurchase(): void {
  const goal = selectCurrentGoal(getState());
  if (!goal || !isAtHome()) return;
  const user = selectUser(getState());
  const needsOtherHome = HOMES_WITHOUT_PLAN.includes(frontRoute()) && goalAccess(user, goal.uid).hasPlan;
  if (!needsOtherHome && !hasBoughtSince(getState().user.homeUser, user, goal.uid)) return;
  showToast('Your plan is active');
  if (!needsOtherHome) {
    dispatch(noteHome());
    return;
  }
  const params = { goalId: goal.uid, isSubscribed: true };
  dispatch(navigate({ routeName: 'GoalHome', key: 'navigation_reset', params }));
}

/** Reads the learner's profile; null for guests and while nobody is known. */
function readProfile() {
  if (selectUser(getState())?.isAnonymous !== false) return null;
  return dispatch(me(true)).then((response) => {
    if (response) tellOfPurchase();
    return response;
  });
}

/** Fires when the learner comes to a home. */
const home: ScreenFocus = {
  isFocused: isAtHome,
  addListener(_event, onFocus) {
    let wasAtHome = false;
    const follow = () => {
      const isBack = isAtHome() && !wasAtHome;
      wasAtHome = isAtHome();
      if (!isBack) return;
      // The last response may have come while another page was open.
      tellOfPurchase();
      onFocus();
    };
    follow();
    return { remove: store.subscribe(follow) };
  },
};

/**
 * Keeps the learner's profile up to date, since the host's can be hours old and plans are bought on other phones, too.
 * Reads it after the start, after each screen of the host, which may have sold a plan, and when the learner comes to a
 * home, unless that was done minutes ago.
 */
export function noticePlans(): readonly Subscription[] {
  const updater = new PageUpdater(home, readProfile);
  let openings = countHostOpenings();
  let keptPlans: unknown;
  const keepNewest = () => {
    const user = selectUser(getState());
    if (!user || user.allLatestSubscriptionsTypeWise === keptPlans) return;
    keptPlans = user.allLatestSubscriptionsTypeWise;
    keepPlans(user);
  };
  updater.follow(readProfile());
  return [
    onAppStateChange((state) => {
      if (state !== 'active' || countHostOpenings() === openings) return;
      openings = countHostOpenings();
      updater.follow(readProfile());
    }),
    ...updater.start(),
    { remove: store.subscribe(keepNewest) },
  ];
}
