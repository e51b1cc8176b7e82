import { path } from '@kovani/app/services/endpoints/address';
import { settings } from '@kovani/platform/settings';

/** The web site's origin, for shared links and the web checkout. */
export const BASE_URL = settings.webSite;

/** The base URL of browser checkout links. */
export const REDIRECTION_BASE_URL = settings.redirectionPage;

/** Builds a site URL, encoding each interpolated value. */
export function siteAddress(parts: TemplateStringsArray, ...values: Parameters<typeof path>[1][]): string {
  return BASE_URL + path(parts, ...values);
}

/** The path and query of a site URL, without the leading slash; undefined for other hosts. */
export function getPath(url: string): string | undefined {
  const [, host = '', rest = ''] = /^[a-z][\w.+-]*:\/\/([^/?#]*)\/*([^#]*)/i.exec(url) ?? [];
  return settings.webHosts.includes(host.toLowerCase()) ? rest : undefined;
}

/** Such a URL only records that a link was clicked; the host sends the link's real target separately. */
export const isClickTrackingUrl = (url: string): boolean =>
  settings.webHosts.some((host) => url.includes(`${host}/webview/open?link_click_id=`));
