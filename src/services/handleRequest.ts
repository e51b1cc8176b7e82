import { noteServerTime, serverNow } from '@kovani/app/utils/serverTime';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { readRecord } from '@kovani/platform/read';
import type { ApiFailure, ApiResponse, HttpMethod } from './apiTypes';
import { API_SERVER } from './servers';

const RETRY_DELAY = 1000;

/** A prepared request. It may be sent twice, because reads are retried. */
interface PreparedRequest {
  readonly method: HttpMethod;
  readonly url: string;
  /** The URL, including the query. */
  readonly target: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string;
  readonly timeLimit: number;
  readonly retries: number;
  /** Reported instead of the real status, so that this server's errors aren't treated as the main API's. */
  readonly failureStatus?: number;
  readonly fetch: typeof fetch;
}

/** Sends a request, retrying a failed read once. Rejects with an `ApiFailure`. */
export async function handleRequest(request: PreparedRequest): Promise<ApiResponse> {
  const { method, url, retries } = request;
  const sentAt = Date.now();
  const startedAt = steadyNow();
  const { ok, status, text, date } = await exchange(request);
  const body = parseBody(text);
  const isEmpty = text.trim() === '';
  const isJson = !isEmpty && readRecord(body).message !== text;
  // The servers for static content respond from caches, with the time of an earlier response.
  if (isJson && url.startsWith(`${API_SERVER}/`)) noteServerTime(date, sentAt, Date.now(), method);
  const servedAt = steadyNow() - ageOf(date, steadyNow() - startedAt);
  // The response to an earlier deletion got lost, or another phone was quicker.
  const isGone = method === 'del' && status === 404 && (isJson || isEmpty);
  // After a write, the service may have nothing to say.
  const isDone = ok && (isJson || (isEmpty && (method !== 'get' || status === 204)));
  if (isDone || isGone) {
    const nothing = method === 'get' ? null : undefined;
    return { response: isEmpty ? nothing : body, url, method, sentAt, servedAt };
  }

  if (method === 'get' && retries > 0 && (status >= 500 || status === 422 || ok)) {
    await new Promise<void>((resolve) => setTimeout(() => resolve(), RETRY_DELAY));
    return handleRequest({ ...request, retries: retries - 1 });
  }
  // The service's gateway and firewall send pages of their own. One of a firewall refuses nothing for good.
  const isFromService = isJson || isEmpty || status >= 500 || PASSING_STATUSES.includes(status);
  // A reason can also come as plain text.
  const error = !ok && (isJson || /^\s*[^\s<{["]/.test(text)) ? readRecord(body) : NO_RESPONSE;
  if (ok || !isFromService) throw error;
  throw { statusCode: status, ...error, status: request.failureStatus ?? status };
}

/** An expired login, a time-out, and too many requests. */
export const PASSING_STATUSES = [401, 408, 429];

/** How long ago the server wrote the response, in milliseconds. The `Date` header has whole seconds. */
function ageOf(date: string | null, requestTime: number): number {
  const age = serverNow() - Date.parse(date ?? '') - 500;
  return Number.isNaN(age) ? requestTime / 2 : Math.min(Math.max(0, age), requestTime);
}

const NO_RESPONSE: ApiFailure = {};

async function exchange({ method, target, headers, body, timeLimit, fetch }: PreparedRequest) {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeLimit);
  try {
    const response = await fetch(target, {
      method: method === 'del' ? 'DELETE' : method.toUpperCase(),
      headers,
      body,
      signal: abort.signal,
    });
    const { ok, status, headers: received } = response;
    const date = received.get('date');
    return { ok, status, date, text: await response.text() };
  } catch {
    // Offline, timed out and blocked by the browser are all handled the same way.
    throw NO_RESPONSE;
  } finally {
    clearTimeout(timer);
  }
}

/** A non-JSON string becomes a message; a non-string body is returned unchanged. */
export function parseBody(body: unknown): unknown {
  if (typeof body !== 'string') return body;
  try {
    return JSON.parse(body);
  } catch {
    return { message: body };
  }
}
