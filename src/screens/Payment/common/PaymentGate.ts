import type { Navigation } from '@kovani/app/navigation/types';
import type { Subscription } from '@kovani/platform/types';
import { onReturnFromHost } from './paymentSteps';

interface Page {
  readonly navigation: Navigation;
  readonly goalUid: string;
  readonly lookForNewPlan: (navigation: Navigation, goalUid: string) => Promise<boolean>;
}

/** Milliseconds for the next screen to cover this one. A host's page can take long on a slow phone. */
const OPENING_TIME = 15_000;

/**
 * Each way to a payment leads through here. Repeated taps open one payment, and nobody pays again for a plan that they
 * haven't heard of: another phone may have paid, and the host's event can come late after a payment.
 */
export class PaymentGate {
  readonly #page: Page;
  readonly #onWaiting: (isWaiting: boolean) => void;
  #isRunning = false;
  #stopWaiting = () => {};
  #opening?: ReturnType<typeof setTimeout>;

  constructor(page: Page, onWaiting = (_isWaiting: boolean) => {}) {
    this.#page = page;
    this.#onWaiting = onWaiting;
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
    const hasNewPlan = await this.waitFor(this.#lookForNewPlan());
    return hasNewPlan === false && this.#page.navigation.isFocused();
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
    const { navigation } = this.#page;
    return [
      onReturnFromHost(navigation, () => {
        this.#release();
        this.#lookForNewPlan();
      }),
      navigation.addListener('focus', this.#release),
      { remove: this.#release },
    ];
  }

  #lookForNewPlan() {
    const { navigation, goalUid, lookForNewPlan } = this.#page;
    return lookForNewPlan(navigation, goalUid);
  }

  readonly #release = () => {
    clearTimeout(this.#opening);
    this.#opening = undefined;
  };
}
