import { readOptionalText, readRecord } from '@kovani/platform/read';
import type { ApiAnswer, ApiFailure, HttpMethod } from './apiTypes';

const RATE_LIMIT_TEXT = 'Rate limit exceeded please try after sometime!';
const RETRY_DELAY = 1000;

/** A request as the client prepared it, ready to be sent, perhaps twice. */
export interface PreparedRequest {
  readonly method: HttpMethod;
  readonly url: string;
  /** The address with its query parameters. */
  readonly target: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string;
  readonly timeLimit: number;
  readonly retries: number;
  /** Failures of this server never count as the app's own: they report this status. */
  readonly failureStatus?: number;
  readonly fetch: typeof fetch;
  readonly onRateLimit?: (message: string) => void;
}

/** Sends a request; a failed read is sent once more. Rejects with an `ApiFailure`. */
export async function handleRequest(request: PreparedRequest): Promise<ApiAnswer> {
  const { method, url, retries } = request;
  const sentAt = Date.now();
  const { ok, status, text } = await exchange(request);
  const body = parseBody(text);
  const isSpoilt = ok && isNoAnswer(text, body);
  if (ok && !isSpoilt) return { response: body, url, method, sentAt, arrivedAt: Date.now() };

  if (method === 'get' && retries > 0 && (status >= 500 || status === 422 || isSpoilt)) {
    await new Promise<void>((resolve) => setTimeout(() => resolve(), RETRY_DELAY));
    return handleRequest({ ...request, retries: retries - 1 });
  }
  if (isSpoilt) throw NO_ANSWER;
  const error = readRecord(body);
  if (status === 429) request.onRateLimit?.(readOptionalText(error.message) ?? RATE_LIMIT_TEXT);
  const failure: ApiFailure = { statusCode: status, ...error, status: request.failureStatus ?? status };
  throw failure;
}

const NO_ANSWER: ApiFailure = {};

/** A network can answer in the server's place with a page of its own, and a weak one lose the end of an answer. */
const isNoAnswer = (text: string, body: unknown) =>
  readRecord(body).message === text && /^\s*[<{[]/.test(text);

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
    return { ok: response.ok, status: response.status, text: await response.text() };
  } catch {
    // The cause (no network, time limit, refused by the browser) makes no difference.
    throw NO_ANSWER;
  } finally {
    clearTimeout(timer);
  }
}

/** Text that is no JSON becomes a message; a body that is no text stays as it came. */
export function parseBody(body: unknown): unknown {
  if (typeof body !== 'string') return body;
  try {
    return JSON.parse(body);
  } catch {
    return { message: body };
  }
}
