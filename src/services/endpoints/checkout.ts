import { settings } from '@kovani/platform/settings';
import { WEB_PAYMENT_API_SERVER } from '../servers';
import { optional, path } from './path';

/** URLs of the web checkout. */

type Value = string | null | undefined;

const referralQuery = (code: Value) => (code ? path`?referral_code=${code}` : '');

/** The payment page of one plan. */
export const getPaymentDeeplinkPath = (goalUid: string, planUid: string, referralCode?: Value) =>
  WEB_PAYMENT_API_SERVER + path`/goal/slug/${goalUid}/subscribe/${planUid}` + referralQuery(referralCode);

/** A goal's plans. */
export const getSubscriptionDeeplinkPath = (goalUid: string, referralCode?: Value) =>
  WEB_PAYMENT_API_SERVER + path`/goal/slug/${goalUid}/subscribe` + referralQuery(referralCode);

/** A goal's plans where the goal is sold as a bundle. */
export const bundleGoalPage = (goalUid: string, goalSlug?: Value) =>
  settings.webSite + path`/goal/${goalSlug || 'slug'}/${goalUid}/subscribe`;

const redirectionPage = () => `${settings.redirectionPage}?source=app`;

/** Opens the checkout in the browser; the token authenticates the learner. */
export const getBrowserDeeplink = (token?: Value, referralCode?: Value, goalUid?: Value) =>
  redirectionPage() +
  optional('token', token) +
  optional('referral_code', referralCode) +
  optional('goal_uid', goalUid);

/** The same for a learner who already holds a subscription to the goal. */
export const getBrowserDeeplinkZelraUser = (
  token?: Value,
  referralCode?: Value,
  goalUid?: Value,
  isUpgrade = false,
) => `${getBrowserDeeplink(token, referralCode, goalUid)}&${isUpgrade ? 'is_upgrade' : 'is_extend'}=true`;

export const getBrowserComboDeeplink = (
  token?: Value,
  goalUid?: Value,
  comboSubscriptionUid?: Value,
  parentSubscriptionUid?: Value,
) =>
  `${redirectionPage()}&is_combo=true` +
  optional('token', token) +
  optional('goal_uid', goalUid) +
  optional('combo_subscription_uid', comboSubscriptionUid) +
  optional('parent_subscription_uid', parentSubscriptionUid);
