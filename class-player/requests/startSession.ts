import { BaseUrlUtil } from './addresses';
import { HeaderKeys, PlayerFetchClient } from './PlayerFetchClient';

interface Session {
  /** The main server, unless it is the build's own. */
  readonly apiHost?: string;
  readonly userId?: string;
}

/** Readies the requests of a session. The servers and the learner of the last one are forgotten. */
export function startSession({ apiHost, userId }: Session): void {
  BaseUrlUtil.reset();
  if (apiHost) BaseUrlUtil.setURL('API_URL', apiHost);
  PlayerFetchClient.setHeaders(userId ? { [HeaderKeys.X_ALPHA_ID]: userId } : {}, true);
}
