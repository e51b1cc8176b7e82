import { parseJson, readFlag, readOptionalNumber, readRecord } from '@kovani/platform/read';
import { referralBannerHelper } from './referralBannerHelper';
import { FEATURE_STATE, storage, USER_REFERRAL_COUNT } from './storage';

/** Whether the feature has been marked as seen. */
export async function getFeatureState(feature: string): Promise<boolean> {
  return readFlag(readRecord(parseJson(await storage.get(FEATURE_STATE)))[feature]);
}

export const setFeatureState = (feature: string) =>
  storage.change(FEATURE_STATE, (stored) =>
    JSON.stringify({ ...readRecord(parseJson(stored)), [feature]: true }),
  );

/** Pauses referral prompts for a week when the learner's referral count has grown. */
export async function checkUserReferralStatus(count: number): Promise<void> {
  const known = readOptionalNumber(await storage.get(USER_REFERRAL_COUNT));
  if (known !== undefined && known >= count) return;
  await storage.set(USER_REFERRAL_COUNT, count);
  if (known === undefined) return;
  await referralBannerHelper.hideBannerFor7Days();
  await referralBannerHelper.markReferralPopUpAsShown();
}

export const clearStorageKey = storage.remove;
