import type { RouteParams } from '@kovani/app/router/types';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import { leaveApp } from '@kovani/platform/device/backKey';
import { getTabIndexForUrl, type HomeName } from '../homeTabs';
import { SPECIAL_HOME } from '../routeNames';
import type { Navigation } from '../types';
import { getPath } from './addresses';
import { openInHost, opens } from './opens';

/** The route that an address of the site names, with the parameters that the route takes from links. */
function targetOf(url: string): { readonly routeName: string; readonly params: RouteParams } | undefined {
  const router = getAppRouter();
  const [path = ''] = getPath(url)?.split('?') ?? [];
  const action = router.getActionForPathAndParams(path);
  if (!action) return undefined;
  const { routeName, params } = action;
  return { routeName, params: { ...params, ...router.pickLinkParams(routeName, getUrlParams(url)) } };
}

/** Opens an address in a page of the host; the app can leave with it. */
function openWebView(url: string, closeAppScreen = false, _isForced?: boolean): boolean {
  const isOpen = openInHost('gotoScreen', url);
  if (isOpen && closeAppScreen) leaveApp();
  return isOpen;
}

/** Ways by address, ways home and the way back. */
export const linkOperations = {
  getPath,
  getTabIndexForUrl,
  openScreenBasedOnUrl(navigation: Navigation, url: string): boolean {
    const target = targetOf(url);
    return (
      target !== undefined &&
      navigation.navigate(target.routeName, target.params, `${target.routeName}_${url}`)
    );
  },
  replaceScreenBasedOnUrl(navigation: Navigation, url: string): boolean {
    const target = targetOf(url);
    return target !== undefined && navigation.replace(target.routeName, target.params);
  },
  openWebView,
  openForceWebView: openWebView,

  /** Without a goal: the home of the current one. */
  gotoZelra: opens('GoalHome', () => ({})),
  gotoNavigationResetScreen: opens(
    'GoalHome',
    (
      goalId: string,
      isSubscribed = false,
      isPracticeSession = false,
      drawerNav: HomeName | undefined = undefined,
    ) => ({ key: 'navigation_reset', goalId, isSubscribed, isPracticeSession, drawerNav, tabIndex: 0 }),
  ),
  gotoNewSpecialHomeScreen: opens('GoalHome', ({ uid }: { readonly uid: string }) => ({
    key: 'navigation_reset',
    goalId: uid,
    drawerNav: SPECIAL_HOME,
  })),
  gotoNavigationResetScreenWithLink: opens('NavigationResetScreen', (internalResetLink: string) => ({
    internalResetLink,
  })),

  /** The one rule for the header's arrow and the back key: the app is left only when nothing lies beneath. */
  handleBackListeners({ navigation }: { readonly navigation: Navigation }): void {
    if (!navigation.goBack()) leaveApp();
  },
  getThisRouteName: (navigation: Navigation) => navigation.state.routeName,
};
