import { fetchInTime } from '@kovani/platform/network/fetchInTime';
import { noteServerTime } from '@kovani/platform/network/serverTime';
import { parseJson, readRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { getAccessTokenAsync } from './accessToken';
import { addMultipleParameter } from './addMultipleParameter';
import { AuthVariants } from './authVariants';
import { defaultAuthVariant } from './defaultAuthVariant';
import { isMainServer, isPlayerServer } from './serverUrls';

export type Headers = Readonly<Record<string, string>>;

interface RequestOptions {
  readonly method?: string;
  readonly headers?: Headers;
  /** JSON text. */
  readonly body?: string;
  /** In milliseconds. On a phone it includes the body. */
  readonly timeLimit?: number;
}

export const HeaderKeys = { X_ALPHA_ID: 'X-ALPHA-ID' } as const;

const TIME_LIMIT = 30_000;
const ANDROID = '5';

let staticHeaders: Headers = {};

/** Merges the given headers over the class's default headers. */
const injectHeaders = (headers: Headers = {}): Headers => ({ ...staticHeaders, ...headers });

/**
 * The player's HTTP client. The learner's token goes to the main server only, and unknown servers get only
 * the headers passed to the call.
 */
export const PlayerFetchClient = {
  authVariant: defaultAuthVariant,

  /** Sets the default headers, which identify the participant. */
  setHeaders(headers: Headers, replace = false): void {
    staticHeaders = replace ? headers : { ...staticHeaders, ...headers };
  },

  injectHeaders,

  /** Resolves with the response whatever its status; rejects if there is no response. */
  async fetch(url: string, { timeLimit = TIME_LIMIT, ...options }: RequestOptions = {}): Promise<Response> {
    if (!isPlayerServer(url)) return fetchInTime(url, options, timeLimit);
    const { url: target, headers, ...request } = await sign({ ...options, url });
    const sentAt = Date.now();
    const response = await fetchInTime(target, { ...request, headers: injectHeaders(headers) }, timeLimit);
    if (isMainServer(url)) noteServerTime(response.headers.get('Date'), sentAt, Date.now(), request.method);
    return response;
  },
};

interface SignedRequest extends RequestOptions {
  readonly url: string;
}

async function sign(request: SignedRequest): Promise<SignedRequest> {
  const { url, method = 'GET', headers, body } = request;
  const { authVariant } = PlayerFetchClient;
  const token =
    authVariant !== AuthVariants.NO_TOKEN && isMainServer(url)
      ? await getAccessTokenAsync().catch(() => undefined)
      : undefined;
  if (authVariant === AuthVariants.BEARER) {
    const platform = { 'X-PLATFORM': ANDROID, 'X-APP-VERSION': String(settings.playerAppVersion) };
    const bearer = token && { Authorization: `Bearer ${token}` };
    return { ...request, headers: { ...platform, ...bearer, ...headers } };
  }
  if (!token) return request;
  return method === 'GET'
    ? { ...request, url: addMultipleParameter(url, { auth_token: token }) }
    : { ...request, body: JSON.stringify({ ...readRecord(parseJson(body)), auth_token: token }) };
}
