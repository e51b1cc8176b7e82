import { readNumber } from '@kovani/platform/read';
import { learnerKey, storage } from './storage';

const LAST_BANNER_KEY = learnerKey('last_shown_ts_referral_banner');
const LAST_POPUP_KEY = learnerKey('last_shown_ts_referral_popup');
const HIDDEN_KEY = learnerKey('should_hide_banner_for_7_days');

const DAY_MS = 86_400_000;

/** A learner's subscriptions, as the `user` slice has them. */
export interface SubscriptionHolder<Entry> {
  readonly data: { getSubscriptionForGoal(goalUid: string): Entry | null } | null;
}

interface Goal {
  readonly uid: string;
  readonly name: string;
}

const readTime = async (key: string) => readNumber(await storage.get(key));

function getGoalSubscriptionDetails<Entry>(user: SubscriptionHolder<Entry>, goal: Goal | null): Entry | null {
  return (goal && user.data?.getSubscriptionForGoal(goal.uid)) ?? null;
}

/** Decides when to show the referral banner. Times are in milliseconds. */
export const referralBannerHelper = {
  /** Always in the subscription's first week, then every three days. A new referral pauses it for a week. */
  async shouldShowReferralBanner(subscriptionStart: number, now = Date.now()): Promise<boolean> {
    if (now < subscriptionStart + 7 * DAY_MS) return true;
    const lastShown = await readTime(LAST_BANNER_KEY);
    if (!(await storage.get(HIDDEN_KEY))) return now > lastShown + 3 * DAY_MS;
    if (now <= lastShown + 7 * DAY_MS) return false;
    await storage.remove(HIDDEN_KEY);
    return true;
  },

  shouldShowReferralPopUp: async (now = Date.now()): Promise<boolean> =>
    now > (await readTime(LAST_POPUP_KEY)) + 7 * DAY_MS,

  markReferralBannerAsShown: (time = Date.now()) => storage.set(LAST_BANNER_KEY, time),
  markReferralPopUpAsShown: (time = Date.now()) => storage.set(LAST_POPUP_KEY, time),
  hideBannerFor7Days: () => storage.set(HIDDEN_KEY, true),
  clearAllReferralKeys: () => Promise.all([LAST_BANNER_KEY, LAST_POPUP_KEY, HIDDEN_KEY].map(storage.remove)),

  getGoalSubscriptionDetails,
} as const;
