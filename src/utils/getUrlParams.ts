export type UrlParams = Readonly<Record<string, string | readonly string[]>>;

/**
 * The query parameters of an address; a name that comes again holds the list of its values. The record has
 * no prototype, so a link can't reach or replace what every record inherits.
 */
export function getUrlParams(address: string): UrlParams {
  const params: Record<string, string | readonly string[]> = Object.create(null);
  for (const [, name = '', value = ''] of address.matchAll(/[?&]+([^=&]+)=([^&]*)/g)) {
    const held = params[name];
    const decoded = decode(value);
    params[name] = held === undefined ? decoded : [held, decoded].flat();
  }
  return params;
}

/** A value such as "50%" is no valid encoding; it stays as it was written. */
function decode(value: string): string {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
