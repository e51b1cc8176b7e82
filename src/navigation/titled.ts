import type { NavigationOptions } from './types';

/** The header of a page that bears a title and a way back. */
export const titled = (title: string): NavigationOptions => ({
  title,
  headerType: 'light',
  isHeaderElevated: true,
});
