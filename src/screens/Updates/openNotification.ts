/*
 * Takes the learner to whatever a notification's URL points to. The checks run from the most
 * specific to the most general, and the first match wins: a PDF, a planner link, a tab named by
 * change_tab, a page, and finally a goal's home. A URL that matches none of them leaves the
 * learner where they are.
 */
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { getTabRouteNameForUrl } from '@kovani/app/navigation/homeTabs';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { switchHome } from '@kovani/app/navigation/operations/links';
import { isPdfUrl } from '@kovani/app/navigation/operations/urls';
import { type HomeDestination, resolvePage, resolveUrl } from '@kovani/app/navigation/resolveUrl';
import { ZELRA_DRAWER } from '@kovani/app/navigation/routeNames';
import type { Navigation } from '@kovani/app/navigation/types';
import { navigate } from '@kovani/app/router/actions';
import type { NotificationRecord } from '@kovani/app/store/slices/updates';
import { decodePart, getUrlParams } from '@kovani/app/utils/getUrlParams';
import { plainText } from '@kovani/app/utils/plainText';
import { activity } from '@kovani/platform/host';

/**
 * Captures the segment after the goal's name, so goal/neet/YOTUH/planner gives YOTUH. The segment
 * may be empty, which differs from no match at all.
 */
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
    // An empty goal, as in goal/neet//planner, ends here without navigating and doesn't fall
    // through to the checks below.
    if (plannerGoal) switchHome(navigation, decodePart(plannerGoal));
  } else {
    const tab = getUrlParams(url).change_tab && getTabRouteNameForUrl(url, goal ?? {});
    // A tab that can't be reached gives a falsy result, and the URL is then tried as a page or
    // home.
    if (tab && navigation.navigate(tab)) return;
    const home = resolveUrl(url)?.home;
    const page = resolvePage(url);
    // Another goal's syllabus doesn't belong into the tabs of this one.
    const isAboveHome = home?.goalUid !== undefined && home.goalUid !== goal?.uid;
    // The page is preferred when the URL resolves to both, and the current goal fills in where the
    // URL names none.
    if (page) navigation.dispatch(navigate({ ...page, isAboveHome, goalUid: home?.goalUid ?? goal?.uid }));
    else if (home) openHome(navigation, home);
  }
}

function openHome(navigation: Navigation, home: HomeDestination): void {
  const { goalUid: goalId, drawer, tabIndex, syllabusUrl, isD7Flow } = home;
  // Without a drawer, the learner's plan for the goal decides which home opens.
  const drawerNav = drawer === ZELRA_DRAWER ? undefined : drawer;
  navigation.navigate('GoalHome', { goalId, drawerNav, tabIndex, syllabusUrl, isD7Flow }, 'navigation_reset');
}
