type UrlParams = Readonly<Record<string, string | readonly string[]>>;

/**
 * A URL's query parameters; a repeated name gives an array. The result has no prototype, which prevents
 * prototype pollution from links.
 */
export function getUrlParams(url: string): UrlParams {
  const params: Record<string, string | string[]> = Object.create(null);
  const [, query = ''] = /^[^?&]*[?&]+(.*)$/s.exec(url) ?? [];
  for (const pair of query.split('&')) {
    const nameEnd = pair.indexOf('=');
    if (nameEnd < 1) continue;
    const name = pair.slice(0, nameEnd);
    const value = decodePart(pair.slice(nameEnd + 1));
    const earlier = params[name];
    if (Array.isArray(earlier)) earlier.push(value);
    else params[name] = earlier === undefined ? value : [earlier, value];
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
