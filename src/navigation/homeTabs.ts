import { createRouter } from '@kovani/app/router/createRouter';
import {
  EVENT_BUS_TAB_CHANGE_FREE,
  EVENT_SYLLABUS_TAB_CLICKED,
  eventBus,
} from '@kovani/app/services/eventBus';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { getPath } from './operations/urls';
import {
  FREE_DRAWER,
  isRouteName,
  NO_ZELRA,
  type RouteName,
  SPECIAL_HOME,
  ZELRA_DRAWER,
  ZELRA_DRAWER_NON_EXAM,
  ZELRA_MAIN,
  ZELRA_MAIN_NON_EXAM,
} from './routeNames';
import type { Destination, Tab } from './types';

/** One tab of a home. */
export interface HomeTab extends Omit<Tab, 'routeName'> {
  /** The routes of the tab's stack, starting with its root. */
  readonly screens: readonly RouteName[];
  /** Routes for which this home renders another route's screen. */
  readonly versions?: Readonly<Partial<Record<RouteName, RouteName>>>;
  /** The tab's name in links. */
  readonly path?: string;
}

function makeStackConfig(
  screens: readonly RouteName[],
  label: string,
  icon: KvGlyph,
  path?: string,
): HomeTab {
  return { screens, label, icon, path, isBarVisible: label !== 'Subscribe' };
}

type HomeTabs = Readonly<Partial<Record<RouteName, HomeTab>>>;

export const SyllabusStack: readonly RouteName[] = [
  'SyllabusTopicGroup',
  'SyllabusTopicScreen',
  'SyllabusTopicDetails',
];

/** URL patterns of the pages inside the syllabus tab: a subject, and one of its topics or concepts. */
export const SyllabusPaths = {
  SyllabusTopicScreen: 'goal/:slug/:goalUid/syllabus/:uid',
  SyllabusTopicDetails: 'goal/:slug/:goalUid/syllabus/topic/:uid',
} as const;

const freeTab = (index: number, tab: HomeTab): HomeTab => ({
  ...tab,
  onPress: () => eventBus.publish(EVENT_BUS_TAB_CHANGE_FREE, index),
});

const feed = freeTab(0, makeStackConfig(['Explore'], 'Feed', 'list', 'feed'));
const freeTabs: HomeTabs = {
  FeedHome: feed,
  LibraryHome: freeTab(1, makeStackConfig(['MyLibrarySpotifyVariation'], 'Library', 'save', 'library')),
  AccountHome: freeTab(2, makeStackConfig(['Account'], 'Account', 'profile', 'account')),
};

const syllabus = {
  ...makeStackConfig(SyllabusStack, 'Syllabus', 'notebook', 'syllabus'),
  onPress: () => eventBus.publish(EVENT_SYLLABUS_TAB_CLICKED),
};
const schedule = makeStackConfig(['Schedule'], 'Schedule', 'schedule', 'planner');
const tests = makeStackConfig(['TestsTabScreen'], 'Tests', 'notes', 'tests');
const practice = makeStackConfig(['PracticeTab'], 'Practice', 'thunder', 'practice');
const updates = makeStackConfig(['Updates'], 'Updates', 'updates', 'updates');
const browse = makeStackConfig(['ZelraUnsubscribedHome'], 'Browse', 'courses');
const subscribe = makeStackConfig(['SubscriptionPricingTab'], 'Subscribe', 'graduation-cap');

const zelraTabs: HomeTabs = {
  ScheduleHome: schedule,
  SyllabusHome: syllabus,
  TestsHome: tests,
  PracticeHome: practice,
  UpdatesHome: updates,
};

/** The homes and their tabs, in the order of the tab bar. */
export const homes = {
  [FREE_DRAWER]: freeTabs,
  [ZELRA_DRAWER]: zelraTabs,
  [ZELRA_MAIN]: {
    ZelraBrowseUnsubscribed: browse,
    SyllabusUnsubscribed: syllabus,
    TestsUnsubscribed: tests,
    Subscription: subscribe,
  },
  [ZELRA_DRAWER_NON_EXAM]: {
    ScheduleHome: schedule,
    SyllabusHome: syllabus,
    PracticeHome: practice,
    UpdatesHome: updates,
  },
  [ZELRA_MAIN_NON_EXAM]: { ZelraBrowseUnsubscribed: browse, Subscription: subscribe },
  [NO_ZELRA]: { ...freeTabs, FeedHome: { ...feed, versions: { Explore: 'UserHomeFeedV2' } } },
  [SPECIAL_HOME]: {
    SpecialClassesHome: {
      ...makeStackConfig(['SpecialClasses'], 'Special classes', 'star-circle-outline'),
      isBarVisible: false,
    },
  },
} satisfies Readonly<Record<string, HomeTabs>>;

export type HomeName = keyof typeof homes;

/** Matches the URLs of home tabs. The goal uid, if any, is their third path segment. */
export const HomeTabsDeepLinkNavigator = createRouter({
  kind: 'stack',
  routes: {
    ZelraTab: {
      path: ['', ...Object.values(zelraTabs).map(({ path }) => `/${path}`)].map(
        (tab) => `goal/:slug/:uid${tab}`,
      ),
    },
    // Without a goal, it opens the learner's own.
    TestsTab: { path: 'tests' },
    SyllabusPage: { path: Object.values(SyllabusPaths) },
    FreeTab: { path: Object.values(freeTabs).flatMap(({ path = [] }) => path) },
    SpecialTab: { path: 'special-classes/:slug/:uid' },
  },
});

/** The index, in the full tab bar, of the tab that a URL names by `change_tab` or its path; 0 if none. */
export function getTabIndexForUrl(url: string): number {
  const [path = ''] = getPath(url)?.split('?') ?? [];
  const parts = path.split('/');
  const name = getUrlParams(url).change_tab ?? (parts[0] === 'goal' ? parts[3] : parts.findLast(Boolean));
  const indexes = [zelraTabs, freeTabs].map((tabs) =>
    Object.values(tabs).findIndex((tab) => tab.path === name),
  );
  return Math.max(0, ...indexes);
}

interface HomeGoal {
  readonly isSubscribed?: boolean;
  readonly isNonTestPrep?: boolean | null;
  /** There is a plan to buy. */
  readonly isZelraAvailable?: boolean;
}

const isHomeName = (name: unknown): name is HomeName =>
  typeof name === 'string' && Object.hasOwn(homes, name);

/** The route names of a home's tabs, in tab bar order. */
const tabNamesOf = (tabs: HomeTabs) => Object.keys(tabs).filter(isRouteName);

/**
 * The route to a goal's home. `tabIndex` comes from `getTabIndexForUrl` and counts in the full tab bar. Some
 * homes have fewer tabs, so the tab is matched by its path; a home that lacks it opens at its first tab.
 */
export function goalHomeTarget(
  goal: HomeGoal,
  drawerNav?: unknown,
  tabIndex = 0,
  isD7Flow = false,
): Destination {
  const requested = isHomeName(drawerNav) ? drawerNav : goal.isSubscribed ? ZELRA_DRAWER : ZELRA_MAIN;
  const hasFreeHomeOnly =
    goal.isZelraAvailable === false && (requested === ZELRA_MAIN || requested === FREE_DRAWER);
  const routeName = hasFreeHomeOnly ? NO_ZELRA : (goal.isNonTestPrep && nonExamHomes[requested]) || requested;
  const fullTabs = requested === FREE_DRAWER || requested === NO_ZELRA ? freeTabs : zelraTabs;
  const path = Object.values(fullTabs)[tabIndex]?.path;
  const tabs: HomeTabs = homes[routeName];
  const tabName = path && tabNamesOf(tabs).find((name) => tabs[name]?.path === path);
  const action: Destination<'TestsTabScreen'> | undefined =
    isD7Flow && path === tests.path ? { routeName: 'TestsTabScreen', params: { isD7Flow } } : undefined;
  return { routeName, action: tabName ? { routeName: tabName, action } : undefined };
}

/** The tab of a goal's home that a URL names; the home's first tab if it has no such tab. */
export function getTabRouteNameForUrl(url: string, goal: HomeGoal): RouteName | undefined {
  const { routeName, action } = goalHomeTarget(goal, undefined, getTabIndexForUrl(url));
  return action?.routeName ?? (isHomeName(routeName) ? tabNamesOf(homes[routeName])[0] : undefined);
}

const nonExamHomes: Readonly<Partial<Record<HomeName, HomeName>>> = {
  [ZELRA_DRAWER]: ZELRA_DRAWER_NON_EXAM,
  [ZELRA_MAIN]: ZELRA_MAIN_NON_EXAM,
};

type TabRoutes = Readonly<Partial<Record<number, RouteName>>>;

export const ZelraTabIndexRouteMapping: TabRoutes = { 1: 'SyllabusHome', 2: 'TestsHome', 4: 'UpdatesHome' };
export const ZelraNonExamTabIndexRouteMapping: TabRoutes = { 1: 'SyllabusHome', 3: 'UpdatesHome' };

const unsubscribedTabs: TabRoutes = {
  0: 'ZelraBrowseUnsubscribed',
  1: 'SyllabusUnsubscribed',
  2: 'TestsUnsubscribed',
  3: 'Subscription',
};
const unsubscribedNonExamTabs: TabRoutes = { 0: 'ZelraBrowseUnsubscribed', 1: 'Subscription' };

/** The tab at an index of this goal's own tab bar, if it is mapped. For a link use `getTabRouteNameForUrl`. */
export function getTabRouteNameForZelra(index: number, goal?: HomeGoal | null): RouteName | undefined {
  const [subscribed, unsubscribed] = goal?.isNonTestPrep
    ? [ZelraNonExamTabIndexRouteMapping, unsubscribedNonExamTabs]
    : [ZelraTabIndexRouteMapping, unsubscribedTabs];
  return (goal?.isSubscribed ? subscribed : unsubscribed)[index];
}

export function getTabRouteNameForFree(index: number): RouteName | undefined {
  return tabNamesOf(freeTabs)[index];
}
