import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { getPath, isPdfUrl } from '@kovani/app/navigation/operations/urls';
import type { Navigation } from '@kovani/app/navigation/types';
import { settings } from '@kovani/platform/settings';

export const SUPPORT_PAGE = `${settings.supportPage}?user_role=1&inside_app=true`;

/** Others could run a script or reach the phone's files. */
const SAFE_URL = /^(https?:\/\/[^/?#\s]|mailto:|tel:)/i;
/** The support site serves a learner's receipts from these paths. */
const DOCUMENT_PATHS = /(users|payments)\/fetch\/object/;

/** `page` is the support page, if the link is on it; an article never moves to another page. */
export function linkKind(url: string, page?: string): 'load' | 'document' | 'link' | 'refuse' {
  if (url === page) return 'load';
  if (!SAFE_URL.test(url)) return 'refuse';
  return isPdfUrl(url) || (page && DOCUMENT_PATHS.test(url)) ? 'document' : 'link';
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
