import { readSubscriptionEntries } from '@kovani/app/models/subscription/SubscriptionEntry';
import type User from '@kovani/app/models/User';
import { NEWEST_PLANS, rememberLearner, storage } from '@kovani/app/services/storage';
import { readDate } from '@kovani/app/utils/calendar';
import { serverNow } from '@kovani/app/utils/serverTime';
import { isRecord, parseJson, readOptionalNumber, readRecord } from '@kovani/platform/read';
import type { Thunk } from '../../requestAction';
import { updateUserMeFromAndroid } from './profileActions';
import { selectLaunchProperties, selectUser, type UserRootState } from './selectors';

type ProfileCopy = Pick<User, 'uid' | 'serverTime'>;

/**
 * Whether the server made one copy of a learner's profile before another. If it doesn't say when it made them, nobody
 * knows.
 */
export const isOlderProfile = (copy: ProfileCopy, other: ProfileCopy | null): boolean =>
  copy.uid === other?.uid &&
  copy.serverTime !== undefined &&
  other.serverTime !== undefined &&
  copy.serverTime < other.serverTime;

/** Keeps the learner's plans for the next start, without the profile's tokens and contact details. */
export function keepPlans({ uid, serverTime, allLatestSubscriptionsTypeWise: plans }: User): void {
  if (serverTime === undefined || !plans) return;
  // The profile of this start may be older than what an earlier run has kept.
  storage.change(NEWEST_PLANS, (stored) => {
    const kept = readRecord(parseJson(stored));
    const isOlder = isOlderProfile(
      { uid, serverTime },
      { uid, serverTime: readOptionalNumber(kept.serverTime) },
    );
    return isOlder && stored ? stored : JSON.stringify({ serverTime, plans });
  });
}

/** Brings back the plans of an earlier run if the host has started the app with an older profile. */
export const restorePlans = (): Thunk<Promise<void>, UserRootState> => async (dispatch, getState) => {
  const isSameLearner = rememberLearner();
  const kept = readRecord(parseJson(await storage.get(NEWEST_PLANS)));
  const launched = parseJson(selectLaunchProperties(getState()).user_me);
  const user = selectUser(getState());
  if (!isRecord(launched) || !user || !isSameLearner()) return;
  const serverTime = readOptionalNumber(kept.serverTime);
  if (!isOlderProfile(user, { uid: user.uid, serverTime })) return;
  const plans = readSubscriptionEntries(kept.plans).map((entry) => {
    const end = readDate(entry.expired_at)?.getTime() ?? Number.POSITIVE_INFINITY;
    return { ...entry, time_remaining: Math.min(entry.time_remaining, (end - serverNow()) / 1000) };
  });
  dispatch(
    updateUserMeFromAndroid({
      ...launched,
      current_epoch: serverTime,
      latest_user_subscriptions_type_wise: plans,
    }),
  );
};
