import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import {
  experimentActivationPath,
  experimentTimeStampsPath,
  specialClassLimitPath,
  specialClassWatchTimePath,
} from '@kovani/app/services/endpoints/user';
import { API_AB_SERVER } from '@kovani/app/services/servers';
import type { UnknownRecord } from '@kovani/platform/read';
import type { ExperimentAction, RequestAction } from '../../requestAction';
import { getRequest } from '../../sliceTools';
import * as types from './actionTypes';
import type { LaunchProperties } from './launchProperties';
import type { DisplayState } from './types';

/** For requests that the learner doesn't know of. */
const QUIET = { hideGloabalErrorToast: true };

// Launch properties

export const setLaunchProperties = (properties: UnknownRecord) => ({
  type: types.SET_LAUNCH_PROPERTIES,
  properties,
});
/** The access control of the default goal, which came with the launch. */
export const setLaunchAccessControl = (goalUid: string, accessControl: unknown) => ({
  type: types.SET_LAUNCH_ACCESS_CONTROL,
  goalUid,
  accessControl,
});

const updateLaunchProperties = (changes: Partial<LaunchProperties>) => ({
  type: types.UPDATE_LAUNCH_PROPERTIES,
  changes,
});
/** The host app's latest deep link, which determines the initial route. */
export const setDeepLinkUrl = (url: string) => updateLaunchProperties({ url });
export const resetDeepLinkUrl = () => updateLaunchProperties({ url: undefined });
export const resetDeferredUrl = () => updateLaunchProperties({ deferred_url: undefined });
export const resetAppStartTime = () => updateLaunchProperties({ app_start_time: undefined });
export const resetDefaultLandingToZelraExp = () =>
  updateLaunchProperties({ is_default_landing_to_zelra_exp: undefined });
export const resetRedirectToGuestWelcome = () =>
  updateLaunchProperties({ redirect_to_guest_welcome: undefined });
export const setSaveTipAsShown = () => updateLaunchProperties({ initial_save_tip_shown: true });
export const setFollowTipAsShown = () => updateLaunchProperties({ initial_follow_tip_shown: true });
export const setSortAndFilterTipAsShown = () =>
  updateLaunchProperties({ initial_sort_and_filter_tip_shown: true });

// Goals

export const setCurrentGoalProps = (goal: CurrentGoal) => ({ type: types.SET_CURRENT_GOAL, goal });
export const setUserFeedGoalWeb = (goalId: string) => ({ type: types.SET_FEED_GOAL, goalId });

// Shared UI state

const setDisplayFlag = (flag: keyof DisplayState, value: boolean) => ({
  type: types.SET_DISPLAY_FLAG,
  flag,
  value,
});
export const setIsDeepLinkOpen = () => setDisplayFlag('isDeepLinkOpen', true);
export const setStreakSetupCalled = () => setDisplayFlag('isStreakSetupCalled', true);
export const updateDarkModeOptionVisibility = (isVisible: boolean) =>
  setDisplayFlag('isDarkModeOptionVisible', isVisible);
export const hideDarkModeCard = (isHidden = true) => setDisplayFlag('isDarkModeCardHidden', isHidden);
export const updateReportVisibilityModal = (isVisible: boolean) =>
  setDisplayFlag('isReportModalVisible', isVisible);
export const setLimitingLiveClass = (isDue: boolean) => setDisplayFlag('limitingLiveClass', isDue);
export const updateSchedulePage = () => ({ type: types.REFRESH_SCHEDULE });

// Free special classes

export const getSpecialClassConsumptionData = (userUid: string) =>
  getRequest(types.requests.GET_SPECIAL_CLASS_CONSUMPTION, specialClassWatchTimePath(userUid), QUIET);
export const getSpecialClassLimitData = (goalUid: string) =>
  getRequest(types.requests.GET_SPECIAL_CLASS_LIMIT, specialClassLimitPath(goalUid), { goalUid });

// Experiments

/** Asks the experiment server for the learner's variation. */
export const setupEventServerExperiment = (
  experimentKey: string,
  parameters: Readonly<Record<string, string | number | boolean>> = {},
  userUid: string | null = null,
): RequestAction => ({
  types: types.requests.ACTIVATE_EXPERIMENT,
  promise: (client) =>
    client.post(
      experimentActivationPath(parameters),
      { data: { experiment_name: experimentKey } },
      API_AB_SERVER,
    ),
  experiment_key: experimentKey,
  user_uid: userUid,
});
/** Asks the host app's experiment service for the learner's variation. */
export const setupOptimizelyExperiment = (experimentKey: string): ExperimentAction => ({
  types: types.requests.ACTIVATE_EXPERIMENT,
  promise: (variation) => variation,
  optimizely_ab: true,
  experiment_key: experimentKey,
});
export const setupExperiment = (experimentKey: string) => setupEventServerExperiment(experimentKey);

export const getExpTimeStamps = () =>
  getRequest(types.requests.GET_EXP_TIME_STAMPS, experimentTimeStampsPath(), QUIET);
export const setExpTimeStamps = (thresholds: unknown) => ({ type: types.SET_EXP_TIME_STAMPS, thresholds });
export const resetExperiments = () => ({ type: types.RESET_EXPERIMENTS });
