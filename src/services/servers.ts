import { hostConstants } from '@kovani/platform/host';
import { readFlag, readOptionalText, readRecord } from '@kovani/platform/read';
import { type Settings, settings } from '@kovani/platform/settings';

/** The base URL of each server; the host app can point some of them at test servers. */
export function serverUrls(build: Readonly<Settings>, constants: unknown) {
  const host = readRecord(constants);
  const override = (name: string) =>
    readFlag(host.allowChangingUrl) ? readOptionalText(host[name]) : undefined;
  const api = override('changedUrlTest')?.replace(/\/$/, '') ?? build.apiServer;
  const batching = `${build.batchingServer}/v1/process`;
  const testBatching = override('skyrailChangedUrlTest');
  return {
    api,
    experiments: override('changeExpGammaUrlTest')?.replace(/\/$/, '') ?? build.experimentServer,
    liveQuiz: readOptionalText(host.liveQuizHostUrl)?.replace(/\/$/, '') ?? build.liveQuizServer,
    webPayment: override('changedWebPaymentUrlTest') ?? build.webSite,
    defaultBatching: batching,
    batching: testBatching ? `${testBatching}v1/process` : batching,
  };
}

const urls = serverUrls(settings, hostConstants());

export const API_SERVER = urls.api;
export const API_AB_SERVER = urls.experiments;
export const API_NODE_SERVER = urls.liveQuiz;
export const API_SUPPORT_SERVER = settings.supportServer;
export const API_SUPPORT_CDN_SERVER = settings.supportContentServer;
export const API_CMS_SERVER = settings.contentServer;
export const WEB_PAYMENT_API_SERVER = urls.webPayment;
export const DEFAULT_SKYRAIL_URL = urls.defaultBatching;
export const SKYRAIL_URL = urls.batching;
export const ZELRA_HOME_URL = `${API_SERVER}/v1/kzelra/subscription/home/`;

const originOf = (url: string) => /^https?:\/\/[^/?#\\]+/i.exec(url)?.[0].toLowerCase();

const ownOrigins = new Set(
  [
    API_SERVER,
    API_AB_SERVER,
    API_NODE_SERVER,
    API_SUPPORT_SERVER,
    API_SUPPORT_CDN_SERVER,
    API_CMS_SERVER,
    SKYRAIL_URL,
  ].map(originOf),
);

/** Whether the URL's host is the service's domain or below it. */
function isInServiceDomain(url: string): boolean {
  const host = /^https?:\/\/([\w.-]+)(?=[/?#]|$)/i.exec(url)?.[1]?.toLowerCase();
  return host !== undefined && settings.webHosts.some((own) => host === own || host.endsWith(`.${own}`));
}

/** The URL, over https if it is the service's: a list's next page can come with http. */
export const withHttps = (url: string) => (isInServiceDomain(url) ? url.replace(/^http:/i, 'https:') : url);

/**
 * Whether an absolute URL belongs to one of the servers above or to a sibling of theirs. Only these may receive
 * the learner's tokens.
 */
export function isOwnServer(url: string): boolean {
  const origin = originOf(url);
  if (origin === undefined) return false;
  return ownOrigins.has(origin) || (origin.startsWith('https:') && isInServiceDomain(url));
}
