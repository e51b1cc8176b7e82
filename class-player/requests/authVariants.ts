import { byName } from '@kovani/class-player/utils/byName';

/** How a request shows who sends it: not at all, by a header, or by the parameter "auth_token". */
export const AuthVariants = byName('NO_TOKEN', 'BEARER', 'QUERY_PARAM');

export type AuthVariant = keyof typeof AuthVariants;
