import type { ApiResponse, RequestClient } from '@kovani/app/services/apiTypes';
import { readOptionalNumber, readRecord } from '@kovani/platform/read';

const CHECK_TIME_LIMIT = 10_000;

/** Resolves to the body of the response. */
export type ReadForCheck = (url: string, server?: string) => Promise<unknown>;

/** Resolves to what the write would have responded, or to undefined if it hasn't happened. */
type Check = (get: ReadForCheck) => Promise<unknown>;

interface Write {
  /** Tells whether two writes are the same. */
  readonly id: string;
  readonly send: (client: RequestClient) => Promise<ApiResponse>;
  readonly check: Check;
}

/** The writes that may have happened, because the check failed too. */
const unconfirmed = new Set<string>();

export const forgetUnconfirmedWrites = () => unconfirmed.clear();

/** A gateway can give up on a server that goes on; a refusal is certain. */
const mayHaveHappened = (error: unknown) => {
  const status = readOptionalNumber(readRecord(error).status);
  return status === undefined || status >= 500;
};

/**
 * Sends a write that must not happen twice. If its response gets lost, a read tells whether it has happened. If that
 * fails, too, the next try begins with it.
 */
export async function sendConfirmed({ id, send, check }: Write, client: RequestClient): Promise<ApiResponse> {
  if (unconfirmed.has(id)) {
    const earlier = await findResponse(check, client);
    unconfirmed.delete(id);
    if (earlier) return earlier;
  }
  try {
    return await send(client);
  } catch (error) {
    if (!mayHaveHappened(error)) throw error;
    unconfirmed.add(id);
    const found = await findResponse(check, client).catch((): never => {
      throw error;
    });
    unconfirmed.delete(id);
    if (found) return found;
    throw error;
  }
}

async function findResponse(check: Check, client: RequestClient): Promise<ApiResponse | undefined> {
  let latest: ApiResponse | undefined;
  const response = await check(async (url, server) => {
    latest = await client.get(url, { timeLimit: CHECK_TIME_LIMIT }, server);
    return latest.response;
  });
  return response === undefined || !latest ? undefined : { ...latest, response };
}
