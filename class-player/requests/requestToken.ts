/*
 * Requests the token for a class, if wanted before the player opens. The early request is kept in
 * a single module-wide slot together with its owner, URL and time of sending. Taking it empties
 * the slot, and a caller that gets undefined has to send its own request.
 */
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { activity, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';
import { HeaderKeys, PlayerFetchClient } from './PlayerFetchClient';
import { getUrl } from './serverUrls';

const HOST_TIME_LIMIT = 3000;

export interface TokenOwner {
  readonly userId?: string;
  readonly accessToken?: string;
}

/** Requests a recording's token or a live class's stream data. */
export async function requestToken({ userId, accessToken }: TokenOwner, url: string): Promise<Response> {
  const pendingVersion = promisifyHostCall<[], [number]>(activity.getZrnCanvasVersion);
  // A host that does not answer in time delays the request by three seconds at most; the version
  // header is then left out.
  const [version] = (await withTimeLimit(pendingVersion, HOST_TIME_LIMIT)) ?? [];
  return PlayerFetchClient.fetch(url, {
    headers: {
      ...(userId && { [HeaderKeys.X_ALPHA_ID]: userId }),
      ...(version !== undefined && { 'X-CANVAS-VERSION': String(version) }),
      ...(accessToken && { Authorization: `Bearer ${accessToken}` }),
    },
  });
}

/** An older response may have an outdated resume position. */
const MAX_EARLY_MS = 30_000;

interface EarlyToken {
  readonly key: string;
  readonly sentAt: number;
  readonly response: Promise<Response>;
}

let earlyToken: EarlyToken | undefined;

/**
 * Ties the response to both learner and lesson, so that neither another account nor another class
 * can pick it up.
 */
const tokenKey = ({ userId }: TokenOwner, url: string) => `${userId} ${url}`;

/** Requests a recording's token before its player opens. The next class takes it over, or drops it. */
export function requestReplayTokenEarly(lessonUid: string, owner: TokenOwner): void {
  const url = getUrl('REPLAY_TOKEN_URL', lessonUid);
  const response = requestToken(owner, url);
  // Keeps a failure from surfacing as an unhandled rejection while nobody waits for it. The stored
  // promise still rejects for whoever takes it.
  response.catch(() => {});
  earlyToken = { key: tokenKey(owner, url), sentAt: steadyNow(), response };
}

export function takeEarlyToken(owner: TokenOwner, url: string): Promise<Response> | undefined {
  const early = earlyToken;
  // Cleared before the check, so a response is handed out once at most and a stale one is dropped.
  earlyToken = undefined;
  const isUsable = early?.key === tokenKey(owner, url) && steadyNow() - early.sentAt < MAX_EARLY_MS;
  // Only a rejected early request is sent again; a response with an error status is passed on as
  // it is.
  return isUsable ? early.response.catch(() => requestToken(owner, url)) : undefined;
}
