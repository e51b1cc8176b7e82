import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';

/** A stretch of the video without interruption. */
interface Stretch {
  /** The class time of its first segment, in milliseconds. */
  readonly time: number;
  /** Its position in the video, in seconds. */
  readonly start: number;
}

const MAX_DRIFT_MS = 1000;

export interface Playlist {
  /** Of a master playlist, in its order. */
  readonly variants: readonly { readonly uri: string; readonly height: number | undefined }[];
  /** The sum of the segments, in seconds. */
  readonly duration: number;
  readonly stretches: readonly Stretch[];
}

/** Segments are named by their class time in milliseconds. */
const timeOfSegment = (uri: string): number | undefined =>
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
  let duration = 0;
  const stretches: Stretch[] = [];
  for (const [, seconds = '', uri = ''] of entries('EXTINF')) {
    const time = timeOfSegment(uri);
    const last = stretches.at(-1);
    const expected = last ? last.time + (duration - last.start) * 1000 : Number.NEGATIVE_INFINITY;
    if (time && Math.abs(time - expected) > MAX_DRIFT_MS) stretches.push({ time, start: duration });
    duration += Number.parseFloat(seconds) || 0;
  }
  return {
    variants: entries('EXT-X-STREAM-INF').map(([, attributes = '', uri = '']) => ({
      uri: resolve(uri, url),
      height: Number(/RESOLUTION=\d+x(\d+)/.exec(attributes)?.[1]) || undefined,
    })),
    duration,
    stretches,
  };
}

export async function fetchPlaylist(url: string): Promise<Playlist> {
  const response = await PlayerFetchClient.fetch(url);
  if (!response.ok) throw new Error(`Status ${response.status}`);
  return parsePlaylist(await response.text(), url);
}
