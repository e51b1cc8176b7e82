import { goalAccess } from '@kovani/app/models/goalAccess';
import { ZELRA_MAIN, ZELRA_MAIN_NON_EXAM } from '@kovani/app/navigation/routeNames';
import { navigate } from '@kovani/app/router/actions';
import { PageUpdater } from '@kovani/app/screen-frame/PageUpdater';
import { me, selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import { quietly } from '@kovani/app/store/storeHelpers';
import type { Subscription } from '@kovani/platform/types';
import { showToast } from '@kovani/platform/ui/toast';
import { store } from './appStore';

const HOMES_WITHOUT_PLAN: readonly (string | undefined)[] = [ZELRA_MAIN, ZELRA_MAIN_NON_EXAM];

const { dispatch, getState } = store;

const isAtHomeWithoutPlan = () => HOMES_WITHOUT_PLAN.includes(getState().nav.routes.at(-1)?.routeName);

/** Opens the subscriber's home if the learner has a plan for the goal by now. */
function switchToPlan(): void {
  const goal = selectCurrentGoal(getState());
  if (!goal || !isAtHomeWithoutPlan() || !goalAccess(selectUser(getState()), goal.uid).hasPlan) return;
  showToast('Your plan is active');
  const params = { goalId: goal.uid, isSubscribed: true };
  dispatch(navigate({ routeName: 'GoalHome', key: 'navigation_reset', params }));
}

/**
 * Notices a plan that was bought on another phone: reads the profile when the learner returns to a home without a plan,
 * unless that was done minutes ago.
 */
export function noticePlans(): readonly Subscription[] {
  const home = {
    isFocused: isAtHomeWithoutPlan,
    addListener(_event: 'focus' | 'blur', onFocus: () => void) {
      let wasAtHome = false;
      const follow = () => {
        const isBack = isAtHomeWithoutPlan() && !wasAtHome;
        wasAtHome = isAtHomeWithoutPlan();
        if (!isBack) return;
        // The last response may have come while another page was open.
        switchToPlan();
        onFocus();
      };
      follow();
      return { remove: store.subscribe(follow) };
    },
  };
  async function readProfile() {
    const response = await dispatch(quietly(me(true)));
    if (response) switchToPlan();
    return response;
  }
  const updater = new PageUpdater(home, () =>
    selectUser(getState())?.isAnonymous === false ? readProfile() : null,
  );
  // The host's profile at launch can be hours old.
  updater.updateOnReturn();
  return updater.start();
}
