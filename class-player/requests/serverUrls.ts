import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { EventsName } from '@kovani/class-player/analytics/names/eventNames';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { encodePathSegment } from '@kovani/platform/network/encodeUrl';
import { parseJson, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { ENDPOINTS, RECORDING_FILES } from './endpoints';

const HOST_TIME_LIMIT = 5000;

const { classServer } = settings;

/** Default servers for each session. URLs have no trailing slash. */
const ownServers = {
  API_URL: settings.apiServer,
  /** The socket of a class's chat room. */
  WS_URL: `${classServer.replace(/^http/, 'ws')}/socket`,
  /** Chat history of recorded classes, whole or paginated. */
  HTTP_CHAT_URL: `${classServer}/chat`,
  PAGINATED_HTTP_CHAT_URL: `${classServer}/paged-chat`,
  PROFANITY_URL: `${classServer}/moderation`,
  /** Slide images. */
  IMAGE_URL: `${classServer}/images`,
  /** Animated slides and the events of recorded classes. */
  DATA_URL: `${classServer}/data`,
  MEDIA_URL: `${classServer}/media`,
  NOTES_URL: `${classServer}/notebooks`,
  HANDOUTS_URL: `${classServer}/handouts`,
  /** The media proxy of the open houses. */
  PROXY_URL: `${classServer}/proxy`,
};

type BaseUrls = Readonly<typeof ownServers>;
type BaseName = keyof BaseUrls;

/** The servers of the running session. */
const baseUrls = { ...ownServers };

const isBaseName = (name: string): name is BaseName => Object.hasOwn(baseUrls, name);

const isProtected = (url: string) => /^(https|wss):\/\//i.test(url);

export const BaseUrlUtil = {
  getURLs: (): BaseUrls => baseUrls,

  /** Restores the default URLs. */
  reset(): void {
    Object.assign(baseUrls, ownServers);
  },

  setURL(name: BaseName, url: string): void {
    baseUrls[name] = url.replace(/\/+$/, '');
  },

  /** Applies the server's URL overrides for this class. An override can't downgrade a secure connection. */
  setBaseUrls(domainConfig: UnknownRecord): void {
    for (const [name, value] of Object.entries(domainConfig)) {
      const url = readText(value);
      if (!isBaseName(name) || !url) continue;
      if (isProtected(url) || !isProtected(baseUrls[name])) BaseUrlUtil.setURL(name, url);
    }
  },
};

const isUnder = (url: string, base: string) =>
  url === base || url.startsWith(`${base}/`) || url.startsWith(`${base}?`);

/** Only the main server may see the learner's token. */
export const isMainServer = (url: string): boolean => isUnder(url, baseUrls.API_URL);

export const isPlayerServer = (url: string): boolean =>
  Object.values(baseUrls).some((base) => isUnder(url, base));

const isRecordingFile = (key: string): key is keyof typeof RECORDING_FILES =>
  Object.hasOwn(RECORDING_FILES, key);

/** Builds a request URL; the id is the lesson or form id in its path. */
export function getUrl(key: keyof typeof ENDPOINTS | keyof typeof RECORDING_FILES, id = ''): string {
  const [base, path] = isRecordingFile(key)
    ? [baseUrls.DATA_URL, RECORDING_FILES[key]]
    : [baseUrls.API_URL, ENDPOINTS[key]];
  return `${base}/${path.replace(/:\w+/, () => encodePathSegment(id))}`;
}

/** Asks the host app for the nearest servers. */
export async function setValidDomains(): Promise<void> {
  const startedAt = Date.now();
  const domains = await withTimeLimit(activity.getValidDomains?.(), HOST_TIME_LIMIT);
  BaseUrlUtil.setBaseUrls(readRecord(parseJson(domains) ?? domains));
  EventSender.sendData(EventsName.CDN_URLS, '', { [MeasureFields.Measure1]: Date.now() - startedAt });
}

/** The base URLs as metric event fields. */
export const getBaseUrlsToSendOnES = (): UnknownRecord => ({ ...baseUrls });

/** A media server that names no relay is used as its own relay. */
export const Urls = {
  TURN: {
    url: (host: string, transport: 'tcp' | 'udp' = 'tcp') => `turn:${host}?transport=${transport}`,
    USERNAME: settings.relay.user,
    PASSWORD: settings.relay.password,
  },
} as const;
