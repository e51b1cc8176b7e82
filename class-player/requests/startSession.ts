import { HeaderKeys, PlayerFetchClient } from './PlayerFetchClient';
import { BaseUrlUtil } from './serverUrls';

interface Session {
  /** Overrides the build's main server. */
  readonly apiHost?: string;
  readonly userId?: string;
}

/** Sets up requests for a new session and clears the previous session's servers and learner. */
export function startSession({ apiHost, userId }: Session): void {
  BaseUrlUtil.reset();
  if (apiHost) BaseUrlUtil.setURL('API_URL', apiHost);
  PlayerFetchClient.setHeaders(userId ? { [HeaderKeys.X_ALPHA_ID]: userId } : {}, true);
}
