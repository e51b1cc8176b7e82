import { byName } from '@kovani/class-player/utils/byName';

/** How a request is authenticated: not at all, by a header, or by the "auth_token" query parameter. */
export const AuthVariants = byName('NO_TOKEN', 'BEARER', 'QUERY_PARAM');

export type AuthVariant = keyof typeof AuthVariants;
