import type { RouteParams } from '@kovani/app/router/types';
import { type ActivityModule, activity } from '@kovani/platform/host';
import { showToast } from '@kovani/platform/ui/toast';
import type { RouteName } from '../routeNames';
import type { Navigation } from '../types';

/** Shown instead of a blank page when a destination doesn't exist. */
export function showPageUnavailable(): void {
  showToast("This page isn't available in the app yet.");
}

type OpenOptions = RouteParams & {
  /** Identifies the page; derived from the first parameter by default. */
  readonly key?: string;
  /** Replaces the calling screen. 'unlessOpen' goes back instead if the same page is open below. */
  readonly replace?: boolean | 'unlessOpen';
};

/** Returns false, after showing a toast, if the route isn't registered. */
export function openRoute(
  navigation: Navigation,
  routeName: RouteName,
  { key, replace, ...params }: OpenOptions,
): boolean {
  const isOpen = replace
    ? navigation.replace(routeName, params, replace === 'unlessOpen' ? key : undefined)
    : navigation.navigate(routeName, params, key ?? defaultKey(routeName, params));
  if (!isOpen) showPageUnavailable();
  return isOpen;
}

function defaultKey(routeName: RouteName, params: RouteParams): string {
  const [main] = Object.values(params);
  return typeof main === 'string' || typeof main === 'number' ? `${routeName}_${main}` : routeName;
}

/** An operation that opens one route: `toParams` turns its arguments into the screen's parameters. */
export function opens<ToParams extends (...args: never[]) => OpenOptions>(
  routeName: RouteName,
  toParams: ToParams,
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
