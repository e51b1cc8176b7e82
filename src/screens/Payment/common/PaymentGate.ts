import { askToExtend } from '@kovani/app/navigation/tellOfPlan';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Subscription } from '@kovani/platform/types';
import { onReturnFromHost } from './paymentSteps';

interface Page {
  readonly navigation: Navigation;
  readonly goalUid: string;
  readonly readPlanEnds: (goalUid: string) => Promise<readonly number[] | null>;
  readonly tellOfPlan: (goalUid: string) => void;
}

/** Milliseconds for the next screen to cover this one. A host's page can take long on a slow phone. */
const OPENING_TIME = 15_000;

/** The host's profile and the server's can write the same end differently. Every purchase adds more. */
const DAY = 86_400_000;

const sum = (times: readonly number[]) => times.reduce((total, time) => total + time, 0);

/**
 * Each way to a payment leads through here. Repeated taps open one payment, and the step that leaves the app asks those who
 * have a plan.
 */
export class PaymentGate {
  readonly #page: Page;
  readonly #onWaiting: (isWaiting: boolean) => void;
  #isRunning = false;
  #stopWaiting = () => {};
  /** As they were before the payment. */
  #planEnds: readonly number[] | null = null;
  #opening?: ReturnType<typeof setTimeout>;

  constructor(page: Page, onWaiting = (_isWaiting: boolean) => {}) {
    this.#page = page;
    this.#onWaiting = onWaiting;
  }

  /** `openPayment` returns or resolves to false if it opens nothing, and so does this. */
  async open(openPayment: () => unknown): Promise<boolean | undefined> {
    if (this.#isRunning || this.#opening !== undefined) return undefined;
    this.#isRunning = true;
    let isOpening = true;
    try {
      isOpening = (await this.#readPlans()) && (await openPayment()) !== false;
    } finally {
      this.#isRunning = false;
      if (isOpening) this.#opening = setTimeout(this.#release, OPENING_TIME);
    }
    return isOpening;
  }

  /** Resolves to false if the learner has turned to another page. */
  async #readPlans(): Promise<boolean> {
    const { navigation, goalUid, readPlanEnds } = this.#page;
    const planEnds = await this.waitFor(readPlanEnds(goalUid));
    if (planEnds === undefined || !navigation.isFocused()) return false;
    this.#planEnds = planEnds;
    return true;
  }

  /** For the last moment before the payment. Resolves to false if the learner stays here. */
  async ask(): Promise<boolean> {
    return !this.#planEnds || ((await askToExtend(this.#planEnds)) && this.#page.navigation.isFocused());
  }

  /** For a page that opens a payment by itself. */
  readonly mayPay = async () => (await this.#readPlans()) && this.ask();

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
    const resume = () => {
      this.#release();
      this.#noticePurchase();
    };
    return [
      onReturnFromHost(navigation, resume),
      // After a purchase, the host can open another page over this one for a moment.
      navigation.addListener('focus', resume),
      { remove: this.#release },
    ];
  }

  async #noticePurchase() {
    const { navigation, goalUid, readPlanEnds, tellOfPlan } = this.#page;
    if (!this.#planEnds) return;
    const planEnds = await readPlanEnds(goalUid);
    if (!planEnds || sum(planEnds) < sum(this.#planEnds) + DAY || !navigation.isFocused()) return;
    this.#planEnds = planEnds;
    tellOfPlan(goalUid);
  }

  readonly #release = () => {
    clearTimeout(this.#opening);
    this.#opening = undefined;
  };
}
