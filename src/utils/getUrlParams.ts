export type UrlParams = Readonly<Record<string, string | readonly string[]>>;

/**
 * The query parameters of an address; a name that comes again holds the list of its values. The record has
 * no prototype, so a link can't reach or replace what every record inherits.
 */
export function getUrlParams(address: string): UrlParams {
  const params: Record<string, string | readonly string[]> = Object.create(null);
  for (const [, name = '', value = ''] of address.matchAll(/[?&]+([^=&]+)=([^&]*)/g)) {
    const held = params[name];
    const decoded = decodePart(value);
    params[name] = held === undefined ? decoded : [held, decoded].flat();
  }
  return params;
}

/** Decodes a part of an address. One such as "50%" is no valid encoding; it stays as it was written. */
export function decodePart(value: string): string {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
