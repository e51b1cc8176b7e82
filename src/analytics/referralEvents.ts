/*
 * Sends two referral events, which differ in when they go out. The first needs a goal for which
 * subscription details of the user are found; the second goes out on every call, with a dash for
 * each missing detail of goal or learner.
 */
import type User from '@kovani/app/models/User';
import { referralBannerHelper, type SubscriptionHolder } from '@kovani/app/services/referralBannerHelper';
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { analyticsSender } from './analyticsSender';
import { ANALYTICS_EVENT_NAMES as NAMES } from './eventNames';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';

/** Sends a referral event, only for current or past subscribers. */
export function sendReferralSegmentEvent(
  name: string,
  user: SubscriptionHolder<unknown>,
  goal: { readonly uid: string; readonly name: string } | null,
  sourceSection: string = DEFAULT_EVENT_VALUE,
): void {
  // The goal is tested first because the lookup needs one. If either is missing, the call ends
  // silently.
  if (!goal || !referralBannerHelper.getGoalSubscriptionDetails(user, goal)) return;
  // Empty goal fields become the default value, but `sourceSection` gets it only if the argument
  // is left out.
  const properties = {
    [KEYS.GOAL_UID]: goal.uid || DEFAULT_EVENT_VALUE,
    [KEYS.GOAL_NAME_SC]: goal.name || DEFAULT_EVENT_VALUE,
    [KEYS.LAST_PRIMARY_SOURCE_SECTION_SC]: sourceSection,
  };
  analyticsSender.sendKv({ name, ...properties }, true);
}

/** Reports opening the host app's referral page from a section of the app. */
export function sendReferAndEarnClick(
  user: Pick<User, 'uid' | 'username'> | null | undefined,
  goal: { readonly uid: string; readonly name: string } | null,
  sourceSection: string,
): void {
  // No subscription is looked up here, so a click counts even without a user or goal.
  analyticsSender.sendKv({
    name: NAMES.CLICK_ON_REFER_EARN,
    [KEYS.GOAL_ID]: goal?.uid || '-',
    [KEYS.GOAL_NAME]: goal?.name || '-',
    [KEYS.LEARNER_ID]: user?.uid || '-',
    [KEYS.LEARNER_USERNAME]: user?.username || '-',
    [KEYS.LAST_PRIMARY_SOURCE_SECTION]: sourceSection,
  });
}
