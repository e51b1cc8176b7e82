import build from '../settings.json';

/** What differs from one build or installation to the next. Addresses have no trailing slash. */
export interface Settings {
  /** Names this build in crash reports. */
  release: string;
  apiServer: string;
  experimentServer: string;
  liveQuizServer: string;
  supportServer: string;
  supportContentServer: string;
  /** Texts, prices and policies; ends in "/api". */
  contentServer: string;
  batchingServer: string;
  eventServer: string;
  /** Everything that a running class needs: chat, pictures, recordings. A class may name other servers. */
  classServer: string;
  /** Relative picture paths are put behind it. */
  imageServer: string;
  /** Shared links and the web checkout are pages of this site. */
  webSite: string;
  /** The page that takes a learner from the app to a checkout in the browser. */
  redirectionPage: string;
  /** Hosts whose links the app opens itself. */
  webHosts: readonly string[];
  /** The regular text font for pages drawn in a web view. */
  textFont: string;
  appStore: string;
  /** How a class signs in at a media relay, without which some networks let no sound through. */
  relay: { readonly user: string; readonly password: string };
  /** What the player tells the servers as its version. */
  playerAppVersion: number;
  /** Analytics and metric events of classes that nobody wants any more. */
  blockedClassEvents: readonly string[];
}

const current: Settings = { ...build };

export const settings: Readonly<Settings> = current;

/** Server addresses are read once, so call this before anything that sends requests is loaded. */
export function configureSettings(changes: Partial<Settings>): void {
  Object.assign(current, changes);
}
