import type { NavAction } from '@kovani/app/router/actions';
import type {
  RouteParams,
  RouteRecord,
  RouterNavigator,
  RouterRoute,
  RouteTarget,
} from '@kovani/app/router/types';
import type { ThemeRecord } from '@kovani/app/theme/KvTheme';
import type { ComponentType, ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import type { HeaderType } from './headerStyles';
import type { RouteName } from './routeNames';

/**
 * A screen's own hold on the navigation. It stays the same object for as long as the screen lives, so a
 * change of parameters redraws the route's header and leaves the screen alone.
 */
export interface Navigation {
  /** The screen's route as it stands now (after the screen was left: as it last stood). */
  readonly state: RouteRecord;
  /** The route that was in front before this screen was first drawn. */
  readonly previousRoute?: string;
  getParam(name: string): unknown;
  setParams(params: RouteParams): void;
  /** Whether there is such a route. */
  canOpen(routeName: string): boolean;
  /** Gives false when there is no such route. A key that is open already is returned to, not opened again. */
  navigate(routeName: string, params?: RouteParams, key?: string): boolean;
  /**
   * Puts a new screen in this one's place. Gives false when there is no such route. With a key, the page of
   * that key is returned to instead if it lies open below.
   */
  replace(routeName: string, params?: RouteParams, key?: string): boolean;
  /** Leaves this screen and all above it. Gives false when nothing lies beneath: then only the app is left. */
  goBack(): boolean;
  canGoBack(): boolean;
  /** Leaves all above this screen, the screen itself and more below it: so many with it, but never the first. */
  pop(count?: number): boolean;
  /** Closes everything and opens these routes, the last one in front. Gives false when there is none of them. */
  reset(routes: readonly RouteTarget[]): boolean;
  /** Answers whether the action led anywhere. */
  dispatch(action: NavAction): boolean;
  openDrawer(): void;
  closeDrawer(): void;
  /** The learner sees this screen: no other lies above it, and its tab is the chosen one. */
  isFocused(): boolean;
  /** Tells of each change, and at once when it is so already. */
  addListener(event: 'focus' | 'blur', listener: () => void): { remove(): void };
}

export interface ScreenProps {
  readonly navigation: Navigation;
}

/** How a route's header looks. */
export interface NavigationOptions {
  /** A bar of the route's own in place of the standard one; null for none. */
  readonly header?: ReactNode;
  readonly title?: ReactNode;
  /** The back arrow unless given; null for none. */
  readonly headerLeft?: ReactNode;
  readonly headerRight?: ReactNode;
  /** Colours and type of the bar; without one it takes the navigator's own. */
  readonly headerType?: HeaderType;
  /** Whether the bar throws a shadow. */
  readonly isHeaderElevated?: boolean;
  /** These two win over what the type gives. */
  readonly headerStyle?: StyleProp<ViewStyle>;
  readonly headerTitleStyle?: StyleProp<TextStyle>;
}

export interface OptionsContext extends ScreenProps {
  readonly theme: ThemeRecord;
}

export type OptionsSource = NavigationOptions | ((context: OptionsContext) => NavigationOptions);

/** A screen's module has its component as the default export. */
export type ScreenComponent = ComponentType<ScreenProps> & { readonly navigationOptions?: OptionsSource };

export type ScreenLoader = () => Promise<{ readonly default: ScreenComponent }>;

export interface ScreenRoute extends RouterRoute {
  readonly load: ScreenLoader;
  /** These win over the options that the screen declares itself. */
  readonly navigationOptions?: OptionsSource;
  /** Without header and status bar. */
  readonly isFullScreen?: boolean;
  /** Without header, over the screen beneath, which stays in view. */
  readonly isSheet?: boolean;
  /** The phone turns on its side for as long as the screen is in front. */
  readonly isLandscape?: boolean;
  readonly navigator?: undefined;
}

export interface NavigatorRoute extends RouterRoute {
  readonly navigator: Navigator;
}

export type Route = ScreenRoute | NavigatorRoute;

/** Route names to routes. It loads no screen: each module is fetched when its route is first drawn. */
export type RouteTable = Readonly<Record<string, Route>>;

/** A feature's part of the route table, kept in its routes.ts. */
export type FeatureRoutes = Readonly<Partial<Record<RouteName, ScreenRoute>>>;

/** One entry of a tab bar. Its route may not be there yet: then a press says so. */
export interface Tab {
  readonly routeName: string;
  readonly label: string;
  /** A glyph of the app's own font. */
  readonly icon: string;
  /** False hides the whole bar while this tab is shown. */
  readonly isBarVisible?: boolean;
  readonly onPress?: () => void;
}

export interface Navigator extends RouterNavigator {
  readonly routes: RouteTable;
  /** What a tab navigator's bar shows. */
  readonly tabs?: readonly Tab[];
}
