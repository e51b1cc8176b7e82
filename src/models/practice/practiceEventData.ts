import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import User from '../User';

const DAY_MS = 86_400_000;

/** The subscription properties of practice events. `me` and `goal` are the profile and goal records. */
export function getPracticeEventGenericData(me: unknown, goal: unknown): UnknownRecord {
  const current = new User(readRecord(me)).getSubscriptionDetailsForGoal(readText(readRecord(goal).uid));
  if (!current) return {};
  const timeLeft = DateTimeUtils.getMillisFromIso(current.expired_at) - Date.now();
  return {
    'No of days remaining in the Subscription': Math.round(timeLeft / DAY_MS),
    'Is User Subscribed': 'Y',
    'Subscription Duration': current.subscription.duration,
  };
}
