import type { Settings } from '@kovani/platform/settings';
import build from '../../settings.json';

export const SERVERS = [
  'apiServer',
  'experimentServer',
  'liveQuizServer',
  'supportServer',
  'supportContentServer',
  'contentServer',
  'batchingServer',
  'eventServer',
  'imageServer',
] as const;

export type ServerName = (typeof SERVERS)[number];

/** Where each server of the app is found; `webSite` only gives the shared links their beginning. */
export type Addresses = Readonly<Pick<Settings, ServerName | 'webSite'>>;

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
    imageServer: `${origin}/images`,
    webSite: build.webSite,
  };
}

export interface Destination {
  readonly server: ServerName;
  /** What follows the server's address, without its slashes at the start. */
  readonly path: string;
}

export function destinationOf(address: string, addresses: Addresses): Destination | undefined {
  const server = SERVERS.find((name) => address.startsWith(`${addresses[name]}/`));
  return server && { server, path: address.slice(addresses[server].length).replace(/^\/+/, '') };
}
