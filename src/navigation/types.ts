import type { NavAction } from '@kovani/app/router/actions';
import type { RouteRecord, RouterNavigator, RouterRoute, RouteTarget } from '@kovani/app/router/types';
import type { ThemeRecord } from '@kovani/app/theme/KvTheme';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { ComponentType, ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import type { HeaderType } from './headerStyles';
import type { RouteName } from './routeNames';
import type { HeaderParams, ParamName, ParamsOf } from './routeParams';

/** A screen's route record. Links set parameters too, so these are unknown until parsed. */
interface ScreenRecord extends RouteRecord {
  readonly params: Readonly<Partial<Record<ParamName, unknown>>>;
}

/** A route's parameters, which can be left out if none is required, and the page's key. */
type PageArgs<Name extends RouteName> =
  object extends ParamsOf<Name>
    ? [params?: ParamsOf<Name>, key?: string]
    : [params: ParamsOf<Name>, key?: string];

/** A route to open, with its own parameters. */
export type Destination<Name extends RouteName = RouteName> = Omit<RouteTarget<Name>, 'params'> & {
  readonly params?: ParamsOf<Name>;
};

/**
 * A screen's navigation object. Its identity is stable for the screen's lifetime, so changing a parameter
 * re-renders the header but not the screen.
 */
export interface Navigation {
  /** The current route record, or the last one after the screen closed. Read parameters with `paramsReader`. */
  readonly state: ScreenRecord;
  /**
   * The goal that the page belongs to: that of the page that opened it, or else the goal that was current then. Read the
   * goal itself with `selectPageGoal`.
   */
  readonly goalUid?: string;
  /** The route that was active before this screen first rendered. */
  readonly previousRoute?: string;
  setParams(params: Readonly<HeaderParams>): void;
  /** Closes the pages above this one, unless the learner is busy on one of them. Use it when a timer ends an activity. */
  closeAbove(): void;
  /** Whether any open screen is busy; see `setBusy`. */
  isAppBusy(): boolean;
  /** Brings this screen to the front. */
  show(): void;
  /** Brings the busy screen that was opened with these parameters to the front. Returns false if there is none. */
  returnToBusy(params: Readonly<Partial<Record<ParamName, unknown>>>, routeName?: RouteName): boolean;
  /** While busy, only this screen and the back key close it; links open on top of it. See `RouteRecord`. */
  setBusy(isBusy: boolean): void;
  /** Whether the route is registered and reachable from here. */
  canOpen(routeName: RouteName): boolean;
  /** Returns false if the route isn't registered. Goes back to the same page if it is open. */
  navigate<Name extends RouteName>(routeName: Name, ...page: PageArgs<Name>): boolean;
  /**
   * Replaces this screen, or closes it if the new page is already open. Returns false if the route isn't
   * registered.
   */
  replace<Name extends RouteName>(routeName: Name, ...page: PageArgs<Name>): boolean;
  /** Closes this screen; pages above it stay open. Returns false at the root. */
  goBack(): boolean;
  canGoBack(): boolean;
  /** Pops `count` screens, starting with this one; never the root. */
  pop(count?: number): boolean;
  /** Replaces the whole stack, last route on top. Returns false if none of the routes is registered. */
  reset<Name extends RouteName>(routes: readonly Destination<Name>[]): boolean;
  /** Returns whether the navigation state changed. */
  dispatch(action: NavAction): boolean;
  openDrawer(): void;
  /** Whether the screen is on top of its stack and in the selected tab. */
  isFocused(): boolean;
  /** Fires on each change, and immediately if the screen is already in that state. */
  addListener(event: 'focus' | 'blur', listener: () => void): { remove(): void };
}

export interface ScreenProps {
  readonly navigation: Navigation;
}

/** How a route's header looks. */
export interface NavigationOptions {
  /** Replaces the standard header; null hides it. */
  readonly header?: ReactNode;
  readonly title?: ReactNode;
  /** Defaults to the back arrow; null hides it. */
  readonly headerLeft?: ReactNode;
  readonly headerRight?: ReactNode;
  /** Selects the header's colours and font; defaults to the navigator's. */
  readonly headerType?: HeaderType;
  /** Whether the header has a shadow. */
  readonly isHeaderElevated?: boolean;
  /** These two override the styles of `headerType`. */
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

/** `Param` is what its pages can be told apart by. */
export interface ScreenRoute<Param extends string = never> extends RouterRoute {
  readonly page?: readonly Param[];
  readonly linkParams?: readonly ParamName[];
  readonly load: ScreenLoader;
  /**
   * Returns what stands in for the screen while its module loads; a spinner by default. As a function, it doesn't load
   * the placeholder's module at start.
   */
  readonly getPlaceholder?: () => ComponentType;
  /** Override the screen's static `navigationOptions`. */
  readonly navigationOptions?: OptionsSource;
  /** Hides the header and the status bar. */
  readonly isFullScreen?: boolean;
  /** Has no header, and the screen below stays visible. */
  readonly isSheet?: boolean;
  /** Locks to landscape while the screen is focused. */
  readonly isLandscape?: boolean;
  readonly navigator?: undefined;
}

interface NavigatorRoute extends RouterRoute {
  readonly navigator: Navigator;
}

export type Route = ScreenRoute<string> | NavigatorRoute;

/** Routes by name. Screens are lazy: a module loads when its route first renders. */
export type RouteTable = Readonly<Record<string, Route>>;

/** A feature's part of the route table, kept in its routes.ts. */
export type FeatureRoutes = {
  readonly [Name in RouteName]?: ScreenRoute<keyof ParamsOf<Name> & string>;
};

/** A tab bar entry. Pressing one whose route isn't registered shows a toast. */
export interface Tab {
  readonly routeName: string;
  readonly label: string;
  readonly icon: KvGlyph;
  /** False hides the whole bar while this tab is shown. */
  readonly isBarVisible?: boolean;
  readonly onPress?: () => void;
}

export interface Navigator extends RouterNavigator {
  readonly routes: RouteTable;
  /** What a tab navigator's bar shows. */
  readonly tabs?: readonly Tab[];
}
