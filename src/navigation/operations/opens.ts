import type { RouteParams } from '@kovani/app/router/types';
import { type ActivityModule, activity } from '@kovani/platform/host';
import { showToast } from '@kovani/platform/ui/toast';
import type { RouteName } from '../routeNames';
import type { Navigation } from '../types';

/** Tells the learner that there is nothing to open: no page is ever shown blank. */
export function tellMissing(): void {
  showToast("This page isn't available in the app yet.");
}

type Opening = RouteParams & {
  /** Says what counts as the same page; unless given, the first parameter does. */
  readonly key?: string;
  /** The screen takes the place of the one that opens it; or both give way to the same page below. */
  readonly replace?: boolean | 'unlessOpen';
};

/** Opens a route with these parameters and answers whether it could. */
export function openRoute(
  navigation: Navigation,
  routeName: RouteName,
  { key, replace, ...params }: Opening,
): boolean {
  const isOpen = replace
    ? navigation.replace(routeName, params, replace === 'unlessOpen' ? key : undefined)
    : navigation.navigate(routeName, params, key ?? defaultKey(routeName, params));
  if (!isOpen) tellMissing();
  return isOpen;
}

function defaultKey(routeName: RouteName, params: RouteParams): string {
  const [main] = Object.values(params);
  return typeof main === 'string' || typeof main === 'number' ? `${routeName}_${main}` : routeName;
}

/** An operation that opens one route: `toParams` turns its arguments into the screen's parameters. */
export function opens<ToParams extends (...args: never[]) => Opening>(
  routeName: RouteName,
  toParams: ToParams,
) {
  return (navigation: Navigation, ...args: Parameters<ToParams>): boolean =>
    openRoute(navigation, routeName, toParams(...args));
}

type HostMethod = keyof ActivityModule;

type HostArgs<Name extends HostMethod> = Parameters<NonNullable<ActivityModule[Name]>>;

let hostOpenings = 0;

/** How many screens of the host app were opened; so a button learns that it has just opened one. */
export const countHostOpenings = () => hostOpenings;

/** Opens a screen of the host app and answers whether this host has it. */
export function openInHost<Name extends HostMethod>(name: Name, ...args: HostArgs<Name>): boolean {
  const open = activity[name];
  if (!open) {
    tellMissing();
    return false;
  }
  hostOpenings += 1;
  Reflect.apply(open, activity, args);
  return true;
}
