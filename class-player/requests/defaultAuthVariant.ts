import type { AuthVariant } from './authVariants';

/** On a phone the host app's own network layer signs the requests. */
export const defaultAuthVariant: AuthVariant = 'NO_TOKEN';
