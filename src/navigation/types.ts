import type { ComponentType, ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import type { NavAction } from '../router/actions';
import type { RouteParams, RouteRecord, RouterNavigator, RouterRoute, RouteTarget } from '../router/types';
import type { ThemeRecord } from '../theme/KvTheme';

/**
 * A screen's own hold on the navigation. It stays the same object for as long as the screen lives, so a
 * change of parameters redraws the route's header and leaves the screen alone.
 */
export interface Navigation {
  /** The screen's route as it stands now (after the screen was left: as it last stood). */
  readonly state: RouteRecord;
  /** Gives false when there is no such route. A key that is open already is returned to, not opened again. */
  navigate(routeName: string, params?: RouteParams, key?: string): boolean;
  /** Puts a new screen in this one's place. Gives false when there is no such route. */
  replace(routeName: string, params?: RouteParams): boolean;
  /** Leaves this screen and all above it. Gives false when nothing lies beneath: then only the app is left. */
  goBack(): boolean;
  /** Leaves this screen, all above it and so many in all; stops at the first one. */
  pop(count?: number): boolean;
  /** Closes everything and opens these routes, the last one in front. */
  reset(routes: readonly RouteTarget[]): void;
  setParams(params: RouteParams): void;
  getParam(name: string): unknown;
  dispatch(action: NavAction): void;
  openDrawer(): void;
  closeDrawer(): void;
  /** The learner sees this screen: no other lies above it, and its tab is the chosen one. */
  isFocused(): boolean;
  /** "focus" is also told at once when the screen is in front already. */
  addListener(event: 'focus' | 'blur', listener: () => void): { remove(): void };
}

export interface ScreenProps {
  readonly navigation: Navigation;
}

/** An element, or a function that draws it. */
export type HeaderPart = ReactNode | (() => ReactNode);

/** How a route appears in what its navigator draws around it. */
export interface NavigationOptions {
  /** A bar of the route's own in place of the standard one; null for none. */
  readonly header?: HeaderPart;
  readonly title?: HeaderPart;
  /** The back arrow unless given; null for none. */
  readonly headerLeft?: HeaderPart;
  readonly headerRight?: HeaderPart;
  readonly headerStyle?: StyleProp<ViewStyle>;
  readonly headerTitleStyle?: StyleProp<TextStyle>;
  /** Colour of the title and the back arrow where `headerTitleStyle` names none. */
  readonly headerTintColor?: string;
  readonly tabBarLabel?: string;
  readonly tabBarLabelStyle?: StyleProp<TextStyle>;
  readonly tabBarIcon?: (state: { readonly focused: boolean }) => ReactNode;
  /** False hides the whole tab bar while this tab is shown. */
  readonly tabBarVisible?: boolean;
  /** Told of each press of the tab, before the tab changes. */
  readonly onTabPress?: () => void;
}

export interface OptionsContext extends ScreenProps {
  readonly theme: ThemeRecord;
}

export type OptionsSource = NavigationOptions | ((context: OptionsContext) => NavigationOptions);

/** A screen's module has its component as the default export. */
export type ScreenComponent = ComponentType<ScreenProps> & { readonly navigationOptions?: OptionsSource };

export type ScreenLoader = () => Promise<{ readonly default: ScreenComponent }>;

interface RouteLook extends Omit<RouterRoute, 'navigator'> {
  /** These win over the options that the screen declares itself. */
  readonly navigationOptions?: OptionsSource;
}

export interface ScreenRoute extends RouteLook {
  readonly load: ScreenLoader;
  /** Without header, and lying on its side for as long as it is in front. */
  readonly isFullScreen?: boolean;
  readonly isLandscape?: boolean;
  readonly navigator?: undefined;
}

export interface NavigatorRoute extends RouteLook {
  readonly navigator: Navigator;
}

export type Route = ScreenRoute | NavigatorRoute;

/** Route names to routes. It loads no screen: each module is fetched when its route is first drawn. */
export type RouteTable = Readonly<Record<string, Route>>;

export interface Navigator extends RouterNavigator {
  readonly routes: RouteTable;
  readonly defaultOptions?: NavigationOptions;
  /** What a drawer shows when it is open. */
  readonly panel?: ScreenLoader;
}
