/*
 * Checks where a playlist marks the loop's restarts and how byte ranges are answered, using the
 * real recording file.
 */
import { expect, it } from 'vitest';
import { mediaPlaylist } from './playlists';
import { serveMediaFile } from './serveMediaFile';

it('marks each repetition of the loop, wherever a playlist starts', () => {
  // Nine seconds hold four whole segments. Those at 4500 and 8500 fall on the loop's first half,
  // so each needs a mark.
  const lines = mediaPlaylist({ start: 2500, seconds: 9, isLive: true }).split('\n');
  expect(lines.filter((line) => /m4s|DISCONTINUITY|ENDLIST/.test(line))).toEqual([
    '2500.m4s',
    '#EXT-X-DISCONTINUITY',
    '4500.m4s',
    '6500.m4s',
    '#EXT-X-DISCONTINUITY',
    '8500.m4s',
  ]);
});

it('serves a recording in ranges', async () => {
  // Bytes 4 to 7 of an MP4 name its first box, `ftyp`.
  const part = serveMediaFile('media/output.mp4', 'bytes=4-7');
  expect([part.status, await part.text()]).toEqual([206, 'ftyp']);
  expect(serveMediaFile('media/output.mp4', 'bytes=999999999-').status).toBe(416);
});
