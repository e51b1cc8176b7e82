/*
 * On the web, requests start out with the bearer variant.
 */
import type { AuthVariant } from './authVariants';

export const defaultAuthVariant: AuthVariant = 'BEARER';
