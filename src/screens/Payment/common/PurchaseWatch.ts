import type User from '@kovani/app/models/User';
import { switchHome } from '@kovani/app/navigation/operations/links';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import { me } from '@kovani/app/store/slices/user';
import { showToast } from '@kovani/platform/ui/toast';

/** Changes with every purchase for the goal. */
function describePlans(user: User | null | undefined, goalUid: string): string {
  const plans = (user?.allLatestSubscriptionsTypeWise ?? []).filter(
    ({ subscription }) => subscription.value.uid === goalUid,
  );
  return JSON.stringify(plans.map(({ subscription, expired_at }) => [subscription.uid, expired_at]));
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
  readonly #plansBefore: string;

  constructor(watched: Watched) {
    this.#watched = watched;
    this.#plansBefore = describePlans(watched.user, watched.goalUid);
  }

  async check(): Promise<'bought' | 'nothing' | 'unknown'> {
    const { navigation, goalUid } = this.#watched;
    const user = await this.#watched.loadNewestProfile();
    if (!user) return 'unknown';
    if (describePlans(user, goalUid) === this.#plansBefore) return 'nothing';
    if (navigation.isFocused()) {
      showToast('Your plan is active');
      switchHome(navigation, goalUid);
    }
    return 'bought';
  }
}
