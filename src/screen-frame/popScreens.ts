import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import type { Navigation } from '@kovani/app/navigation/types';

/** Leaves this screen and some below it, stopping at the first route. Returns false on the first route. */
export function popScreens(navigation: Navigation, count: number): boolean {
  if (!navigation.canGoBack()) return false;
  analyticsSender.sendScreenClose(navigation);
  return navigation.pop(count);
}
