import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { findAddressedHome } from '@kovani/app/navigation/addressedHomes';
import { getTabRouteNameForUrl } from '@kovani/app/navigation/homeTabs';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { isPdfUrl } from '@kovani/app/navigation/operations/addresses';
import { ZELRA_DRAWER } from '@kovani/app/navigation/routeNames';
import type { Navigation } from '@kovani/app/navigation/types';
import type { NotificationRecord } from '@kovani/app/store/slices/updates';
import { decodePart, getUrlParams } from '@kovani/app/utils/getUrlParams';
import { plainText } from '@kovani/app/utils/plainText';
import { activity } from '@kovani/platform/host';

const PLANNER = /^goal\/[^/]+\/([^/?]*)\/planner\/?(\?|$)/;

/** Opens what a notification points to: a document, another goal's planner, a tab of the home or a screen. */
export function openNotification(
  navigation: Navigation,
  { det: { url }, body }: NotificationRecord,
  goal: CurrentGoal | null,
): void {
  const [, plannerGoal] = PLANNER.exec(navigationHelper.getPath(url) ?? '') ?? [];
  if (isPdfUrl(url)) {
    activity.openPDFViewActivityWithoutEvent?.(url, plainText(body.nc.body) || 'Lesson PDF');
  } else if (plannerGoal !== undefined) {
    if (plannerGoal) activity.gotoHomeSwitchGoal?.(decodePart(plannerGoal));
  } else {
    const tab = getUrlParams(url).change_tab && getTabRouteNameForUrl(url, goal ?? {});
    const isOpen = tab ? navigation.navigate(tab) : navigationHelper.openScreenBasedOnUrl(navigation, url);
    if (!isOpen) openHome(navigation, url);
  }
}

/** Does nothing for a URL that names no home. */
function openHome(navigation: Navigation, url: string): void {
  const home = findAddressedHome(url);
  if (!home) return;
  const { goalUid: goalId, drawer, tabIndex } = home;
  // Without a drawer, the learner's plan for the goal decides which home opens.
  const drawerNav = drawer === ZELRA_DRAWER ? undefined : drawer;
  navigation.navigate('GoalHome', { goalId, drawerNav, tabIndex }, 'navigation_reset');
}
