import type { World } from '../world';
import { classroomOf, perClass } from './Classroom';
import { broadcastOf } from './gateway/broadcast';
import { masterPlaylist, mediaPlaylist } from './media/playlists';

const PATH = /^media\/live\/(\w+)\/(\w+)\.m3u8$/;

/** Until a second of the class is in its stream, unless a command sets another delay. */
export const STREAM_DELAY_MS = 8000;

/** `isUsed` sends the class's sound and picture as a stream instead of over the gateway. */
export const streamOf = perClass(() => ({ isUsed: false, delay: STREAM_DELAY_MS }));

export const isLivePlaylistPath = (path: string): boolean => PATH.test(path);

/** A running class's recording so far, which serves both rewinding and low-latency classes. */
export function serveLivePlaylist(world: World, path: string): Response {
  const [, id = '', name] = PATH.exec(path) ?? [];
  const classroom = classroomOf(world, id);
  const { state, startedAt, elapsed, isCut } = classroom;
  const gaps = broadcastOf(classroom).absences;
  const seconds = (state === 10 ? elapsed - streamOf(classroom).delay : elapsed) / 1000;
  if (state === 0 || seconds <= 0 || isCut) return new Response(null, { status: isCut ? 504 : 404 });
  const playlist =
    name === 'master'
      ? masterPlaylist()
      : mediaPlaylist({ start: startedAt, seconds, isLive: state === 10, gaps });
  return new Response(playlist, {
    headers: { 'Content-Type': 'application/vnd.apple.mpegurl', 'Cache-Control': 'no-store' },
  });
}
