type UrlParams = Readonly<Record<string, string | readonly string[]>>;

/**
 * A URL's query parameters; a repeated name gives an array. The result has no prototype, which prevents
 * prototype pollution from links.
 */
export function getUrlParams(url: string): UrlParams {
  const params: Record<string, string | readonly string[]> = Object.create(null);
  for (const [, name = '', value = ''] of url.matchAll(/[?&]+([^=&]+)=([^&]*)/g)) {
    const held = params[name];
    const decoded = decodePart(value);
    params[name] = held === undefined ? decoded : [held, decoded].flat();
  }
  return params;
}

/** Decodes a URL component; invalid encodings such as "50%" are returned unchanged. */
export function decodePart(value: string): string {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
