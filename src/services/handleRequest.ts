import { noteServerTime, serverNow } from '@kovani/app/utils/serverTime';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { isRecord, readNumber, readRecord } from '@kovani/platform/read';
import type { ApiFailure, ApiResponse, ExpectedResponse, HttpMethod } from './apiTypes';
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
  readonly expects?: ExpectedResponse;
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
  const isJson = readRecord(body).message !== text;
  // The servers for static content respond from caches, with the time of an earlier response.
  if (isJson && url.startsWith(`${API_SERVER}/`)) noteServerTime(date, sentAt, Date.now(), method);
  const servedAt = steadyNow() - ageOf(date, steadyNow() - startedAt);
  const isExpected = isJson ? isWhatWasAsked(body, request.expects) : isEmptyResponse(text, status, request);
  // The response to an earlier deletion got lost, or another phone was quicker.
  const isGone = method === 'del' && status === 404 && isJson;
  if ((ok && isExpected) || isGone) return { response: body, url, method, sentAt, servedAt };

  if (method === 'get' && retries > 0 && (status >= 500 || status === 422 || ok)) {
    await new Promise<void>((resolve) => setTimeout(() => resolve(), RETRY_DELAY));
    return handleRequest({ ...request, retries: retries - 1 });
  }
  const error: ApiFailure = isJson || isNotice(text) ? readRecord(body) : NO_RESPONSE;
  const isFromService = !ok && (isJson || status >= 500 || STATUSES_OF_ANYBODY.includes(status));
  if (!isFromService) throw isJson ? NO_RESPONSE : error;
  throw { statusCode: status, ...error, status: request.failureStatus ?? status };
}

/** They need no explanation by the service: an expired login, a time-out, and too many requests. */
const STATUSES_OF_ANYBODY = [401, 408, 429];

/** How long ago the server wrote the response, in milliseconds. The `Date` header has whole seconds. */
function ageOf(date: string | null, requestTime: number): number {
  const age = serverNow() - Date.parse(date ?? '') - 500;
  return Number.isNaN(age) ? requestTime / 2 : Math.min(Math.max(0, age), requestTime);
}

const NO_RESPONSE: ApiFailure = {};

function isWhatWasAsked(body: unknown, expects: ExpectedResponse = 'json'): boolean {
  if (isPageWithoutRows(body)) return false;
  if (expects === 'json' || expects === 'nothing') return true;
  return Array.isArray(body) || (isRecord(body) && expects.some((name) => name in body));
}

/** Whoever responds in the service's place does so with the status 200. */
const isEmptyResponse = (text: string, status: number, { expects }: PreparedRequest) =>
  text.trim() === '' && (status > 200 || expects === 'nothing');

const MAX_NOTICE = 200;

/** A sentence for the learner, such as "Your data pack is used up", rather than a page or half a response. */
const isNotice = (text: string) => /^\s*[^\s<{["]/.test(text) && text.length <= MAX_NOTICE;

const PAGE_FIELDS = ['count', 'next', 'previous'];

/** A page that counts rows but holds none would pass for an empty list. */
function isPageWithoutRows(body: unknown): boolean {
  const { results, ...page } = readRecord(body);
  const fields = Object.keys(page);
  const isPage = fields.length > 1 && fields.every((field) => PAGE_FIELDS.includes(field));
  return isPage && readNumber(page.count) > 0 && !results;
}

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
