import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  fetchBundleSubscriptions,
  fetchBundleSubscriptionsForReferral,
  getBrowserToken,
} from '@kovani/app/store/slices/zelra';
import { quietly } from '@kovani/app/store/storeHelpers';
import { onAppStateChange } from '@kovani/platform/device/appState';
import type { Subscription } from '@kovani/platform/types';

interface Payment {
  readonly planUid: string;
  /** The code behind the price that the learner saw; empty for the plain price. */
  readonly code: string;
  readonly goalUid: string;
  /** The host app decides what it makes of this flag and the next. */
  readonly isDirect?: boolean;
  readonly shouldPop?: boolean;
}

export const openPaymentMethods = ({
  planUid,
  code,
  goalUid,
  isDirect = false,
  shouldPop = false,
}: Payment) => openInHost('gotoPaymentMethodsScreenV2', planUid, 0, code, goalUid, isDirect, shouldPop);

/**
 * Loads a plan's add-ons, with and without the code. Resolves with whether there are any to offer; after a
 * failure there are none.
 */
export const checkAddOns =
  (planUid: string, code: string): Thunk<Promise<boolean>> =>
  async (dispatch, _getState, screenKey) => {
    const requests = code
      ? [fetchBundleSubscriptions(planUid), fetchBundleSubscriptionsForReferral(planUid, code)]
      : [fetchBundleSubscriptions(planUid, { shouldSetSameDataInReferral: true })];
    // The store may still hold the prices of an earlier code, so only these responses count.
    const responses = await Promise.all(
      requests.map((request) => dispatch(quietly({ ...request, screenKey }))),
    );
    return responses.every(
      (response) => response?.data.subscription && response.data.bundle_add_ons.length > 0,
    );
  };

/** Resolves with a short-lived token for the browser checkout; empty on failure. Use it at once, never keep it. */
export const fetchBrowserToken = (): Thunk<Promise<string>> => async (dispatch) =>
  (await dispatch(getBrowserToken()))?.data ?? '';

/** Host screens aren't routes: the learner is back from one when the app is in the foreground again. */
export function onReturnFromHost(navigation: Navigation, listener: () => void): Subscription {
  return onAppStateChange((state) => {
    if (state === 'active' && navigation.isFocused()) listener();
  });
}

/** Opens a destination outside the app in place of this screen. Only the root asks the host to close the app. */
export function replaceWithHostScreen(
  navigation: Navigation,
  open: (shouldCloseHostScreen: boolean) => boolean,
): boolean {
  const shouldCloseHostScreen = !navigation.canGoBack();
  const isOpen = open(shouldCloseHostScreen);
  if (isOpen && !shouldCloseHostScreen) navigation.pop();
  return isOpen;
}

export const showBrowseTab = (navigation: Navigation) => navigation.navigate('ZelraBrowseUnsubscribed');

interface Origin {
  readonly isOpenedFromTab: boolean;
  readonly handleNormalBack: boolean;
}

/** Returns false at the root. */
export function closeStep(navigation: Navigation, { isOpenedFromTab, handleNormalBack }: Origin): boolean {
  if (!navigation.canGoBack()) return false;
  return (isOpenedFromTab && showBrowseTab(navigation)) || navigation.pop(handleNormalBack ? 2 : 1);
}
