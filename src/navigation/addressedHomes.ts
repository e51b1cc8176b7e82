import type User from '@kovani/app/models/User';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { getTabIndexForUrl, HomeTabsDeepLinkNavigator } from './homeTabs';
import { getPath } from './operations/addresses';
import { FREE_DRAWER, SPECIAL_HOME, ZELRA_DRAWER, ZELRA_MAIN } from './routeNames';

/** What an address says of the home that it leads to. */
export interface AddressedHome {
  readonly drawer: typeof FREE_DRAWER | typeof SPECIAL_HOME | typeof ZELRA_DRAWER;
  readonly goalUid?: string;
  readonly tabIndex: number;
  /** The address itself, when it leads on to a page inside the syllabus tab. */
  readonly syllabusUrl?: string;
}

/** The home that an address leads to; nothing for a page of its own and for an address that the app doesn't know. */
export function findAddressedHome(url: string): AddressedHome | undefined {
  const path = getPath(url)?.split('?')[0];
  if (path === undefined) return undefined;
  const home = HomeTabsDeepLinkNavigator.getActionForPathAndParams(path);
  if (!home && getAppRouter().getActionForPathAndParams(path)) return undefined;
  const tabIndex = getTabIndexForUrl(url);
  if (/feed|library/.test(url) || home?.routeName === 'FreeTab') return { drawer: FREE_DRAWER, tabIndex };
  if (!home) return undefined;
  const drawer = home.routeName === 'SpecialTab' ? SPECIAL_HOME : ZELRA_DRAWER;
  const syllabusUrl = home.routeName === 'SyllabusPage' ? url : undefined;
  return { drawer, goalUid: path.split('/')[2] || undefined, tabIndex, syllabusUrl };
}

/** The parameters with which the route `GoalHome` opens that home for this learner. */
export function goalHomeParams(
  { drawer, goalUid, tabIndex, syllabusUrl }: AddressedHome,
  user: User | null,
  ownGoal = '',
) {
  const goalId = goalUid ?? ownGoal;
  const isGoal = (uid: string) => uid.toLowerCase() === goalId.toLowerCase();
  const isSubscribed = user?.zelraSubscriptionUids.some(isGoal) ?? false;
  const drawerNav = drawer === ZELRA_DRAWER && !isSubscribed ? ZELRA_MAIN : drawer;
  return { goalId, isSubscribed, isPracticeSession: false, drawerNav, tabIndex, syllabusUrl };
}
