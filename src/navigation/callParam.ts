import type { Navigation } from './types';

/** Runs a callback that the screen has put into its parameters, as headers do; answers whether there is one. */
export function callParam(navigation: Navigation, name: string, ...args: readonly unknown[]): boolean {
  const callback = navigation.getParam(name);
  if (typeof callback !== 'function') return false;
  callback(...args);
  return true;
}
