import type User from '@kovani/app/models/User';
import type { RouteParams } from '@kovani/app/router/types';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { Utils } from '@kovani/app/store/utils';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import { getTabIndexForUrl, HomeTabsDeepLinkNavigator } from './homeTabs';
import { getPath } from './operations/urls';
import {
  FREE_DRAWER,
  isRouteName,
  type RouteName,
  SPECIAL_HOME,
  ZELRA_DRAWER,
  ZELRA_MAIN,
} from './routeNames';
import type { ParamsOf } from './routeParams';

/** The screen that a URL opens. */
interface PageDestination {
  readonly routeName: RouteName;
  readonly params: RouteParams;
}

/** What a URL opens: a home, or else a screen of its own. */
type UrlDestination =
  | { readonly home: HomeDestination; readonly page?: undefined }
  | { readonly home?: undefined; readonly page: PageDestination };

/** Which value counts if a URL gives a parameter both in its path and in its query. */
type Precedence = 'path' | 'query';

/**
 * Links from the launch, the host, notifications and pages all go through here; their callers only decide how to open
 * the result. Undefined for an unknown URL.
 */
export function resolveUrl(url: string, precedence?: Precedence): UrlDestination | undefined {
  const home = findHome(url);
  if (home) return { home };
  const page = resolvePage(url, precedence);
  return page && { page };
}

/** Resolves a URL to a screen of its own, even if a home has a tab for it. */
export function resolvePage(url: string, precedence: Precedence = 'query'): PageDestination | undefined {
  const path = Utils.urlTransformationHelper(getPath(url) ?? '');
  const router = getAppRouter();
  const action = router.getActionForPathAndParams(path.split('?')[0] ?? '');
  if (!action || !isRouteName(action.routeName)) return undefined;
  const { routeName, params } = action;
  const query = router.pickLinkParams(routeName, getUrlParams(path));
  return { routeName, params: precedence === 'path' ? { ...query, ...params } : { ...params, ...query } };
}

/** The home that a URL points to. */
export interface HomeDestination {
  readonly drawer: typeof FREE_DRAWER | typeof SPECIAL_HOME | typeof ZELRA_DRAWER;
  readonly goalUid?: string;
  readonly tabIndex: number;
  /** The URL itself, if it points to a page inside the syllabus tab. */
  readonly syllabusUrl?: string;
  /** The link belongs to the host's first-week flow. */
  readonly isD7Flow?: true;
}

/** Returns undefined for the URL of a standalone screen and for an unknown URL. */
function findHome(url: string): HomeDestination | undefined {
  const path = getPath(url)?.split('?')[0];
  if (path === undefined) return undefined;
  const home = HomeTabsDeepLinkNavigator.getActionForPathAndParams(path);
  if (!home && getAppRouter().getActionForPathAndParams(path)) return undefined;
  const tabIndex = getTabIndexForUrl(url);
  // The name of a goal doesn't count, such as "library-science".
  const isFree = /feed|library/.test(path.replace(/^goal\/[^/]*/, '')) || home?.routeName === 'FreeTab';
  if (isFree) return { drawer: FREE_DRAWER, tabIndex };
  if (!home) return undefined;
  const drawer = home.routeName === 'SpecialTab' ? SPECIAL_HOME : ZELRA_DRAWER;
  const syllabusUrl = home.routeName === 'SyllabusPage' ? url : undefined;
  const isD7Flow = getUrlParams(url).isD7Flow === 'true' || undefined;
  return { drawer, goalUid: path.split('/')[2] || undefined, tabIndex, syllabusUrl, isD7Flow };
}

/** Links don't always write a goal's uid in capitals. */
export const hasPlanFor = (user: User | null, goalUid = ''): boolean =>
  user?.zelraSubscriptionUids.some((uid) => uid.toLowerCase() === goalUid.toLowerCase()) ?? false;

/** The `GoalHome` parameters that open this home for the user. */
export function goalHomeParams(
  { drawer, goalUid, tabIndex, syllabusUrl, isD7Flow }: HomeDestination,
  user: User | null,
  ownGoal = '',
): ParamsOf<'GoalHome'> {
  const goalId = goalUid ?? ownGoal;
  const isSubscribed = hasPlanFor(user, goalId);
  const drawerNav = drawer === ZELRA_DRAWER && !isSubscribed ? ZELRA_MAIN : drawer;
  return { goalId, isSubscribed, isPracticeSession: false, drawerNav, tabIndex, syllabusUrl, isD7Flow };
}
