import { encodeUrlPart } from '@kovani/platform/network/encodeUrl';

type Parameters = Readonly<Record<string, string | number | boolean>>;

/** Adds query parameters to a URL, replacing existing ones of the same name. */
export function addMultipleParameter(url: string, parameters: Parameters): string {
  const [place = '', query = ''] = url.split(/\?(.*)/s);
  const added = new Map(
    Object.entries(parameters).map(([name, value]) => [encodeUrlPart(name), encodeUrlPart(value)]),
  );
  const kept = query.split('&').filter((pair) => pair && !added.has(pair.split('=', 1)[0] ?? ''));
  return `${place}?${[...kept, ...[...added].map((pair) => pair.join('='))].join('&')}`;
}
