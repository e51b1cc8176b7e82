import { leaveApp } from '@kovani/platform/device/backKey';
import { HOST_LINK_KEY } from './operations/urls';
import type { Navigation } from './types';

/** Whether a link of the host opened the page, rather than one that was tapped in the app. */
export const isFromHost = ({ state }: Navigation): boolean => state.key.startsWith(HOST_LINK_KEY);

/**
 * Closes a page that only led elsewhere. If the learner tapped a link in the host, the page below has nothing to
 * do with it, so the app closes too, unless that would end a class or an attempt.
 */
export function leaveRedirect(navigation: Navigation): void {
  if (!navigation.goBack() || (isFromHost(navigation) && !navigation.isAppBusy())) leaveApp();
}

/** Closes the app for a page of the host or, if that would end a class or an attempt, only this page. */
export function leaveForHost(navigation: Navigation): void {
  if (navigation.isAppBusy()) navigation.goBack();
  else leaveApp();
}
