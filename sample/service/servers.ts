import type { Settings } from '@kovani/platform/settings';
import build from '../../settings.json';

const SERVERS = [
  'apiServer',
  'experimentServer',
  'liveQuizServer',
  'supportServer',
  'supportContentServer',
  'contentServer',
  'batchingServer',
  'eventServer',
  'classServer',
  'configServer',
  'imageServer',
] as const;

export type ServerName = (typeof SERVERS)[number];

/** Where each server of the app is found; `webSite` only gives the shared links their beginning. */
export type ServerUrls = Readonly<Pick<Settings, ServerName | 'webSite' | 'supportPage' | 'calculatorPage'>>;

/** The settings with which the app reaches all its servers at one origin. */
export function serverUrls(origin: string): ServerUrls {
  return {
    apiServer: `${origin}/main`,
    experimentServer: `${origin}/experiments`,
    liveQuizServer: `${origin}/live-quiz`,
    supportServer: `${origin}/support`,
    supportContentServer: `${origin}/support-content`,
    contentServer: `${origin}/content/api`,
    batchingServer: `${origin}/batching`,
    eventServer: `${origin}/events`,
    classServer: `${origin}/classes`,
    configServer: `${origin}/config`,
    imageServer: `${origin}/images`,
    webSite: build.webSite,
    supportPage: `${origin}/support/chat`,
    calculatorPage: `${origin}/config/calculator`,
  };
}

export interface Destination {
  readonly server: ServerName;
  /** The path below the server's URL, without leading slashes and query. */
  readonly path: string;
  /** Where this caller finds the servers. */
  readonly urls: ServerUrls;
}

/** The server that a request is for: at one of the build's own URLs, or below the caller's origin. */
export function destinationOf({ origin, pathname }: URL): Destination | undefined {
  const place = origin + pathname;
  for (const urls of [build, serverUrls(origin)]) {
    const server = SERVERS.find((name) => place.startsWith(`${urls[name]}/`));
    if (server) return { server, path: place.slice(urls[server].length).replace(/^\/+/, ''), urls };
  }
  return undefined;
}
