import { RESET } from '@kovani/app/router/actions';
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
  setExpTimeStamps,
  setLaunchAccessControl,
  setLaunchProperties,
  updateUserMeFromAndroid,
} from '@kovani/app/store/slices/user';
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

/** Puts what the host app hands over into the store, so that the first screen is drawn from it. */
export function launch(properties: UnknownRecord): void {
  dispatch(setLaunchProperties(properties));
  dispatch({ type: RESET, routes: [{ routeName: 'Main' }] });

  const auth = selectLaunchProperties(getState());
  dispatch(setDarkMode(auth.is_dark_mode_on === true));
  const goalUid = auth.user_default_goal_id ?? '';
  if (auth.zelra_home_optimization_enabled) {
    dispatch(setIsBaseOpen(goalUid));
    takeHomeFeedFromHost();
  }
  takeProfile(auth.user_me);
  const accessControl = parseJson(auth.current_goal_access_control);
  if (isRecord(accessControl)) dispatch(setLaunchAccessControl(goalUid, accessControl));
  takeFollowedGoals(auth.followed_objective);
  if (auth.levels) dispatch(setLevelsConfig(auth.levels));
  restoreStoredValues();
}

/** The learner's profile as JSON text; text of another kind changes nothing. */
export function takeProfile(json: unknown): void {
  const profile = parseJson(json);
  if (!isRecord(profile)) return;
  dispatch(updateUserMeFromAndroid(profile));
}

export function takeFollowedGoals(json: unknown): void {
  const goals = parseJson(json);
  if (typeof goals === 'object' && goals !== null) dispatch(setFollowedObjectives(goals));
}

const HOME_FEED_TIME_LIMIT = 10_000;

/** The host app may have asked for the home's content while this layer was loading. */
async function takeHomeFeedFromHost(): Promise<void> {
  const answer = await withTimeLimit(activity.checkZelraHomeApiUpdate?.(), HOME_FEED_TIME_LIMIT);
  const goalUid = readOptionalText(answer?.goalId);
  const home = parseJson(answer?.response);
  if (goalUid && isRecord(home)) dispatch(updateZelraHomeResponseFromNative(goalUid, home));
  else dispatch(updateZelraHomeResponseAsError());
}

/** What the learner chose in an earlier run; each is there as soon as the phone has read it. */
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
  const value = parseJson(await storage.get(key));
  if (isRecord(value)) use(value);
}
