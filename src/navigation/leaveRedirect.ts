import { leaveApp } from '@kovani/platform/device/backKey';
import { HOST_LINK_KEY } from './operations/urls';
import type { Navigation } from './types';

/**
 * Closes a page that only led elsewhere. If the learner tapped a link in the host, the page below has nothing to
 * do with it, so the app closes too, unless that would end a class or an attempt.
 */
export function leaveRedirect(navigation: Navigation): void {
  const isFromHost = navigation.state.key.startsWith(HOST_LINK_KEY);
  if (!navigation.goBack() || (isFromHost && !navigation.isAppBusy())) leaveApp();
}
