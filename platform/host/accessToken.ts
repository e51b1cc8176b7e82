import { auth } from './index';

/** The learner's current token; none if the host fails to give it. */
export function readAccessToken(): string | undefined {
  try {
    return auth.getAccessTokenV2?.();
  } catch {
    return undefined;
  }
}
