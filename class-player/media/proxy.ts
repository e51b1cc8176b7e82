/*
 * Builds the media proxy's URLs, fetches from them and polls one until a given feed is publishing.
 * `fetchFromProxy` throws on a bad status or a response without data, and the poll turns such a
 * failure into `unknown` and carries on.
 */
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { getBEDebugHeaders } from '@kovani/class-player/requests/requests';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { isRecord, readPath, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

/** The media proxy answers questions about a room on the gateway's behalf. */

const POLL_MS = 3000;

const proxyUrl = (path: string, query: Readonly<Record<string, string>>) =>
  addMultipleParameter(`${BaseUrlUtil.getURLs().PROXY_URL}/v1/api/${path}/`, query);

export const getPublisherStatusUrl = (token: string): string => proxyUrl('educator_status', { token });

export const getHistoryUrl = (token: string, offset: number, limit: number): string =>
  proxyUrl('history', { token, offset: String(offset), limit: String(limit) });

export async function fetchFromProxy(url: string, timeLimit?: number): Promise<UnknownRecord> {
  const response = await PlayerFetchClient.fetch(url, { headers: getBEDebugHeaders(), timeLimit });
  if (!response.ok) throw new Error(`Status ${response.status}`);
  const data = readPath(await response.json(), 'plugindata.data');
  if (!isRecord(data)) throw new Error('The response holds no data');
  return data;
}

/**
 * Ids are compared as text, so a feed of 42 matches a participant whose id is `42` as a string.
 * The publisher flag counts as `true` or as a value that reads as `1`.
 */
const isPublishing = ({ participants }: UnknownRecord, feed: number | string): boolean =>
  readRecords(participants).some(
    ({ id, publisher }) =>
      readText(id) === String(feed) && (publisher === true || readText(publisher) === '1'),
  );

/** Asks now and every three seconds, one request at a time, until the feed is publishing. */
export function pollForJanusPublisherStatus(
  url: string,
  feed: number | string,
  onResult: (status: 'publishing' | 'absent' | 'unknown') => void,
): Stop {
  const scope = new Scope();
  let isRequesting = false;
  async function check() {
    // A tick during a slow request is skipped: if the first answer takes seven seconds, the ticks
    // at three and six do nothing and the next request goes out at nine.
    if (isRequesting) return;
    isRequesting = true;
    const room = await fetchFromProxy(url).catch(() => undefined);
    isRequesting = false;
    // The caller may have stopped the poll while the request ran, and must then hear nothing more.
    if (scope.isDisposed) return;
    const isFound = room !== undefined && isPublishing(room, feed);
    if (isFound) scope.dispose();
    onResult(isFound ? 'publishing' : room ? 'absent' : 'unknown');
  }
  scope.every(POLL_MS, check);
  check();
  return () => scope.dispose();
}
