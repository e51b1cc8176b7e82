import type { RouteParams } from '@kovani/app/router/types';
import { type ActivityModule, activity } from '@kovani/platform/host';
import { showToast } from '@kovani/platform/ui/toast';
import type { RouteName } from '../routeNames';
import type { ParamsOf } from '../routeParams';
import type { Navigation } from '../types';

/** Shown instead of a blank page when a destination doesn't exist. */
export function showPageUnavailable(): void {
  showToast("This page isn't available in the app yet.");
}

interface OpenMode {
  /** Names the route. The route table says what tells its pages apart. */
  readonly key?: string;
  /** Replaces the calling screen. */
  readonly replace?: boolean;
}

/** The route's parameters and how to open it. */
export type OpenOptions<Name extends RouteName> = ParamsOf<Name> & OpenMode;

/** The names that the route doesn't have. TypeScript itself would let them through in a spread or a returned object. */
type UnknownNames<Given, Name extends RouteName> = keyof {
  [Param in keyof Given as string extends Param ? never : Exclude<Param, keyof OpenOptions<Name>>]: unknown;
};

type OnlyKnown<Given, Name extends RouteName> = [UnknownNames<Given, Name>] extends [never]
  ? unknown
  : { readonly unknownParameter: UnknownNames<Given, Name> };

/**
 * Opens a route by named parameters, which reads better than an operation with many arguments. Returns false, after
 * showing a toast, if the route isn't registered.
 */
export function openRoute<Name extends RouteName, Given extends OpenOptions<Name>>(
  navigation: Navigation,
  routeName: Name,
  options: Given & OnlyKnown<Given, Name>,
): boolean;
export function openRoute(
  navigation: Navigation,
  routeName: RouteName,
  { key, replace, ...params }: RouteParams & OpenMode,
): boolean {
  const isOpen = replace
    ? navigation.replace(routeName, params, key)
    : navigation.navigate(routeName, params, key);
  if (!isOpen) showPageUnavailable();
  return isOpen;
}

/** An operation that opens one route: `toParams` turns its arguments into the screen's parameters. */
export function opens<Name extends RouteName, ToParams extends (...args: never[]) => OpenOptions<Name>>(
  routeName: Name,
  toParams: ToParams & OnlyKnown<ReturnType<ToParams>, Name>,
) {
  return (navigation: Navigation, ...args: Parameters<ToParams>): boolean =>
    openRoute(navigation, routeName, toParams(...args));
}

type HostMethod = keyof ActivityModule;

type HostArgs<Name extends HostMethod> = Parameters<NonNullable<ActivityModule[Name]>>;

let hostOpenings = 0;

/** Counts the host screens opened so far, so that a button can detect that its press opened one. */
export const countHostOpenings = () => hostOpenings;

/** Opens a screen of the host app. Returns false, after showing a toast, if the host lacks the method. */
export function openInHost<Name extends HostMethod>(name: Name, ...args: HostArgs<Name>): boolean {
  const open = activity[name];
  if (!open) {
    showPageUnavailable();
    return false;
  }
  hostOpenings += 1;
  Reflect.apply(open, activity, args);
  return true;
}
