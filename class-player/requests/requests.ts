import { getState } from '@kovani/class-player/storage/persistentState';
import { isRecord, type UnknownRecord } from '@kovani/platform/read';
import { type Headers, PlayerFetchClient } from './PlayerFetchClient';

interface PostCall {
  readonly requestUrl: string;
  readonly reqHeaders?: Headers;
  readonly reqBody?: UnknownRecord;
}

/** Resolves with the parsed response; rejects on an error status. */
export async function makePOSTCall({ requestUrl, reqHeaders, reqBody = {} }: PostCall): Promise<unknown> {
  const response = await PlayerFetchClient.fetch(requestUrl, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...reqHeaders },
    body: JSON.stringify(reqBody),
  });
  if (!response.ok) throw new Error('Response not OK ');
  return response.json();
}

/** The error response, or the last error once all attempts have failed. */
interface RetryFailure {
  readonly err: unknown;
  readonly retryFailed: boolean;
}

/**
 * Retries a failed operation immediately, up to the given number of attempts. A non-OK response is not
 * retried. Rejects with a `RetryFailure`.
 */
export function withRetry<Args extends readonly unknown[], Result>(
  operation: (...args: Args) => Promise<Result>,
  attempts: number,
): (...args: Args) => Promise<Result> {
  async function run(attemptsLeft: number, args: Args): Promise<Result> {
    let failure: RetryFailure;
    try {
      const response = await operation(...args);
      if (!isRecord(response) || response.ok !== false) return response;
      failure = { err: response, retryFailed: false };
    } catch (err) {
      if (attemptsLeft > 1) return run(attemptsLeft - 1, args);
      failure = { err, retryFailed: true };
    }
    throw failure;
  }
  return (...args) => run(attempts, args);
}

/** Identifies the class session in server logs. */
export function getSessionIdHeader(): Headers {
  const sessionId = getState('SESSION_ID');
  return sessionId ? { 'X-SESSION-ID': sessionId } : {};
}

/** Lets media server logs be searched by class. */
export function getBEDebugHeaders(): Headers {
  const classId = getState('CLASS_ID');
  return { ...getSessionIdHeader(), ...(classId && { 'X-CLASS-ID': classId }) };
}
