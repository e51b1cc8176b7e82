import { Urls } from '@kovani/class-player/requests/serverUrls';
import type { IceCandidate, IceServer } from '@kovani/platform/media/webrtcTypes';
import { readOptionalText, readRecords, readTexts } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';

/** Only a build whose class server is itself unencrypted, such as the sample, reaches gateways without TLS. */
const tlsSuffix = () => (settings.classServer.startsWith('http:') ? '' : 's');

export const getWsServer = (host: string): string => `ws${tlsSuffix()}://${host}/janus`;

export const getHttpsServer = (host: string): string => `http${tlsSuffix()}://${host}/janus`;

/** Undefined where the server sent no list, which differs from an empty one. */
export function readIceServers(list: unknown): readonly IceServer[] | undefined {
  if (!Array.isArray(list)) return undefined;
  return readRecords(list).flatMap((entry) => {
    const urls = [...readTexts([entry.urls ?? entry.url].flat())];
    const login = {
      username: readOptionalText(entry.username),
      credential: readOptionalText(entry.credential),
    };
    return urls.length > 0 ? [{ urls, ...login }] : [];
  });
}

/** The relays for a connection, and the rule for when the backups join them. */
export class Relays {
  useBackupServers = false;
  #connectionEstablishedOnce = false;
  #didReceiveIceRelayCandidate = false;

  constructor(
    /** The relay to use without a list. */
    public fallbackHost: string,
    private readonly servers?: readonly IceServer[],
    private readonly backups: readonly IceServer[] = [],
  ) {}

  getIceServers(withBackups = this.useBackupServers): readonly IceServer[] {
    if (this.servers) return withBackups ? [...this.servers, ...this.backups] : this.servers;
    const { url, USERNAME, PASSWORD } = Urls.TURN;
    return (['udp', 'tcp'] as const).map((transport) => ({
      urls: url(this.fallbackHost, transport),
      username: USERNAME,
      credential: PASSWORD,
    }));
  }

  onIceCandidate({ candidate }: IceCandidate): void {
    if (candidate.includes('relay') && !candidate.includes('host')) this.#didReceiveIceRelayCandidate = true;
  }

  /** Returns whether the usual relays caused the failure: nothing ever connected and none of them responded. */
  onIceState(state: string): boolean {
    if (state === 'connected' || state === 'completed') this.#connectionEstablishedOnce = true;
    const hasFailed = ['failed', 'closed', 'disconnected'].includes(state);
    const areToBlame = hasFailed && !this.#connectionEstablishedOnce && !this.#didReceiveIceRelayCandidate;
    if (areToBlame) this.useBackupServers = true;
    return areToBlame;
  }
}

/** The same learner always gets the same entry. */
export function pickByUid<Entry>(entries: readonly Entry[], uid: string): Entry | undefined {
  let hash = 0;
  for (let index = 0; index < uid.length; index++) hash = (Math.imul(hash, 31) + uid.charCodeAt(index)) | 0;
  return entries[Math.abs(hash) % entries.length];
}
