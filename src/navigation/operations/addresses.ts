import { path } from '@kovani/app/services/endpoints/address';
import { settings } from '@kovani/platform/settings';

/** The service's web site: shared links and the web checkout are its pages. */
export const BASE_URL = settings.webSite;

/** Takes a learner from the app to a checkout in the browser. */
export const REDIRECTION_BASE_URL = settings.redirectionPage;

/** A page of the site; every inserted value is encoded. */
export function siteAddress(parts: TemplateStringsArray, ...values: Parameters<typeof path>[1][]): string {
  return BASE_URL + path(parts, ...values);
}

/** Of an address of the site, what follows the host and its slash, query included; nothing of any other. */
export function getPath(url: string): string | undefined {
  const [, host = '', rest = ''] = /^[a-z][\w.+-]*:\/\/([^/?#]*)\/*([^#]*)/i.exec(url) ?? [];
  return settings.webHosts.includes(host.toLowerCase()) ? rest : undefined;
}
