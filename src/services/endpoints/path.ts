import { encodePathSegment, encodeUrlPart } from '@kovani/platform/network/encodeUrl';

type UrlValue = string | number | boolean | null | undefined;

/**
 * Tagged template for API paths. Values are URL-encoded, so they can't inject a parameter or path segment:
 * path`v1/goals/${goalUid}/?filter=${filter}`.
 */
export function path(parts: TemplateStringsArray, ...values: readonly UrlValue[]): string {
  return parts.reduce((url, part, index) => {
    const encode = url.endsWith('/') ? encodePathSegment : encodeUrlPart;
    return url + encode(values[index - 1] ?? '') + part;
  });
}

/** An extra query parameter, omitted when it has no value. */
export const optional = (name: string, value: UrlValue) => (value ? path`&${name}=${value}` : '');
