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
export type Addresses = Readonly<Pick<Settings, ServerName | 'webSite' | 'supportPage' | 'calculatorPage'>>;

/** The settings with which the app finds all its servers behind one address. */
export function serverAddresses(origin: string): Addresses {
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
  readonly addresses: Addresses;
}

/** The server that a request is for: one of the build's own addresses, or one behind the caller's. */
export function destinationOf({ origin, pathname }: URL): Destination | undefined {
  const place = origin + pathname;
  for (const addresses of [build, serverAddresses(origin)]) {
    const server = SERVERS.find((name) => place.startsWith(`${addresses[name]}/`));
    if (server) return { server, path: place.slice(addresses[server].length).replace(/^\/+/, ''), addresses };
  }
  return undefined;
}
