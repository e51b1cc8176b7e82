import { READ_ONLY_MESSAGE } from '@kovani/app/utils/failureTexts';
import { encodeUrlPart } from '@kovani/platform/network/encodeUrl';
import type { ApiFailure, ApiResponse, HttpMethod, RequestClient, RequestOptions } from './apiTypes';
import { handleRequest } from './handleRequest';
import {
  API_AB_SERVER,
  API_CMS_SERVER,
  API_NODE_SERVER,
  API_SERVER,
  API_SUPPORT_CDN_SERVER,
  API_SUPPORT_SERVER,
  isOwnServer,
  SKYRAIL_URL,
  withHttps,
} from './servers';

const TIME_LIMIT = 30_000;

const jwtServers = [API_AB_SERVER, API_NODE_SERVER, API_SUPPORT_SERVER, API_SUPPORT_CDN_SERVER];
const otherServers = [...jwtServers, API_CMS_SERVER];

export interface ClientOptions {
  readonly fetch?: typeof fetch;
}

type SendArguments = Parameters<RequestClient['get']>;

interface ClientFields {
  readonly accessToken?: string;
  readonly jwtToken?: string;
  readonly searchJwtToken?: string;
  readonly readonly?: boolean;
  readonly functionName?: string;
  readonly screenKey?: string;
  readonly isRepeat?: boolean;
}

/**
 * The app's HTTP client. The `with…` methods return a copy, so a deferred request keeps the tokens and labels
 * it was created with.
 */
export class ApiClient implements RequestClient {
  readonly #options: ClientOptions;
  readonly #fields: ClientFields;

  constructor(options: ClientOptions = {}, fields: ClientFields = {}) {
    this.#options = options;
    this.#fields = fields;
  }

  withAccessToken(accessToken?: string) {
    return this.#with({ accessToken });
  }
  withJwtToken(jwtToken?: string) {
    return this.#with({ jwtToken });
  }
  withSearchJwtToken(searchJwtToken?: string) {
    return this.#with({ searchJwtToken });
  }
  /** A read-only client sends no POST. */
  withReadAccess(readonly?: boolean) {
    return this.#with({ readonly });
  }
  withFunctionName(functionName?: string) {
    return this.#with({ functionName });
  }
  withScreenKey(screenKey?: string) {
    return this.#with({ screenKey });
  }
  /** Whoever repeats a request isn't to burden a struggling service with two tries at a time. */
  withRepeat(isRepeat?: boolean) {
    return this.#with({ isRepeat });
  }

  #with(fields: ClientFields): ApiClient {
    return new ApiClient(this.#options, { ...this.#fields, ...fields });
  }

  get(...request: SendArguments) {
    return this.#send('get', ...request);
  }
  post(...request: SendArguments) {
    return this.#send('post', ...request);
  }
  put(...request: SendArguments) {
    return this.#send('put', ...request);
  }
  patch(...request: SendArguments) {
    return this.#send('patch', ...request);
  }
  del(...request: SendArguments) {
    return this.#send('del', ...request);
  }

  async #send(
    method: HttpMethod,
    path: string,
    options: RequestOptions = {},
    server?: string,
  ): Promise<ApiResponse> {
    if (!path) throw failure('The request has no address');
    // Batched reads use POST too.
    if (method === 'post' && this.#fields.readonly && path !== SKYRAIL_URL) {
      throw failure(READ_ONLY_MESSAGE);
    }
    const url = urlOf(path, server);
    const { params = {}, data, timeLimit = TIME_LIMIT } = options;
    const hasBody = data !== undefined && method !== 'get';
    return handleRequest({
      method,
      url,
      target: withParameters(url, params),
      headers: {
        ...(isOwnServer(url) ? this.#ownHeaders(server) : undefined),
        ...(hasBody || method === 'post' ? { 'Content-Type': 'application/json' } : undefined),
        ...(data === undefined ? undefined : { Accept: 'application/json' }),
        ...options.headers,
      },
      body: hasBody ? JSON.stringify(data) : undefined,
      timeLimit,
      retries: server === API_NODE_SERVER || this.#fields.isRepeat ? 0 : 1,
      failureStatus: server === API_AB_SERVER ? 200 : undefined,
      fetch: this.#options.fetch ?? globalThis.fetch,
    });
  }

  /** Headers sent only to our own servers. */
  #ownHeaders(server?: string): Record<string, string> {
    const { accessToken, jwtToken, searchJwtToken, functionName, screenKey } = this.#fields;
    const token = server !== undefined && jwtServers.includes(server) ? jwtToken : accessToken;
    const bearer = server === API_CMS_SERVER ? undefined : token;
    return {
      ...(bearer && { Authorization: `Bearer ${bearer}`, Accept: 'application/json' }),
      ...(searchJwtToken && { SearchToken: `Bearer ${searchJwtToken}`, Accept: 'application/json' }),
      ...(functionName && { 'X-Function-Name': functionName }),
      ...(screenKey && { 'X-Screen-Key': screenKey }),
    };
  }
}

const failure = (message: string): ApiFailure => ({ message });

function urlOf(path: string, server?: string): string {
  if (path.startsWith('http')) return withHttps(path);
  const base = server !== undefined && otherServers.includes(server) ? server : API_SERVER;
  return `${base}${path.startsWith('/') ? '' : '/'}${path}`;
}

/** Appends query parameters, skipping those without a value. */
export function withParameters(url: string, params: NonNullable<RequestOptions['params']>): string {
  const query = Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeUrlPart(name)}=${encodeUrlPart(String(value))}`)
    .join('&');
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
}
