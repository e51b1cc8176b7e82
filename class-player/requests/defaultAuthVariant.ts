import type { AuthVariant } from './authVariants';

/** On a phone the host app's network layer authenticates requests. */
export const defaultAuthVariant: AuthVariant = 'NO_TOKEN';
