import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { parseJson } from '@kovani/platform/read';
import type { Thunk } from './requestAction';
import { getExpTimeStamps, selectUser, setExpTimeStamps, setupEventServerExperiment } from './slices/user';
import type { RootState } from './store';
import { Utils } from './utils';

export const { CONTROL_VARIATION, TEST1_VARIATION } = EXPERIMENT_KEYS;

export const HOST_TIME_LIMIT = 1000;

/** Refreshes the experiments' join dates from the host, or else from the server. */
export const loadThresholds = (): Thunk<Promise<void>> => async (dispatch) => {
  const thresholds =
    parseJson(await withTimeLimit(activity.getExpTimeStamps?.(), HOST_TIME_LIMIT)) ??
    (await dispatch(getExpTimeStamps()))?.data;
  if (thresholds) dispatch(setExpTimeStamps(thresholds));
};

/**
 * Resolves with the learner's variation. Only learners who joined after the experiment began take part, and with
 * `goalUid` only those without a plan for that goal.
 */
export const joinExperiment =
  (key: string, goalUid?: string): Thunk<Promise<string>, RootState> =>
  async (dispatch, getState) => {
    if (!Utils.shouldInitExperiment(key, goalUid, goalUid !== undefined)) return CONTROL_VARIATION;
    const response = await dispatch(setupEventServerExperiment(key, {}, selectUser(getState())?.uid || null));
    return response?.data ?? CONTROL_VARIATION;
  };
