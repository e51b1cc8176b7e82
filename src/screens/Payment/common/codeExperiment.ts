import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { REFERRAL_CODE_COPY, REFERRAL_CODE_COPY_TEST } from '@kovani/app/models/subscription/paymentMethods';
import { CONTROL_VARIATION, joinExperiment } from '@kovani/app/store/experiments';
import { selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';

export const setupReferralCopyExperiment = () => joinExperiment(EXPERIMENT_KEYS.REFERRAL_CODE_COPY_EXP);

export const selectCodePlaceholder = (state: RootState) =>
  selectVariation(state, EXPERIMENT_KEYS.REFERRAL_CODE_COPY_EXP) === CONTROL_VARIATION
    ? REFERRAL_CODE_COPY
    : REFERRAL_CODE_COPY_TEST;
