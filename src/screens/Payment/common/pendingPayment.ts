import {
  type PendingPaymentStatus,
  unfinishedPayment,
} from '@kovani/app/models/subscription/PendingPaymentStatus';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  fetchPendingPaymentStatus,
  selectPendingPayment,
  setMapPrimaryToClashUidCash,
  setMapPrimaryToClashUidParts,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { isUnknown, withOutcome } from '@kovani/app/store/withOutcome';
import type { Subscription } from '@kovani/platform/types';
import { onReturnFromHost, showBrowseTab } from './paymentSteps';

type Status = PendingPaymentStatus | undefined;

/** Loads the goal's pending payment and records the conflicting plan. Without a response, nobody knows of one. */
export const loadPendingPayment =
  (goalUid: string, refresh: boolean): Thunk<Promise<Status | 'unknown'>, RootState> =>
  async (dispatch, getState, screenKey) => {
    const isNeeded = refresh || !selectPendingPayment(getState(), goalUid);
    const request = withOutcome(fetchPendingPaymentStatus)(goalUid);
    const { failure } = isNeeded ? await request(dispatch, getState, screenKey) : {};
    const status = selectPendingPayment(getState(), goalUid);
    if (isUnknown(failure) && !status) return 'unknown';
    const clashUid = status?.clash_details?.uid;
    if (status?.data.is_active_part_set) dispatch(setMapPrimaryToClashUidParts(goalUid, clashUid));
    else if (status?.data.has_ongoing_cash_payment) dispatch(setMapPrimaryToClashUidCash(goalUid, clashUid));
    return status;
  };

export const gotoCashPaymentStatusScreen = (goalUid: string, status: Status) =>
  openInHost('gotoPicStatusScreen', status?.clash_details?.uid ?? goalUid, goalUid, true);

interface Watched {
  readonly navigation: Navigation;
  readonly goalUid: string;
  readonly isOpenedFromTab: boolean;
  readonly includesCash: boolean;
  readonly load: (goalUid: string, refresh: boolean) => Promise<Status | 'unknown'>;
}

/** Sends a learner with an unfinished payment to the host's screen for it, except when they just left it. */
export class PendingPaymentWatch {
  readonly #watched: Watched;
  #hostScreen?: 'payment' | 'parts' | 'cash';
  /** Only the newest check may open a screen. */
  #newestCheck = Promise.resolve();
  #checkId = 0;

  constructor(watched: Watched) {
    this.#watched = watched;
  }

  start(): readonly Subscription[] {
    const { navigation } = this.#watched;
    return [
      navigation.addListener('focus', () => this.check(false)),
      onReturnFromHost(navigation, () => this.check(true)),
    ];
  }

  notePayment() {
    this.#hostScreen = 'payment';
  }

  check(isBackFromHost: boolean) {
    this.#newestCheck = this.#check(isBackFromHost);
  }

  /** Resolves once it is known whether an unfinished payment comes first. */
  async whenChecked(): Promise<void> {
    const check = this.#newestCheck;
    await check;
    if (check !== this.#newestCheck) await this.whenChecked();
  }

  async #check(isBackFromHost: boolean): Promise<void> {
    const { navigation, goalUid, isOpenedFromTab, includesCash, load } = this.#watched;
    const id = ++this.#checkId;
    const left = this.#hostScreen;
    if (isBackFromHost) this.#hostScreen = undefined;
    const status = await load(goalUid, isBackFromHost);
    if (id !== this.#checkId || status === 'unknown') return;
    const due = unfinishedPayment(status);
    if (!due || (due === 'cash' && !includesCash) || left === 'payment' || !navigation.isFocused()) return;
    if (left === due) {
      if (isOpenedFromTab) showBrowseTab(navigation);
      return;
    }
    this.#hostScreen = due;
    if (due === 'parts') navigationHelper.gotoCompletePartPaymentScreen(navigation, false, goalUid);
    else gotoCashPaymentStatusScreen(goalUid, status);
  }
}
