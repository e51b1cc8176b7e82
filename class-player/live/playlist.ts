import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';

interface Playlist {
  /** Of a master playlist, in its order. */
  readonly variants: readonly { readonly uri: string; readonly height: number | undefined }[];
  /** The sum of the segments, in seconds. */
  readonly duration: number;
  /** The class time of the first segment. */
  readonly startTime: number | undefined;
}

/** Segments are named by their class time in milliseconds. */
export const timeOfSegment = (uri: string): number | undefined =>
  Number.parseInt(uri.replace(/[?#].*$/, '').replace(/^.*\//, ''), 10) || undefined;

/** React Native's `URL` can't resolve relative URLs. */
function resolve(uri: string, base: string): string {
  if (/^\w+:\/\//.test(uri)) return uri;
  const place = base.replace(/[?#].*$/, '');
  return (
    (uri.startsWith('/') ? place.replace(/^(\w+:\/\/[^/]+).*$/, '$1') : place.replace(/[^/]*$/, '')) + uri
  );
}

export function parsePlaylist(text: string, url: string): Playlist {
  const entries = (tag: string) => [
    ...text.matchAll(new RegExp(`^#${tag}:(.*)\\s+(?:#.*\\s+)*([^#\\s].*)`, 'gm')),
  ];
  const segments = entries('EXTINF');
  return {
    variants: entries('EXT-X-STREAM-INF').map(([, attributes = '', uri = '']) => ({
      uri: resolve(uri, url),
      height: Number(/RESOLUTION=\d+x(\d+)/.exec(attributes)?.[1]) || undefined,
    })),
    duration: segments.reduce((sum, [, seconds = '']) => sum + (Number.parseFloat(seconds) || 0), 0),
    startTime: timeOfSegment(segments[0]?.[2] ?? ''),
  };
}

export async function fetchPlaylist(url: string): Promise<Playlist> {
  const response = await PlayerFetchClient.fetch(url);
  if (!response.ok) throw new Error(`Status ${response.status}`);
  return parsePlaylist(await response.text(), url);
}
