import type { NavigationOptions } from './types';

/** The standard header: a title and the back arrow. */
export const titled = (title: string): NavigationOptions => ({
  title,
  headerType: 'light',
  isHeaderElevated: true,
});
