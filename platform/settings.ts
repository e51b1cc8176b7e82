import build from '../settings.json';

/** Per-build configuration. URLs have no trailing slash. */
export interface Settings {
  /** Identifies this build in crash reports. */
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
  /** Serves class chat, images and recordings. A class may override it. */
  classServer: string;
  /** Serves `app/config.json`, which tunes the open house. */
  configServer: string;
  /** The link service that opens shared open-house links in the app. */
  linkHost: string;
  /** For an open house launched with `isLocal`. */
  localRoom: { readonly mediaHost: string; readonly avatar: string };
  /** Where educators' documents are converted. GIF slides that name it are loaded from the class server. */
  documentHost: string;
  /** Base URL for relative image paths. */
  imageServer: string;
  /** Shared links and the web checkout are pages of this site. */
  webSite: string;
  /** The page that takes a learner from the app to a checkout in the browser. */
  redirectionPage: string;
  /** The page behind "KNOW MORE" on the centres tab, unless the content server names one. */
  centresPage: string;
  /** The support chat, a page of `webSite`. */
  supportPage: string;
  /** The calculator that tests offer, a page of `webSite`. */
  calculatorPage: string;
  /** True shows plans as a dark list, false as the classic carousel. */
  isNewPaymentScreenEnable: boolean;
  /** Hosts whose links the app opens itself. They and their subdomains may receive the learner's tokens. */
  webHosts: readonly string[];
  /** The regular font for web view pages. */
  textFont: string;
  appStore: string;
  /** The help article on earning credits. */
  creditsArticleId: string;
  /** Where learners report inappropriate behaviour. */
  legalEmail: string;
  /** Credentials for the media relay, which some networks need for audio to get through. */
  relay: { readonly user: string; readonly password: string };
  /** The player version reported to the servers. */
  playerAppVersion: number;
  /** Goals whose new learners join the experiment with topic filters on educators' profiles. */
  topicFilterGoals: readonly string[];
  /** For testers: a long press shows an element's stored response, and analytics events show a notice. */
  debugTools: boolean;
  /** For automated tests: elements carry their test id as their accessibility label. */
  testIds: boolean;
  /** Class analytics and metric events that are no longer sent. */
  blockedClassEvents: readonly string[];
}

const current: Settings = { ...build };

export const settings: Readonly<Settings> = current;

/**
 * Server URLs are read once, so call this before importing anything that sends requests.
 * @internal Only the sample and tests change settings.
 */
export function configureSettings(changes: Partial<Settings>): void {
  Object.assign(current, changes);
}
