/*
 * Picks a playlist, a loop segment or a recording from the path alone, and answers video requests
 * in full or by byte range.
 */
import { mediaFile } from './mediaFiles';
import { loopSegmentAt, masterPlaylist, mediaPlaylist } from './playlists';

/** Responds to a path that `isMediaPath` accepts. */
export function serveMediaFile(path: string, range: string | null): Response {
  const name = path.slice(path.lastIndexOf('/') + 1);
  if (name.endsWith('.m3u8')) {
    const seconds = Number(/vod-(\d+)\//.exec(path)?.[1]);
    const playlist = name === 'master.m3u8' ? masterPlaylist() : mediaPlaylist({ start: 0, seconds });
    return new Response(playlist, { headers: { 'Content-Type': 'application/vnd.apple.mpegurl' } });
  }
  if (name === 'init.mp4') return withRange(mediaFile(name), range);
  if (name.endsWith('.m4s')) {
    // Segment names are times: `4500.m4s` is the third two-second step, index 2, so it gets
    // `loop0`. A name without a number counts as time 0.
    return withRange(mediaFile(`loop${loopSegmentAt(Number.parseInt(name, 10) || 0)}.m4s`), range);
  }
  // "clip" or "doubt" anywhere in the path wins over "green" in the name; anything else plays the
  // lesson.
  const recording = /clip|doubt/i.test(path) ? 'clip' : /green/.test(name) ? 'green' : 'lesson';
  return withRange(mediaFile(`${recording}.mp4.br`), range);
}

/** Browsers can seek only in files that are served in ranges. */
function withRange(file: Buffer, range: string | null): Response {
  const headers = { 'Content-Type': 'video/mp4', 'Accept-Ranges': 'bytes' };
  // Only a single range with a start matches; other forms get the whole file with status 200.
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? [];
  const start = Number(from ?? 0);
  // `end` is exclusive: `bytes=4-7` gives 4 to 8, a length of 4. An end past the file is cut to
  // its length.
  const end = Math.min(to ? Number(to) + 1 : file.length, file.length);
  if (start >= end) {
    return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${file.length}` } });
  }
  return new Response(new Uint8Array(file.subarray(start, end)), {
    status: from ? 206 : 200,
    headers: {
      ...headers,
      'Content-Length': String(end - start),
      ...(from && { 'Content-Range': `bytes ${start}-${end - 1}/${file.length}` }),
    },
  });
}
