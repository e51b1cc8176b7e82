import { path } from '@kovani/app/services/endpoints/path';
import { settings } from '@kovani/platform/settings';

/** The web site's origin, for shared links and the web checkout. */
export const BASE_URL = settings.webSite;

/** The base URL of browser checkout links. */
export const REDIRECTION_BASE_URL = settings.redirectionPage;

/** Builds a site URL, encoding each interpolated value. */
export function siteUrl(parts: TemplateStringsArray, ...values: Parameters<typeof path>[1][]): string {
  return BASE_URL + path(parts, ...values);
}

/**
 * The path and query of a site URL, without the leading slash; undefined for other hosts. Links don't always
 * encode a "#" in their query (colours, titles), so only one before the query begins a fragment.
 */
export function getPath(url: string): string | undefined {
  const [, host = '', rest = ''] = /^[a-z][\w.+-]*:\/\/([^/?#]*)\/*([^?#]*(?:\?.*)?)/is.exec(url) ?? [];
  return settings.webHosts.includes(host.toLowerCase()) ? rest : undefined;
}

/** Begins the key of each route that the host opened by its URL while the app was running. */
export const HOST_LINK_KEY = 'key_url_change_';

/** Whether a web URL names a PDF in its path or query; signed and generated files often do so in the query. */
export const isPdfUrl = (url: string): boolean => /^https?:\/\/[^/?#\s]+[/?][^#]*\.pdf/i.test(url);

/** Such a URL only records that a link was clicked; the host sends the link's real target separately. */
export const isClickTrackingUrl = (url: string): boolean =>
  settings.webHosts.some((host) => url.includes(`${host}/webview/open?link_click_id=`));
