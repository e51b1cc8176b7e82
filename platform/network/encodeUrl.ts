const SURROGATES = /[\ud800-\udbff][\udc00-\udfff]|[\ud800-\udfff]/g;

/** Like `encodeURIComponent`, but replaces a lone surrogate instead of throwing. */
export function encodeUrlPart(value: string | number | boolean): string {
  const wellFormed = String(value).replace(SURROGATES, (match) => (match.length === 2 ? match : '\ufffd'));
  return encodeURIComponent(wellFormed);
}

/** URL parsers resolve "." and ".." even when written as "%2E", so those two are encoded twice. */
export function encodePathSegment(value: string | number | boolean): string {
  return value === '.' || value === '..' ? '%252E'.repeat(value.length) : encodeUrlPart(value);
}
