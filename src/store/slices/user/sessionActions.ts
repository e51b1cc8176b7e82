import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import * as api from '@kovani/app/services/endpoints/user';
import { API_AB_SERVER } from '@kovani/app/services/servers';
import { readOptionalText, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import type { ExperimentAction } from '../../requestAction';
import type { LaunchProperties } from './launchProperties';
import { readFreeSeconds } from './records';
import type { DisplayState } from './types';

// Launch properties

export const setLaunchProperties = defineAction<UnknownRecord>('user/SET_LAUNCH_PROPERTIES');

export const storeLaunchAccessControl = defineAction<{
  readonly goalUid: string;
  readonly accessControl: unknown;
}>('user/SET_LAUNCH_ACCESS_CONTROL');
/** The access control of the default goal, which came with the launch. */
export const setLaunchAccessControl = (goalUid: string, accessControl: unknown) =>
  storeLaunchAccessControl({ goalUid, accessControl });

export const updateLaunchProperties = defineAction<Partial<LaunchProperties>>(
  'user/UPDATE_LAUNCH_PROPERTIES',
);
/** The host app's latest deep link, which determines the initial route. */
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

export const setCurrentGoalProps = defineAction<CurrentGoal>('user/SET_CURRENT_GOAL');
export const setUserFeedGoalWeb = defineAction<string>('user/SET_FEED_GOAL');

// Shared UI state

export const setDisplayFlags = defineAction<Partial<DisplayState>>('user/SET_DISPLAY_FLAG');
export const setIsDeepLinkOpen = () => setDisplayFlags({ isDeepLinkOpen: true });
export const setStreakSetupCalled = () => setDisplayFlags({ isStreakSetupCalled: true });
export const updateDarkModeOptionVisibility = (isDarkModeOptionVisible: boolean) =>
  setDisplayFlags({ isDarkModeOptionVisible });
export const hideDarkModeCard = (isDarkModeCardHidden = true) => setDisplayFlags({ isDarkModeCardHidden });
export const updateReportVisibilityModal = (isReportModalVisible: boolean) =>
  setDisplayFlags({ isReportModalVisible });
export const setLimitingLiveClass = (limitingLiveClass: boolean) => setDisplayFlags({ limitingLiveClass });
export const updateSchedulePage = defineAction('user/REFRESH_SCHEDULE');

// Free special classes

export const getSpecialClassConsumptionData = defineRequest('user/GET_SPECIAL_CLASS_CONSUMPTION', {
  url: (userUid: string) => api.specialClassWatchTimePath(userUid),
  read: readFreeSeconds,
  quiet: true,
});
export const getSpecialClassLimitData = defineRequest('user/GET_SPECIAL_CLASS_LIMIT', {
  url: (goalUid: string) => api.specialClassLimitPath(goalUid),
  read: readRecord,
  quiet: true,
});

// Experiments

interface Experiment {
  readonly key: string;
  readonly userUid?: string | null;
  readonly parameters?: Readonly<Record<string, string | number | boolean>>;
}

export const activateExperiment = defineRequest('user/ACTIVATE_EXPERIMENT', {
  url: ({ parameters = {} }: Experiment) => api.experimentActivationPath(parameters),
  body: ({ key }) => ({ experiment_name: key }),
  confirm: 'unnecessary',
  changesNothing: true,
  server: API_AB_SERVER,
  // The experiment server sends an object; the host app sends just the variation.
  read: (response) => readOptionalText(readRecord(response).variation ?? response),
  quiet: true,
});

/** Asks the experiment server for the learner's variation. */
export const setupEventServerExperiment = (
  key: string,
  parameters: Experiment['parameters'] = {},
  userUid: string | null = null,
) => activateExperiment({ key, parameters, userUid });
/** Asks the host app's experiment service for the learner's variation. */
export const setupOptimizelyExperiment = (key: string): ExperimentAction => ({
  ...activateExperiment({ key }),
  promise: (variation) => variation,
  optimizely_ab: true,
  experiment_key: key,
});
export const setupExperiment = (key: string) => activateExperiment({ key });

export const getExpTimeStamps = defineRequest('user/GET_EXP_TIME_STAMPS', {
  url: () => api.experimentTimeStampsPath(),
  quiet: true,
});
export const setExpTimeStamps = defineAction<unknown>('user/SET_EXP_TIME_STAMPS');
export const resetExperiments = defineAction('user/RESET_EXPERIMENTS');
