/*
 * Assembles the tree of navigators from the registered feature routes. The root stack holds those
 * routes and the homes; a home is a drawer around tabs, and a tab is a stack of the screens that
 * `homes` lists for it. A tab without a registered screen gets no route, and a home without such
 * tabs is left out.
 */
import { type HomeTab, homes } from './homeTabs';
import type { FeatureRoutes, Navigator, RouteTable } from './types';

/** Builds the root navigator from the features' routes. A home is included if any of its tabs is registered. */
export function createAppNavigator(screens: FeatureRoutes): Navigator {
  const homeRoutes = Object.entries(homes).flatMap(([name, tabs]) => {
    const navigator = createHome(name, Object.entries(tabs), screens);
    return navigator ? [[name, { navigator }] as const] : [];
  });
  // The homes are spread last, so a home replaces a feature route of the same name.
  return createCustomStackNavigator({ ...screens, ...Object.fromEntries(homeRoutes) });
}

/** The root stack. */
function createCustomStackNavigator(routes: RouteTable): Navigator {
  return { kind: 'stack', routes, initialRouteName: 'Main' };
}

/** A stack inside a tab. */
function createCustomStackNavigatorForDrawer(routes: RouteTable): Navigator {
  return { kind: 'stack', routes };
}

function createHome(
  name: string,
  tabs: readonly (readonly [string, HomeTab])[],
  screens: FeatureRoutes,
): Navigator | undefined {
  const routes = tabs.flatMap(([tabName, tab]) => {
    const inside = pick(screens, tab);
    const navigator = createCustomStackNavigatorForDrawer(inside);
    return Object.keys(inside).length > 0 ? [[tabName, { navigator }] as const] : [];
  });
  if (routes.length === 0) return undefined;
  // Lists the tabs without a route too, so positions in the bar don't depend on what is
  // registered.
  const bar = tabs.map(([routeName, tab]) => ({ routeName, ...tab }));
  const tabNavigator: Navigator = { kind: 'tabs', routes: Object.fromEntries(routes), tabs: bar };
  return { kind: 'drawer', routes: { [`${name}Tabs`]: { navigator: tabNavigator } } };
}

function pick(screens: FeatureRoutes, tab: HomeTab): RouteTable {
  return Object.fromEntries(
    tab.screens.flatMap((name) => {
      // With `versions: { A: 'B' }`, the route registered as `B` is stored under the name `A`.
      const route = screens[tab.versions?.[name] ?? name];
      return route ? [[name, route] as const] : [];
    }),
  );
}
