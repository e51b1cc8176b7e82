/*
 * Puts a tab bar over a horizontal pager and lets either one change the active page. The route
 * model from `createTopTabRoutes` is the state they share: a tab press calls its `open`, a swipe
 * calls its `show`, and both the bar and the pager subscribe to it. `usePager` turns model changes
 * into scrolls and scrolls into model changes, with the `shown` and `target` refs keeping the two
 * from answering each other.
 */
import type { Navigation } from '@kovani/app/navigation/types';
import type { RouteLevel, RouteParams } from '@kovani/app/router/types';
import { readOptionalText, readText } from '@kovani/platform/read';
import {
  type ComponentRef,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { KvScrollView, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { Tabs } from './Tabs';
import { createTopTabRoutes, type TopTabRoutes } from './topTabRoutes';

interface TopTabPage {
  readonly routeName: string;
  /** `title` is the tab's label and `count` shows beside it. The page can change them with `setParams`. */
  readonly params?: RouteParams;
  readonly render: (navigation: Navigation) => ReactNode;
}

export interface TopTabBarProps {
  readonly navigationState: RouteLevel;
  readonly navigation: { readonly navigate: (routeName: string) => void };
}

interface Props {
  /** The parent screen's navigation. */
  readonly navigation: Navigation;
  readonly pages: readonly TopTabPage[];
  readonly initialRouteName?: string;
  /** Replaces the default tab bar. */
  readonly renderTabBar?: (bar: TopTabBarProps) => ReactNode;
}

/** Swipeable pages under a tab bar. All pages mount up front. */
export function TopTabs({ navigation, pages, initialRouteName, renderTabBar = renderDefaultTabBar }: Props) {
  // Built once, on the first render. The names, order and params of `pages` are read only then, so
  // the list must stay the same while mounted; the `render` functions are taken from the current
  // props.
  const [routes] = useState(() => createTopTabRoutes(navigation, pages, initialRouteName));
  const { width, pager } = usePager(routes);
  return (
    <KvView style={{ flex: 1 }}>
      <TabBar routes={routes} render={renderTabBar} />
      <KvScrollView
        {...pager}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        style={{ flex: 1 }}
      >
        {pages.map(({ routeName, render }, index) => {
          // Pages and navigation objects are matched by position. A page without one is left
          // blank.
          const own = routes.navigations[index];
          return (
            <KvView key={routeName} style={{ width }}>
              {own && render(own)}
            </KvView>
          );
        })}
      </KvScrollView>
    </KvView>
  );
}

function TabBar({
  routes,
  render,
}: {
  readonly routes: TopTabRoutes;
  readonly render: typeof renderDefaultTabBar;
}) {
  // Subscribing here and not in `TopTabs` means that a tab change or `setParams` renders the bar
  // again without rendering the pages.
  const navigationState = useSyncExternalStore(routes.subscribe, routes.current);
  return render({ navigationState, navigation: { navigate: routes.open } });
}

function renderDefaultTabBar({ navigationState: { routes, index }, navigation }: TopTabBarProps): ReactNode {
  return (
    <Tabs
      tabs={routes.map(({ routeName, params }) => readOptionalText(params.title) ?? routeName)}
      subtexts={routes.map(({ params }) => readText(params.count))}
      active={index}
      onPress={(pressed) => navigation.navigate(routes[pressed]?.routeName ?? '')}
      showTabsContent={false}
    />
  );
}

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Keeps the scroll position and the active page in sync, whichever changes first. */
function usePager(routes: TopTabRoutes) {
  // The screen width stands in until `onLayout` reports the pager's own width.
  const [width, setWidth] = useState<number>(T.SCREEN_WIDTH);
  // Kept in state so that the same object is passed on each render. With page 1 first and a width
  // of 360, the pager starts at x = 360.
  const [contentOffset] = useState({ x: routes.current().index * width, y: 0 });
  const view = useRef<ComponentRef<typeof KvScrollView>>(null);
  const shown = useRef(routes.current().index);
  /** The destination of a programmatic scroll, so that pages passed on the way are ignored. */
  const target = useRef<number>(undefined);

  // A new width moves the page boundaries: page 1 starts at 400 instead of 360 when the width
  // grows from 360 to 400. The jump happens before painting, so no slice of a neighbouring page is
  // seen.
  useLayoutEffect(() => view.current?.scrollTo({ x: shown.current * width, animated: false }), [width]);

  useEffect(
    () =>
      routes.subscribe(() => {
        const { index } = routes.current();
        // Also reached when only a page's params changed, which must not cause a scroll.
        if (index === shown.current) return;
        shown.current = index;
        target.current = index;
        view.current?.scrollTo({ x: index * width, animated: true });
      }),
    [routes, width],
  );

  const pager = {
    ref: view,
    contentOffset,
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width),
    onTouchStart() {
      // A finger takes over from a running scroll, which may then never arrive. If the destination
      // stayed set, `onScroll` would ignore the swipe.
      target.current = undefined;
    },
    onScroll({ nativeEvent }: ScrollEvent) {
      // The page filling more than half the view counts. At a width of 360, an offset of 170 gives
      // page 0 and 190 gives page 1, so the tab changes midway through a swipe.
      const page = Math.round(nativeEvent.contentOffset.x / width);
      if (page === target.current) target.current = undefined;
      if (target.current !== undefined || page === shown.current) return;
      // Must come before `show`, which calls the subscriber above at once; with the old value
      // there, it would start a scroll of its own during the swipe.
      shown.current = page;
      routes.show(page);
    },
  };
  return { width, pager };
}
