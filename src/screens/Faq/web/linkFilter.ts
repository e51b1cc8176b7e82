import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { getPath } from '@kovani/app/navigation/operations/addresses';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';

const WEB_URL = /^https?:\/\/[^/?#\s]+([^?#]*)/i;
/** The support site serves a learner's receipts from these paths. */
const DOCUMENT_PATHS = /(users|payments)\/fetch\/object/;

/** `page` is the support page, if the link is on it; an article never moves to another page. */
export function linkKind(url: string, page?: string): 'load' | 'document' | 'link' | 'refuse' {
  if (url === page) return 'load';
  const path = WEB_URL.exec(url)?.[1];
  if (path === undefined) return 'refuse';
  return /\.pdf$/i.test(path) || (page && DOCUMENT_PATHS.test(path)) ? 'document' : 'link';
}

/** Opens the app's or the host's screen for a site URL; returns whether there is one. */
function navigate(navigation: Navigation, url: string): boolean {
  const path = getPath(url)?.split('?')[0]?.replace(/\/$/, '');
  if (!path) return false;
  if (path === 'privacy') openInHost('gotoPrivacyScreen');
  else if (path === 'terms') openInHost('gotoTermsAndConditionsScreen');
  else if (path === 'login') navigationHelper.gotoLogin(navigation, 'WebView');
  else return navigationHelper.openScreenBasedOnUrl(navigation, url);
  return true;
}

/** Opens a web view's link where it belongs; returns whether the web view itself should load it. */
export function followLink(navigation: Navigation, url: string, page?: string): boolean {
  const kind = linkKind(url, page);
  if (kind === 'document') openInHost('openPDFViewActivityWithoutEvent', url, 'PDF Viewer');
  if (kind === 'link' && !navigate(navigation, url)) openInHost('gotoScreen', url);
  return kind === 'load';
}
