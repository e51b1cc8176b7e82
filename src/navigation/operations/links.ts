import { leaveApp } from '@kovani/platform/device/backKey';
import { getTabIndexForUrl, type HomeName } from '../homeTabs';
import { resolvePage } from '../resolveUrl';
import { SPECIAL_HOME } from '../routeNames';
import type { Navigation } from '../types';
import { openInHost, openRoute, opens } from './opens';
import { getPath } from './urls';

/** Opens a URL in the host's web view, optionally closing this app. */
function openWebView(url: string, closeAppScreen = false, _isForced?: boolean): boolean {
  const isOpen = openInHost('gotoScreen', url);
  if (isOpen && closeAppScreen) leaveApp();
  return isOpen;
}

interface ResetOptions {
  readonly isSubscribed?: boolean;
  readonly isPracticeSession?: boolean;
  readonly drawerNav?: HomeName;
}

/**
 * Opens a goal's home with its newest plan. The host does so by starting the app anew, which would end what the learner
 * is busy with. Then the home opens here, below that.
 */
export function switchHome(navigation: Navigation, goalId: string): boolean {
  if (!navigation.isAppBusy()) return openInHost('gotoHomeSwitchGoal', goalId);
  return openRoute(navigation, 'GoalHome', { key: 'navigation_reset', goalId, refreshesProfile: true });
}

/** Navigation by URL, to a home, and back. */
export const linkOperations = {
  getPath,
  getTabIndexForUrl,
  openScreenBasedOnUrl(navigation: Navigation, url: string): boolean {
    const target = resolvePage(url);
    return target !== undefined && navigation.navigate(target.routeName, target.params);
  },
  replaceScreenBasedOnUrl(navigation: Navigation, url: string): boolean {
    const target = resolvePage(url);
    return target !== undefined && navigation.replace(target.routeName, target.params);
  },
  openWebView,
  openForceWebView: openWebView,

  /** Opens the current goal's home. */
  gotoZelra: opens('GoalHome', () => ({})),
  gotoNavigationResetScreen: opens('GoalHome', (goalId: string, options: ResetOptions = {}) => ({
    key: 'navigation_reset',
    goalId,
    isSubscribed: false,
    isPracticeSession: false,
    drawerNav: undefined,
    tabIndex: 0,
    ...options,
  })),
  gotoNewSpecialHomeScreen: opens('GoalHome', ({ uid }: { readonly uid: string }) => ({
    key: 'navigation_reset',
    goalId: uid,
    drawerNav: SPECIAL_HOME,
  })),
  gotoNavigationResetScreenWithLink: opens('NavigationResetScreen', (internalResetLink: string) => ({
    internalResetLink,
  })),

  /** Shared by the header arrow and the back key: goes back, or exits the app at the root. */
  handleBackListeners({ navigation }: { readonly navigation: Navigation }): void {
    if (!navigation.goBack()) leaveApp();
  },
  getThisRouteName: (navigation: Navigation) => navigation.state.routeName,
};
