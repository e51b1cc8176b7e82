import type User from '@kovani/app/models/User';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import { getTabIndexForUrl, HomeTabsDeepLinkNavigator } from './homeTabs';
import { getPath } from './operations/addresses';
import { FREE_DRAWER, SPECIAL_HOME, ZELRA_DRAWER, ZELRA_MAIN } from './routeNames';

/** The home that a URL points to. */
export interface AddressedHome {
  readonly drawer: typeof FREE_DRAWER | typeof SPECIAL_HOME | typeof ZELRA_DRAWER;
  readonly goalUid?: string;
  readonly tabIndex: number;
  /** The URL itself, if it points to a page inside the syllabus tab. */
  readonly syllabusUrl?: string;
  /** The link belongs to the host's first-week flow. */
  readonly isD7Flow?: true;
}

/** Returns undefined for the URL of a standalone screen and for an unknown URL. */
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
  const isD7Flow = getUrlParams(url).isD7Flow === 'true' || undefined;
  return { drawer, goalUid: path.split('/')[2] || undefined, tabIndex, syllabusUrl, isD7Flow };
}

/** The `GoalHome` parameters that open this home for the user. */
export function goalHomeParams(
  { drawer, goalUid, tabIndex, syllabusUrl, isD7Flow }: AddressedHome,
  user: User | null,
  ownGoal = '',
) {
  const goalId = goalUid ?? ownGoal;
  const isGoal = (uid: string) => uid.toLowerCase() === goalId.toLowerCase();
  const isSubscribed = user?.zelraSubscriptionUids.some(isGoal) ?? false;
  const drawerNav = drawer === ZELRA_DRAWER && !isSubscribed ? ZELRA_MAIN : drawer;
  return { goalId, isSubscribed, isPracticeSession: false, drawerNav, tabIndex, syllabusUrl, isD7Flow };
}
