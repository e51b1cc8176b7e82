import { goalAccess } from '@kovani/app/models/goalAccess';
import { goalsOfNewPlans } from '@kovani/app/models/learnerGoals';
import type User from '@kovani/app/models/User';
import { countHostOpenings } from '@kovani/app/navigation/operations/opens';
import {
  frontRoute,
  isAtHome,
  isPlanHome,
  openGoalHome,
  tellOfPlan,
} from '@kovani/app/navigation/tellOfPlan';
import { PageUpdater } from '@kovani/app/screen-frame/PageUpdater';
import { me, reviewPlans, selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import { onAppStateChange } from '@kovani/platform/device/appState';
import type { Subscription } from '@kovani/platform/types';
import type { ScreenFocus } from '@kovani/platform/ui/ScreenFocus';
import { showToast } from '@kovani/platform/ui/toast';
import { store } from './appStore';

const { dispatch, getState } = store;

/** How late pages can notice that a plan has ended. */
const REVIEW_INTERVAL = 60_000;

/** Opens the goal's other home if the learner's plan has begun or ended since the one in front was opened. */
function correctHome(): void {
  // The plan may have ended since the last review, and the current goal decides which home opens.
  dispatch(reviewPlans());
  const goalUid = selectCurrentGoal(getState())?.uid;
  const comesWithPlan = isPlanHome(frontRoute(getState()));
  if (!goalUid || comesWithPlan === undefined) return;
  const { hasPlan } = goalAccess(selectUser(getState()), goalUid);
  if (hasPlan === comesWithPlan) return;
  if (hasPlan) {
    dispatch(tellOfPlan(goalUid));
  } else {
    showToast('Your plan has ended');
    dispatch(openGoalHome(goalUid));
  }
}

/** Tells of plans that the learner didn't have before they left the app. */
function tellOfPurchase(before: User | null | undefined): void {
  const [first, ...others] = goalsOfNewPlans(before, selectUser(getState()));
  const current = others.find((uid) => uid === selectCurrentGoal(getState())?.uid);
  if (first) dispatch(tellOfPlan(current ?? first));
  else correctHome();
}

/** Reads the learner's profile; null for guests and while nobody is known. */
function readProfile(before?: User | null) {
  if (selectUser(getState())?.isAnonymous !== false) return null;
  return dispatch(me(true)).then((response) => {
    if (response) tellOfPurchase(before);
    return response;
  });
}

/** Fires when the learner comes to a home. */
const home: ScreenFocus = {
  isFocused: () => isAtHome(getState()),
  addListener(_event, onFocus) {
    let wasAtHome = false;
    const follow = () => {
      const isBack = isAtHome(getState()) && !wasAtHome;
      wasAtHome = isAtHome(getState());
      if (!isBack) return;
      // The last response may have come while another page was open.
      correctHome();
      onFocus();
    };
    follow();
    return { remove: store.subscribe(follow) };
  },
};

/**
 * Keeps the learner's plans up to date. The host's profile can be hours old, plans are bought on other phones, too, and
 * they end while a page is open. Reads the profile after the start, after each screen of the host, which may have sold a
 * plan, and when the learner comes to a home, unless that was done minutes ago.
 */
export function noticePlans(): readonly Subscription[] {
  const updater = new PageUpdater(home, () => readProfile());
  let openings = countHostOpenings();
  let userBefore: User | null | undefined;
  updater.follow(readProfile());
  const review = setInterval(() => dispatch(reviewPlans()), REVIEW_INTERVAL);
  return [
    { remove: () => clearInterval(review) },
    onAppStateChange((state) => {
      if (state !== 'active') {
        userBefore ??= selectUser(getState());
        return;
      }
      const before = userBefore;
      userBefore = undefined;
      dispatch(reviewPlans());
      if (countHostOpenings() === openings) return;
      openings = countHostOpenings();
      updater.follow(readProfile(before));
    }),
    ...updater.start(),
  ];
}
