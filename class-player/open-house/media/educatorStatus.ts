import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { OpenHouseMetrics } from '@kovani/class-player/analytics/names/openHouseNames';
import { fetchFromProxy, getPublisherStatusUrl } from '@kovani/class-player/media/proxy';
import { withRetry } from '@kovani/class-player/requests/requests';

const { OPENHOUSE_LIVE_PROXY_SUCCESS, OPENHOUSE_LIVE_PROXY_FAILURE } = OpenHouseMetrics;

async function fetchOnce(proxyToken: string): Promise<readonly unknown[]> {
  const { participants } = await fetchFromProxy(getPublisherStatusUrl(proxyToken)).catch((error) => {
    EventSender.sendData(OPENHOUSE_LIVE_PROXY_FAILURE, { status: 'rejected' });
    throw error;
  });
  const isList = Array.isArray(participants);
  EventSender.sendData(OPENHOUSE_LIVE_PROXY_SUCCESS, { status: isList ? 'resolved' : 'rejected' });
  if (!isList) throw new Error('The response holds no participants');
  return participants;
}

/** Resolves with those on the audio bridge, or with undefined after three failed attempts. */
export const makeEducatorStatusCall = (proxyToken: string) =>
  withRetry(fetchOnce, 3)(proxyToken).catch(() => undefined);
