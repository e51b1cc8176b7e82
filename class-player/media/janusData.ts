import type { IceServer } from '@kovani/platform/media/webrtcTypes';
import { readFlag, readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { readIceServers } from './gateway/gatewayServers';

/** Where on the gateway a class takes place, and who the learner is there. */
export interface JanusData {
  readonly token: string;
  readonly proxyToken: string;
  readonly server: string;
  readonly room: number;
  /** The educator's feed. */
  readonly feed: number;
  readonly uid: string;
  readonly name: string;
  /** The host that relays the class as a broadcast; without one the learner joins the video room. */
  readonly kubeDomain: string | undefined;
  /** The canvas comes as a second video, and no events come. */
  readonly isCanvasStreaming: boolean;
  /** Picture and sound come over HLS, and only the events from the gateway. */
  readonly hasHlsUrl: boolean;
  readonly turnServers: readonly IceServer[] | undefined;
  readonly backupTurnServers: readonly IceServer[] | undefined;
}

export const readJanusData = (data: UnknownRecord): JanusData => ({
  token: readText(data.token),
  proxyToken: readText(data.proxy_token),
  server: readText(data.server),
  room: readNumber(data.room),
  feed: readNumber(data.feed),
  uid: readText(data.uid),
  name: readText(data.name),
  kubeDomain: readFlag(optional(data).use_kube)
    ? readText(data.kube_domain) || readText(data.server)
    : undefined,
  isCanvasStreaming: readFlag(optional(data).use_canvas),
  hasHlsUrl: readText(optional(data).hls_url) !== '',
  turnServers: readIceServers(data.turn_servers),
  backupTurnServers: readIceServers(optional(data).backup_turn_servers),
});
