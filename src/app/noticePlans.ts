import { countHostOpenings } from '@kovani/app/navigation/operations/opens';
import { isAtHome, isAtWrongHome, tellOfPlan } from '@kovani/app/navigation/tellOfPlan';
import { PageUpdater } from '@kovani/app/screen-frame/PageUpdater';
import { me, selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import { onAppStateChange } from '@kovani/platform/device/appState';
import type { Subscription } from '@kovani/platform/types';
import type { ScreenFocus } from '@kovani/platform/ui/ScreenFocus';
import { store } from './appStore';

const { dispatch, getState } = store;

/** Tells the learner at a home of a plan that they bought elsewhere, and opens the home that it belongs to. */
function tellOfPurchase(): void {
  const goalUid = selectCurrentGoal(getState())?.uid;
  if (goalUid && isAtWrongHome(getState(), goalUid)) dispatch(tellOfPlan(goalUid));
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
  isFocused: () => isAtHome(getState()),
  addListener(_event, onFocus) {
    let wasAtHome = false;
    const follow = () => {
      const isBack = isAtHome(getState()) && !wasAtHome;
      wasAtHome = isAtHome(getState());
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
  updater.follow(readProfile());
  return [
    onAppStateChange((state) => {
      if (state !== 'active' || countHostOpenings() === openings) return;
      openings = countHostOpenings();
      updater.follow(readProfile());
    }),
    ...updater.start(),
  ];
}
