import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import * as pages from './checkout';

const SITE = settings.webSite;
const REDIRECT = `${settings.redirectionPage}?source=app`;

it.each([
  [pages.getPaymentDeeplinkPath('G', 'P'), `${SITE}/goal/slug/G/subscribe/P`],
  [
    pages.getPaymentDeeplinkPath('G', 'P', 'A&B C'),
    `${SITE}/goal/slug/G/subscribe/P?referral_code=A%26B%20C`,
  ],
  [pages.getSubscriptionDeeplinkPath('G', 'C'), `${SITE}/goal/slug/G/subscribe?referral_code=C`],
  [pages.bundleGoalPage('G'), `${SITE}/goal/slug/G/subscribe`],
  [pages.getBrowserDeeplink(), REDIRECT],
  [pages.getBrowserDeeplink('T', 'C', 'G'), `${REDIRECT}&token=T&referral_code=C&goal_uid=G`],
  [pages.getBrowserDeeplinkZelraUser(null, '', 'G'), `${REDIRECT}&goal_uid=G&is_extend=true`],
  [pages.getBrowserDeeplinkZelraUser('T', '', '', true), `${REDIRECT}&token=T&is_upgrade=true`],
  [
    pages.getBrowserComboDeeplink('T', 'G', 'K', 'R'),
    `${REDIRECT}&is_combo=true&token=T&goal_uid=G&combo_subscription_uid=K&parent_subscription_uid=R`,
  ],
])('builds %s', (url, expected) => {
  expect(url).toBe(expected);
});
