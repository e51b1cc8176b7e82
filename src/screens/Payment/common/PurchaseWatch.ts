import type { SubscriptionEntry } from '@kovani/app/models/subscription/SubscriptionEntry';
import type User from '@kovani/app/models/User';
import { switchHome } from '@kovani/app/navigation/operations/links';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import { me } from '@kovani/app/store/slices/user';
import { readDate } from '@kovani/app/utils/calendar';
import { showToast } from '@kovani/platform/ui/toast';

/** Whether the learner has a plan for the goal that they lacked earlier, or has one for longer. */
function hasBought(
  earlier: readonly SubscriptionEntry[],
  now: readonly SubscriptionEntry[],
  goalUid: string,
) {
  const endOf = ({ expired_at }: SubscriptionEntry) => readDate(expired_at)?.getTime() ?? 0;
  const isKnown = (entry: SubscriptionEntry) =>
    earlier.some(
      (other) => other.subscription.uid === entry.subscription.uid && endOf(other) >= endOf(entry),
    );
  return now.some((entry) => entry.subscription.value.uid === goalUid && !isKnown(entry));
}

/** Resolves to the learner's newest profile, or to undefined if that is unavailable. */
export const loadNewestProfile = (): Thunk<Promise<User | undefined>> => async (dispatch) =>
  (await dispatch(me(true)))?.data;

interface Watched {
  readonly navigation: Navigation;
  readonly goalUid: string;
  readonly user: User | null | undefined;
  readonly loadNewestProfile: () => Promise<User | undefined>;
}

/**
 * Leaves the checkout once the learner has the plan. The host's event may come late after a payment, and another phone
 * may have paid.
 */
export class PurchaseWatch {
  readonly #watched: Watched;
  #userBefore: User | null | undefined;

  constructor(watched: Watched) {
    this.#watched = watched;
    this.#userBefore = watched.user;
  }

  async check(): Promise<'bought' | 'nothing' | 'unknown'> {
    const { navigation, goalUid } = this.#watched;
    const user = await this.#watched.loadNewestProfile();
    if (!user) return 'unknown';
    const before = this.#userBefore;
    // A login brings the learner's earlier plans, and the host's profile may lack them.
    if (!before?.allLatestSubscriptionsTypeWise || before.isAnonymous || before.uid !== user.uid) {
      this.#userBefore = user;
      return 'nothing';
    }
    const plans = user.allLatestSubscriptionsTypeWise ?? [];
    if (!hasBought(before.allLatestSubscriptionsTypeWise, plans, goalUid)) return 'nothing';
    if (navigation.isFocused()) {
      showToast('Your plan is active');
      switchHome(navigation, goalUid);
    }
    return 'bought';
  }
}
