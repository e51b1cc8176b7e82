import { readDate } from '@kovani/app/utils/calendar';
import type User from '../User';
import type { SubscriptionEntry } from './SubscriptionEntry';

const endOf = ({ expired_at }: SubscriptionEntry) => readDate(expired_at)?.getTime() ?? 0;

/**
 * Whether the learner has a plan for the goal that they lacked earlier, or has one for longer. False if nobody knows: a
 * login brings plans that were there before, and a profile may lack the list.
 */
export function hasBoughtSince(earlier: User | null, now: User | null, goalUid: string): boolean {
  const before = earlier?.allLatestSubscriptionsTypeWise;
  if (!before || earlier.isAnonymous || earlier.uid !== now?.uid) return false;
  const isKnown = (entry: SubscriptionEntry) =>
    before.some((other) => other.subscription.uid === entry.subscription.uid && endOf(other) >= endOf(entry));
  const running = (now.allLatestSubscriptionsTypeWise ?? []).filter((entry) => entry.time_remaining > 0);
  return running.some((entry) => entry.subscription.value.uid === goalUid && !isKnown(entry));
}
