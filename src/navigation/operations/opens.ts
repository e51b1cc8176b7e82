import { type ActivityModule, activity } from '@kovani/platform/host';
import { showToast } from '@kovani/platform/toast';
import type { RouteParams } from '../../router/types';
import type { RouteName } from '../routeNames';
import type { Navigation } from '../types';

const NOT_HERE_YET = "This page isn't available in the app yet.";

/** A screen's parameters; with `replace` it takes the place of the screen that opens it. */
type Opening = RouteParams & { readonly replace?: boolean };

/** Opens a route and answers whether it could. A page that isn't built yet is never shown blank. */
export function openRoute(
  navigation: Navigation,
  routeName: RouteName,
  { replace, ...params }: Opening,
  key: string,
): boolean {
  const isOpen = replace
    ? navigation.replace(routeName, params)
    : navigation.navigate(routeName, params, key);
  if (!isOpen) showToast(NOT_HERE_YET);
  return isOpen;
}

/**
 * An operation that opens one route: `toParams` names its arguments and turns them into the screen's
 * parameters. The key says what counts as the same page; unless given, that is the first parameter's value.
 */
export function opens<Args extends readonly unknown[], Params extends Opening>(
  routeName: RouteName,
  toParams: (...args: Args) => Params,
  toKey: (params: Params) => string = (params) => defaultKey(routeName, params),
) {
  return (navigation: Navigation, ...args: Args): boolean => {
    const params = toParams(...args);
    return openRoute(navigation, routeName, params, toKey(params));
  };
}

function defaultKey(routeName: RouteName, { replace: _, ...params }: Opening): string {
  const [main] = Object.values(params);
  return typeof main === 'string' || typeof main === 'number' ? `${routeName}_${main}` : routeName;
}

type HostMethod = keyof ActivityModule;

type HostArgs<Name extends HostMethod> = Parameters<NonNullable<ActivityModule[Name]>>;

/** Opens a screen of the host app and answers whether this host has it. */
export function openInHost<Name extends HostMethod>(name: Name, ...args: HostArgs<Name>): boolean {
  const open = activity[name];
  if (open) Reflect.apply(open, activity, args);
  else showToast(NOT_HERE_YET);
  return open !== undefined;
}
