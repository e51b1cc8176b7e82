import type { ParamName } from './routeParams';
import type { Navigation } from './types';

/** Calls a callback that the screen stored in its parameters for the header. Returns whether there was one. */
export function callParam(navigation: Navigation, name: ParamName, ...args: readonly unknown[]): boolean {
  const callback = navigation.state.params[name];
  if (typeof callback !== 'function') return false;
  callback(...args);
  return true;
}
