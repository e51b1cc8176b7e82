import type { World } from '../world';
import { classroomOf } from './Classroom';
import { broadcastOf } from './gateway/broadcast';
import { masterPlaylist, mediaPlaylist } from './media/playlists';

const PATH = /^media\/live\/(\w+)\/(\w+)\.m3u8$/;

/** Until a second of the class is in its stream. */
export const STREAM_DELAY_MS = 8000;

export const isLivePlaylistPath = (path: string): boolean => PATH.test(path);

/** A running class's recording so far, which serves both rewinding and low-latency classes. */
export function serveLivePlaylist(world: World, path: string): Response {
  const [, id = '', name] = PATH.exec(path) ?? [];
  const classroom = classroomOf(world, id);
  const { state, startedAt, elapsed, isCut } = classroom;
  const gaps = broadcastOf(classroom).absences;
  const seconds = (state === 10 ? elapsed - STREAM_DELAY_MS : elapsed) / 1000;
  if (state === 0 || seconds <= 0 || isCut) return new Response(null, { status: isCut ? 504 : 404 });
  const playlist =
    name === 'master'
      ? masterPlaylist()
      : mediaPlaylist({ start: startedAt, seconds, isLive: state === 10, gaps });
  return new Response(playlist, {
    headers: { 'Content-Type': 'application/vnd.apple.mpegurl', 'Cache-Control': 'no-store' },
  });
}
