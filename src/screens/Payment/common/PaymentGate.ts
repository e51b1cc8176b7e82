import { hasBoughtSince } from '@kovani/app/models/subscription/purchases';
import type User from '@kovani/app/models/User';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import { readNewestProfile, selectUser, type UserRootState } from '@kovani/app/store/slices/user';
import type { Subscription } from '@kovani/platform/types';
import { showToast } from '@kovani/platform/ui/toast';
import { onReturnFromHost } from './paymentSteps';

/** Resolves to the newest profile, or to the one that the app has if that can't be read soon. */
export const findNewestUser =
  (): Thunk<Promise<User | null>, UserRootState> => async (dispatch, getState) => {
    const user = selectUser(getState());
    // Guests own nothing, and log in first.
    if (!user || user.isAnonymous) return user;
    return (await dispatch(readNewestProfile())) ?? selectUser(getState());
  };

interface Page {
  readonly navigation: Navigation;
  readonly goalUid: string;
  readonly user: User | null;
  readonly findNewestUser: () => Promise<User | null>;
}

/** Milliseconds for the next screen to cover this one. A host's page can take long on a slow phone. */
const OPENING_TIME = 15_000;

/**
 * Each way to a payment leads through here. Repeated taps open one payment, and nobody pays again for what was bought
 * since the page opened: another phone may have paid, and the host's event can come late after a payment. A learner whose
 * profile can't be read goes on to the payment.
 */
export class PaymentGate {
  readonly #page: Page;
  readonly #onWaiting: (isWaiting: boolean) => void;
  /** Whose plans the page shows. */
  #shown: User | null;
  #isRunning = false;
  #stopWaiting = () => {};
  #opening?: ReturnType<typeof setTimeout>;

  constructor(page: Page, onWaiting = (_isWaiting: boolean) => {}) {
    this.#page = page;
    this.#onWaiting = onWaiting;
    this.#shown = page.user;
  }

  /** `openPayment` returns or resolves to false if it opens nothing. */
  async open(openPayment: () => unknown): Promise<void> {
    if (this.#isRunning || this.#opening !== undefined) return;
    this.#isRunning = true;
    let isOpening = true;
    try {
      isOpening = (await this.mayPay()) && (await openPayment()) !== false;
    } finally {
      this.#isRunning = false;
      if (isOpening) this.#opening = setTimeout(this.#release, OPENING_TIME);
    }
  }

  /** Resolves to false if the learner stays here, or has gone home with the plan. */
  async mayPay(): Promise<boolean> {
    const user = await this.waitFor(this.#page.findNewestUser());
    return user !== undefined && !this.#noticePurchase(user) && this.#page.navigation.isFocused();
  }

  /** For a check before the payment. Resolves to undefined if `stopWaiting` is called first. */
  async waitFor<Result>(check: Promise<Result>): Promise<Result | undefined> {
    const stopped = new Promise<undefined>((resolve) => {
      this.#stopWaiting = () => resolve(undefined);
    });
    this.#onWaiting(true);
    const result = await Promise.race([check, stopped]);
    this.#onWaiting(false);
    return result;
  }

  readonly stopWaiting = () => this.#stopWaiting();

  /** Unlocks as soon as the learner is back on the page, and looks for a purchase after a payment. */
  watch(): readonly Subscription[] {
    const { navigation, findNewestUser } = this.#page;
    return [
      onReturnFromHost(navigation, () => {
        this.#release();
        findNewestUser().then((user) => this.#noticePurchase(user));
      }),
      navigation.addListener('focus', this.#release),
      { remove: this.#release },
    ];
  }

  /** Leaves the checkout for the goal's home after a purchase, once. */
  #noticePurchase(user: User | null): boolean {
    const { navigation, goalUid } = this.#page;
    const hasBought = hasBoughtSince(this.#shown, user, goalUid);
    if (hasBought && !navigation.isFocused()) return true;
    this.#shown = user;
    if (!hasBought) return false;
    showToast('Your plan is active');
    openRoute(navigation, 'GoalHome', { key: 'navigation_reset', goalId: goalUid, isSubscribed: true });
    return true;
  }

  readonly #release = () => {
    clearTimeout(this.#opening);
    this.#opening = undefined;
  };
}
