import type { RtcStream, SessionDescription } from '@kovani/platform/media/webrtcTypes';
import type { UnknownRecord } from '@kovani/platform/read';
import type { GatewayHandle } from '../gateway/GatewayHandle';
import { withOpusNack } from '../sdp';

/** The steps that all receiving handles share. */

export const MOUNTPOINTS = { main: 12, canvas: 13 } as const;

const INVALID_ELEMENT = 430;

export const isKick = (message: UnknownRecord): boolean => message.reason === 'kicked';

export const watchRequest = (id: number, token: string) => ({
  request: 'watch',
  id,
  token,
  private_id: Math.floor(Math.random() * 10_000),
});

interface Subscription {
  readonly room: number;
  readonly feed: number | string;
  readonly token: string;
  readonly audio: boolean;
  readonly video: boolean;
  readonly data: boolean;
}

/**
 * Joins a video room to receive a feed. Newer gateways refuse the "listener" role and call it "subscriber", so
 * pass the plugin's events to the returned function, which asks once more under that name.
 */
export function joinFeed(
  handle: GatewayHandle,
  subscription: Subscription,
): (message: UnknownRecord) => void {
  let isRenamed = false;
  handle.send({ request: 'join', ptype: 'listener', ...subscription });
  return ({ error_code }) => {
    if (error_code !== INVALID_ELEMENT || isRenamed) return;
    isRenamed = true;
    handle.send({ request: 'join', ptype: 'subscriber', ...subscription });
  };
}

/** Whether the plugin refused a request for good; `joinFeed` deals with a refused role. */
export const isRefusal = ({ error_code }: UnknownRecord): boolean =>
  error_code !== undefined && error_code !== INVALID_ELEMENT;

export async function answerOffer(
  handle: GatewayHandle,
  offer: SessionDescription,
  { room, token, data }: Pick<Subscription, 'room' | 'token' | 'data'>,
): Promise<void> {
  const answer = await handle.createAnswer(withOpusNack(offer), { data });
  await handle.request({ request: 'start', room, token }, withOpusNack(answer));
}

export function enableTracks(stream: RtcStream | undefined, kind: 'audio' | 'video', isOn: boolean): void {
  for (const track of stream?.getTracks() ?? []) if (track.kind === kind) track.enabled = isOn;
}
