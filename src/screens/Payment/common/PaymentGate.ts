import { type PlanToBuy, planEndToExtend } from '@kovani/app/models/learnerGoals';
import type User from '@kovani/app/models/User';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import { readNewestProfile, selectUser, type UserRootState } from '@kovani/app/store/slices/user';
import { isGuest } from '@kovani/app/store/slices/user/learner';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import type { Subscription } from '@kovani/platform/types';
import { showAlert } from '@kovani/platform/ui/alert';
import { onReturnFromHost } from './paymentSteps';

/** Resolves to the learner with their newest plans, as far as these can be read soon. Another phone may have just paid. */
export const readBuyer = (): Thunk<Promise<User | null>, UserRootState> => async (dispatch, getState) => {
  // Guests own nothing, and log in first.
  if (isGuest(getState().user)) return null;
  await dispatch(readNewestProfile());
  return selectUser(getState());
};

const askToExtend = (planEnd: number): Promise<boolean> =>
  new Promise((resolve) => {
    const message = `It runs until ${DateTimeUtils.formatDate(planEnd)}. Do you want to extend it?`;
    showAlert('You have a plan', message, [
      { text: 'Not now', style: 'cancel', onPress: () => resolve(false) },
      { text: 'Extend', onPress: () => resolve(true) },
    ]);
  });

interface Page {
  readonly navigation: Navigation;
  readonly readBuyer: () => Promise<User | null>;
}

/** Milliseconds for the next screen to cover this one. A host's page can take long on a slow phone. */
const OPENING_TIME = 15_000;

/** Each way to a payment leads through here, so that nobody pays twice. */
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

  /**
   * Opens one payment for repeated taps. `openPayment` returns or resolves to false if it opens nothing, and so does this.
   */
  async open(openPayment: () => unknown): Promise<boolean | undefined> {
    if (this.#isRunning || this.#opening !== undefined) return undefined;
    this.#isRunning = true;
    let isOpening = true;
    try {
      isOpening = (await openPayment()) !== false;
    } finally {
      this.#isRunning = false;
      if (isOpening) this.#opening = setTimeout(this.#release, OPENING_TIME);
    }
    return isOpening;
  }

  /**
   * For the step that leads out of the app, to where somebody can pay. Asks those who have a plan whether they want more.
   * Resolves to false if they don't, or have turned to another page.
   */
  async mayPay(purchase: readonly PlanToBuy[], reading = this.#page.readBuyer()): Promise<boolean> {
    const { navigation } = this.#page;
    const buyer = await this.waitFor(reading);
    if (buyer === undefined || !navigation.isFocused()) return false;
    const planEnd = planEndToExtend(buyer, purchase);
    return planEnd === undefined || ((await askToExtend(planEnd)) && navigation.isFocused());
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

  /** Unlocks as soon as the learner is back on the page. */
  watch(): readonly Subscription[] {
    const { navigation } = this.#page;
    return [
      onReturnFromHost(navigation, this.#release),
      navigation.addListener('focus', this.#release),
      { remove: this.#release },
    ];
  }

  readonly #release = () => {
    clearTimeout(this.#opening);
    this.#opening = undefined;
  };
}
