import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { REFERRAL_CODE_COPY, REFERRAL_CODE_COPY_TEST } from '@kovani/app/models/subscription/paymentMethods';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  getExpTimeStamps,
  selectUser,
  selectVariation,
  setExpTimeStamps,
  setupEventServerExperiment,
} from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Utils } from '@kovani/app/store/utils';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { parseJson } from '@kovani/platform/read';

export const { CONTROL_VARIATION, TEST1_VARIATION } = EXPERIMENT_KEYS;

export const HOST_TIME_LIMIT = 1000;

/** Refreshes the experiments' join dates from the host, or else from the server. */
export const loadThresholds = (): Thunk<Promise<void>> => async (dispatch) => {
  const thresholds =
    parseJson(await withTimeLimit(activity.getExpTimeStamps?.(), HOST_TIME_LIMIT)) ??
    (await dispatch(getExpTimeStamps()))?.data;
  if (thresholds) dispatch(setExpTimeStamps(thresholds));
};

/** Resolves with the learner's variation. Only learners who joined after the experiment began take part. */
export const joinExperiment =
  (key: string): Thunk<Promise<string>, RootState> =>
  async (dispatch, getState) => {
    if (!Utils.shouldInitExperiment(key, undefined, false)) return CONTROL_VARIATION;
    const response = await dispatch(setupEventServerExperiment(key, {}, selectUser(getState())?.uid || null));
    return response?.data ?? CONTROL_VARIATION;
  };

export const setupReferralCopyExperiment = () => joinExperiment(EXPERIMENT_KEYS.REFERRAL_CODE_COPY_EXP);

export const selectCodePlaceholder = (state: RootState) =>
  selectVariation(state, EXPERIMENT_KEYS.REFERRAL_CODE_COPY_EXP) === CONTROL_VARIATION
    ? REFERRAL_CODE_COPY
    : REFERRAL_CODE_COPY_TEST;
