/** What a request function may hand to the client besides the path. */
export interface RequestOptions {
  readonly params?: Readonly<Record<string, string | number | boolean | null | undefined>>;
  readonly data?: unknown;
  readonly headers?: Readonly<Record<string, string>>;
  /** Milliseconds after which the request counts as failed without an answer. */
  readonly timeLimit?: number;
}

export type HttpMethod = 'get' | 'post' | 'put' | 'patch' | 'del';

/** A request's answer: the parsed body, the full address and the operation that asked. */
export interface ApiAnswer {
  readonly response: unknown;
  readonly url: string;
  readonly method: HttpMethod;
  readonly sentAt: number;
  readonly arrivedAt: number;
}

/** Why a request failed: the fields of the server's error body, and the status when there was an answer. */
export interface ApiFailure {
  readonly status?: number;
  readonly statusCode?: number;
  readonly message?: string;
  readonly [field: string]: unknown;
}

type Send = (path: string, options?: RequestOptions, server?: string) => Promise<ApiAnswer>;

/** The operations that request actions use; `ApiClient` sends them, batching records them. */
export type RequestClient = Readonly<Record<HttpMethod, Send>>;
