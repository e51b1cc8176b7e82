import { RESET } from '@kovani/app/router/actions';
import { signOutOfSite } from '@kovani/app/services/siteSession';
import {
  EXP_CMS_TIMESTAMP,
  storage,
  USER_PAYMENT_SELECTION_DATA,
  USER_PLAN_SELECTION_DATA,
} from '@kovani/app/services/storage';
import { setDarkMode } from '@kovani/app/store/slices/constants';
import { setFollowedObjectives } from '@kovani/app/store/slices/explore';
import { setLevelsConfig } from '@kovani/app/store/slices/levels';
import {
  selectLaunchProperties,
  selectUser,
  setExpTimeStamps,
  setLaunchAccessControl,
  setLaunchProperties,
  updateUserMeFromAndroid,
} from '@kovani/app/store/slices/user';
import { isOtherLearner, selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import {
  hydrateUserSelectedPayment,
  hydrateUserSubscriptionData,
  setIsBaseOpen,
  updateZelraHomeResponseAsError,
  updateZelraHomeResponseFromNative,
} from '@kovani/app/store/slices/zelra';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { isRecord, parseJson, readOptionalText, type UnknownRecord } from '@kovani/platform/read';
import { store } from './appStore';

const { dispatch, getState } = store;

/** Copies the launch properties into the store before the first render. */
export function launch(launchProps: UnknownRecord): void {
  dispatch(setLaunchProperties(launchProps));
  dispatch({ type: RESET, routes: [{ routeName: 'Main' }], closesBusy: true });

  const auth = selectLaunchProperties(getState());
  dispatch(setDarkMode(auth.is_dark_mode_on === true));
  const goalUid = auth.user_default_goal_id ?? '';
  storeProfile(auth.user_me);
  if (auth.zelra_home_optimization_enabled) {
    dispatch(setIsBaseOpen(goalUid));
    getZelraHomeFromNative();
  }
  const accessControl = parseJson(auth.current_goal_access_control);
  if (isRecord(accessControl)) dispatch(setLaunchAccessControl(goalUid, accessControl));
  storeFollowedGoals(auth.followed_objective);
  if (auth.levels) dispatch(setLevelsConfig(auth.levels));
  restoreStoredValues();
  signOutOfSite(selectLearnerUid(getState()));
}

/** Expects the profile as a JSON string. Returns false for anything else, and if a newer profile is known. */
export function storeProfile(json: unknown): boolean {
  const profile = parseJson(json);
  const known = selectUser(getState());
  if (isRecord(profile)) dispatch(updateUserMeFromAndroid(profile));
  return selectUser(getState()) !== known;
}

export function storeFollowedGoals(json: unknown): void {
  const goals = parseJson(json);
  if (typeof goals === 'object' && goals !== null) dispatch(setFollowedObjectives(goals));
}

const HOME_FEED_TIME_LIMIT = 10_000;

/** The host app may have prefetched the home feed while this layer was loading. */
async function getZelraHomeFromNative(): Promise<void> {
  const atLaunch = getState();
  const prefetched = await withTimeLimit(activity.checkZelraHomeApiUpdate?.(), HOME_FEED_TIME_LIMIT);
  if (isOtherLearner(atLaunch, getState())) return;
  const goalUid = readOptionalText(prefetched?.goalId);
  const home = parseJson(prefetched?.response);
  if (goalUid && isRecord(home)) dispatch(updateZelraHomeResponseFromNative(goalUid, home));
  else dispatch(updateZelraHomeResponseAsError());
}

/** Restores values saved by an earlier run, without blocking the first render. */
function restoreStoredValues(): void {
  restore(EXP_CMS_TIMESTAMP, (thresholds) => dispatch(setExpTimeStamps(thresholds)));
  restore(USER_PLAN_SELECTION_DATA, (plans) => dispatch(hydrateUserSubscriptionData(plans)));
  restore(USER_PAYMENT_SELECTION_DATA, (stored) => {
    const selection = { ...stored, newSession: true };
    dispatch(hydrateUserSelectedPayment(selection));
    storage.set(USER_PAYMENT_SELECTION_DATA, JSON.stringify(selection));
  });
}

async function restore(key: string, use: (value: UnknownRecord) => void): Promise<void> {
  const atLaunch = getState();
  const value = parseJson(await storage.get(key));
  if (isRecord(value) && !isOtherLearner(atLaunch, getState())) use(value);
}
