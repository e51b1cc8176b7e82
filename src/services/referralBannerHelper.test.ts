import { clear } from '@kovani/platform/storage/deviceStorage';
import { beforeEach, expect, it } from 'vitest';
import { referralBannerHelper as helper } from './referralBannerHelper';
import { checkUserReferralStatus, getFeatureState, setFeatureState } from './storedState';

const DAY = 86_400_000;
const NOW = 1000 * DAY;

beforeEach(clear);

it.each([
  ['in the first week of the subscription', 2, 1, true, true],
  ['two days after the last time', 100, 2, false, false],
  ['four days after the last time', 100, 4, false, true],
  ['five days after the last time, at rest', 100, 5, true, false],
  ['eight days after the last time, at rest', 100, 8, true, true],
])('invites %s', async (_name, subscribedDays, shownDays, isAtRest, expected) => {
  await helper.markReferralBannerAsShown(NOW - shownDays * DAY);
  if (isAtRest) await helper.hideBannerFor7Days();
  expect(await helper.shouldShowReferralBanner(NOW - subscribedDays * DAY, NOW)).toBe(expected);
});

it('shows the banner again after a week, and opens the sheet once a week', async () => {
  await helper.hideBannerFor7Days();
  await helper.shouldShowReferralBanner(0, NOW);
  await helper.markReferralBannerAsShown(NOW);
  expect(await helper.shouldShowReferralBanner(0, NOW + 4 * DAY)).toBe(true);

  expect(await helper.shouldShowReferralPopUp(NOW)).toBe(true);
  await helper.markReferralPopUpAsShown(NOW);
  expect(await helper.shouldShowReferralPopUp(NOW + 7 * DAY)).toBe(false);
  await helper.clearAllReferralKeys();
  expect(await helper.shouldShowReferralPopUp(NOW + 7 * DAY)).toBe(true);
});

it('doesn’t invite a learner with new referrals', async () => {
  await checkUserReferralStatus(2);
  expect(await helper.shouldShowReferralPopUp()).toBe(true);
  await checkUserReferralStatus(3);
  expect(await helper.shouldShowReferralPopUp()).toBe(false);
});

it('remembers every feature that the learner has seen', async () => {
  await Promise.all([setFeatureState('notes'), setFeatureState('planner')]);
  const states = await Promise.all(['notes', 'planner', 'constructor'].map(getFeatureState));
  expect(states).toEqual([true, true, false]);
});
