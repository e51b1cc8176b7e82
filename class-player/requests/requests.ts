import { getState } from '@kovani/class-player/storage/persistentState';
import { isRecord, type UnknownRecord } from '@kovani/platform/read';
import { type Headers, PlayerFetchClient } from './PlayerFetchClient';

interface PostCall {
  readonly requestUrl: string;
  readonly reqHeaders?: Headers;
  readonly reqBody?: UnknownRecord;
}

/** The parsed answer to a POST; rejects when the server refuses it. */
export async function makePOSTCall({ requestUrl, reqHeaders, reqBody = {} }: PostCall): Promise<unknown> {
  const answer = await PlayerFetchClient.fetch(requestUrl, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...reqHeaders },
    body: JSON.stringify(reqBody),
  });
  if (!answer.ok) throw new Error('Response not OK ');
  return answer.json();
}

/** Why an operation with retries gave up: the refusal itself, or the last of several failures. */
export interface RetryFailure {
  readonly err: unknown;
  readonly retryFailed: boolean;
}

/**
 * An operation that is tried again at once when it fails, up to so many attempts. An answer that is not ok is a
 * refusal and isn't asked for again. Rejects with a `RetryFailure`.
 */
export function withRetry<Args extends readonly unknown[], Answer>(
  operation: (...args: Args) => Promise<Answer>,
  attempts: number,
): (...args: Args) => Promise<Answer> {
  async function run(attemptsLeft: number, args: Args): Promise<Answer> {
    let failure: RetryFailure;
    try {
      const answer = await operation(...args);
      if (!isRecord(answer) || answer.ok !== false) return answer;
      failure = { err: answer, retryFailed: false };
    } catch (err) {
      if (attemptsLeft > 1) return run(attemptsLeft - 1, args);
      failure = { err, retryFailed: true };
    }
    throw failure;
  }
  return (...args) => run(attempts, args);
}

/** Names the class session for servers that keep a record of it. */
export function getSessionIdHeader(): Headers {
  const sessionId = getState('SESSION_ID');
  return sessionId ? { 'X-SESSION-ID': sessionId } : {};
}

/** Lets the media servers' records be found by class. */
export function getBEDebugHeaders(): Headers {
  const classId = getState('CLASS_ID');
  return { ...getSessionIdHeader(), ...(classId && { 'X-CLASS-ID': classId }) };
}
