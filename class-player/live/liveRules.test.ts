import { screenInitialState } from '@kovani/class-player/store/slices/screen';
import { expect, it } from 'vitest';
import { liveStatus } from './liveStatus';
import { parsePlaylist } from './playlist';
import { SlowLinks } from './SlowLinks';

const running = { ...screenInitialState, classState: 10, connectionState: 'CONNECTED' } as const;

it.each([
  [{}, true, null],
  [{}, false, 'LOADING_SLIDES'],
  [{ connectionState: 'WAITING_FOR_EDUCATOR' }, true, 'connectionState'],
  [{ connectionState: 'WAITING_FOR_EDUCATOR', classState: 0 }, false, 'NOT_STARTED'],
  [{ hasInternet: false }, true, 'NO_INTERNET'],
  [{ classState: 15 }, true, 'COMPLETED'],
  [{ connectionState: 'KICKED', hasInternet: false }, true, 'connectedInDifferentTab'],
  [{ errorStatus: 'MULTIPLE_DEVICES' }, true, 'MULTIPLE_DEVICES'],
  [{ errorStatus: 'CANCELLED', classState: 50 }, true, 'CANCELLED'],
  [{ showRetry: true, connectionState: 'CONNECTING' }, false, null],
] as const)('the status for %o, slides %s, is %s', (facts, hasSlides, status) => {
  expect(liveStatus({ ...running, ...facts }, hasSlides)).toBe(status);
});

it('reads playlists, with variants resolved against their master', () => {
  const master = ['720\nhd/a.m3u8', '360\n/b.m3u8', '240\r\nhttps://other.example/c.m3u8']
    .map((variant) => `#EXT-X-STREAM-INF:BANDWIDTH=1,RESOLUTION=1x${variant}`)
    .join('\r\n');
  expect(parsePlaylist(master, 'https://media.example/live/master.m3u8?key=a/b').variants).toEqual([
    { height: 720, uri: 'https://media.example/live/hd/a.m3u8' },
    { height: 360, uri: 'https://media.example/b.m3u8' },
    { height: 240, uri: 'https://other.example/c.m3u8' },
  ]);
  const media =
    '#EXTINF:6,\n#EXT-X-BYTERANGE:9@0\n7/1000.ts\n#EXTINF:6.0,\n7000.ts\n#EXTINF:4.5,\n133000.ts\n';
  expect(parsePlaylist(media, '')).toEqual({
    variants: [],
    duration: 16.5,
    stretches: [
      { time: 1000, start: 0 },
      { time: 133_000, start: 12 },
    ],
  });
});

it.each([
  { count: 4, gap: 1000, poor: -1, drop: -1, quality: 60 },
  { count: 5, gap: 1000, poor: 4, drop: -1, quality: 30 },
  { count: 9, gap: 8000, poor: -1, drop: -1, quality: 60 },
  { count: 120, gap: 1000, poor: 4, drop: 55, quality: 1 },
  { count: 120, gap: 2000, poor: 4, drop: -1, quality: 1 },
])('$count slow links, $gap ms apart', ({ count, gap, ...expected }) => {
  const links = new SlowLinks();
  const results = Array.from({ length: count }, (_, index) => links.report(true, 1e6 + index * gap));
  expect({
    poor: results.findIndex(({ isPoorConnection }) => isPoorConnection),
    drop: results.findLastIndex(({ shouldDropVideo }) => shouldDropVideo),
    quality: links.imageQuality(1e6 + count * gap),
  }).toEqual(expected);
});
