import type { ApiResponse, RequestClient } from '@kovani/app/services/apiTypes';
import { learnerKey, storage } from '@kovani/app/services/storage';
import { readDate } from '@kovani/app/utils/calendar';
import { serverNow } from '@kovani/app/utils/serverTime';
import {
  parseJson,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

const CHECK_TIME_LIMIT = 10_000;
/** How far the phone's idea of the servers' time may be off. */
const CLOCK_ERROR = 5000;

/** Resolves to the body of the response. */
export type ReadForCheck = (url: string, server?: string) => Promise<unknown>;

/** Resolves to what the write would have responded, or to undefined if it hasn't happened. */
type Check = (get: ReadForCheck, since: number) => Promise<unknown>;

interface Write {
  /** Tells whether two writes are the same. */
  readonly id: string;
  readonly send: (client: RequestClient) => Promise<ApiResponse>;
  readonly check: Check;
  readonly checksFirst?: boolean;
}

/**
 * JSON: the writes that may have happened, with the time of their first try. The response is still to come, or it got
 * lost and the check failed or came before a slow server was done. What the learner wrote outlives the app, so this does.
 */
const UNCONFIRMED = learnerKey('unconfirmed_writes');
const MAX_UNCONFIRMED = 20;

/** What a full storage didn't take. */
const unstored = new Map<string, number | undefined>();

export const forgetWrites = () => unstored.clear();

async function firstTryOf(id: string): Promise<number | undefined> {
  const stored = readOptionalNumber(readRecord(parseJson(await storage.get(UNCONFIRMED)))[id]);
  return unstored.has(id) ? unstored.get(id) : stored;
}

/** Without a time, the outcome is known. */
async function noteTry(id: string, time?: number): Promise<void> {
  const isStored = await storage.change(UNCONFIRMED, (stored) => {
    const { [id]: _earlier, ...others } = readRecord(parseJson(stored));
    const writes = Object.entries(time === undefined ? others : { ...others, [id]: time });
    return JSON.stringify(Object.fromEntries(writes.slice(-MAX_UNCONFIRMED)));
  });
  if (isStored) unstored.delete(id);
  else unstored.set(id, time);
}

/** For a check: whether the record isn't older than the write, such as an earlier comment with the same text. */
export function isNewSince({ created_at }: UnknownRecord, since: number): boolean {
  const createdAt = readDate(readText(created_at))?.getTime();
  return createdAt === undefined || createdAt >= since;
}

/** A gateway can give up on a server that goes on; a refusal is certain. */
export const mayHaveHappened = (error: unknown) => {
  const status = readOptionalNumber(readRecord(error).status);
  return status === undefined || status >= 500;
};

/**
 * Sends a write that must not happen twice. If its response gets lost, a read tells whether it has happened. Unless it
 * has, the next try begins with that read.
 */
export async function sendConfirmed(
  { id, send, check, checksFirst }: Write,
  client: RequestClient,
): Promise<ApiResponse> {
  const firstTry = await firstTryOf(id);
  const since = firstTry ?? serverNow() - CLOCK_ERROR;
  if (checksFirst || firstTry !== undefined) {
    const earlier = await findResponse(check, since, client);
    if (earlier) {
      noteTry(id);
      return earlier;
    }
  }
  noteTry(id, since);
  try {
    const sent = await send(client);
    noteTry(id);
    if (sent.response !== undefined) return sent;
    // Its own response has confirmed it, but only the read tells what has been written.
    const found = await findResponse(check, since, client).catch(() => undefined);
    return found ? { ...found, method: sent.method } : sent;
  } catch (error) {
    const found = mayHaveHappened(error) && (await findResponse(check, since, client).catch(() => undefined));
    if (found || !mayHaveHappened(error)) noteTry(id);
    if (found) return found;
    throw error;
  }
}

async function findResponse(
  check: Check,
  since: number,
  client: RequestClient,
): Promise<ApiResponse | undefined> {
  let latest: ApiResponse | undefined;
  const response = await check(async (url, server) => {
    latest = await client.get(url, { timeLimit: CHECK_TIME_LIMIT }, server);
    return latest.response;
  }, since);
  return response === undefined || !latest ? undefined : { ...latest, response };
}
