export interface RequestOptions {
  readonly params?: Readonly<Record<string, string | number | boolean | null | undefined>>;
  readonly data?: unknown;
  readonly headers?: Readonly<Record<string, string>>;
  /** Timeout in milliseconds. */
  readonly timeLimit?: number;
}

export type HttpMethod = 'get' | 'post' | 'put' | 'patch' | 'del';

/** The parsed response body, with the request's full URL and method. */
export interface ApiResponse {
  readonly response: unknown;
  readonly url: string;
  readonly method: HttpMethod;
  readonly sentAt: number;
  /** When the server responded, on the clock of `steadyNow`. */
  readonly servedAt: number;
}

/** The fields of the server's error body, plus the status if the service responded. */
export interface ApiFailure {
  readonly status?: number;
  readonly statusCode?: number;
  readonly message?: string;
  readonly [field: string]: unknown;
}

type Send = (path: string, options?: RequestOptions, server?: string) => Promise<ApiResponse>;

/** The methods that request actions call. `ApiClient` sends the requests; batching records them. */
export type RequestClient = Readonly<Record<HttpMethod, Send>>;
