const SEGMENT_MS = 2000;

/** Which of the loop's two segments plays at this time. */
export const loopSegmentAt = (time: number) => Math.floor(time / SEGMENT_MS) % 2;

interface Span {
  /** The time of the first segment in milliseconds. Segments are named by their time. */
  readonly start: number;
  readonly seconds: number;
  /** A live playlist has no end mark, so players keep reloading it. */
  readonly isLive?: boolean;
  /** When the stream was interrupted, in milliseconds. */
  readonly gaps?: readonly { readonly from: number; readonly to: number }[];
}

export function mediaPlaylist({ start, seconds, isLive = false, gaps = [] }: Span): string {
  const times = Array.from(
    { length: Math.floor((seconds * 1000) / SEGMENT_MS) },
    (_, index) => Math.round(start) + index * SEGMENT_MS,
  ).filter((time) => !gaps.some(({ from, to }) => time + SEGMENT_MS > from && time < to));
  const segments = times.map((time, index) => {
    // The timestamps restart with each repeat; without the mark, playback stalls there.
    const isNext = times[index - 1] === time - SEGMENT_MS && loopSegmentAt(time) === 1;
    const mark = index > 0 && !isNext ? '#EXT-X-DISCONTINUITY\n' : '';
    return `${mark}#EXTINF:${(SEGMENT_MS / 1000).toFixed(3)},\n${time}.m4s`;
  });
  return [
    '#EXTM3U',
    '#EXT-X-VERSION:7',
    `#EXT-X-TARGETDURATION:${SEGMENT_MS / 1000}`,
    '#EXT-X-MEDIA-SEQUENCE:0',
    `#EXT-X-PLAYLIST-TYPE:${isLive ? 'EVENT' : 'VOD'}`,
    '#EXT-X-MAP:URI="init.mp4"',
    ...segments,
    isLive ? '' : '#EXT-X-ENDLIST\n',
  ].join('\n');
}

/** Every variant plays the same loop. */
export function masterPlaylist(
  uriOf = (height: number) => `${height}p.m3u8`,
  heights: readonly number[] = [480, 360, 240],
): string {
  const variants = heights.map((height) => {
    const width = 2 * Math.round((height * 8) / 9);
    return `#EXT-X-STREAM-INF:BANDWIDTH=${height * 2000},RESOLUTION=${width}x${height}\n${uriOf(height)}`;
  });
  return ['#EXTM3U', ...variants, ''].join('\n');
}
