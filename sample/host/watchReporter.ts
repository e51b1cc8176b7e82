import { readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import type { Viewer } from '../service/records/viewer';
import { HOST_PATHS } from '../service/world/hostPaths';
import { postToService } from './serviceRequests';

const SECONDS_PER_REPORT = 5;

/** Sends the player's watch events, one per second, to the service in batches, and at each pause. */
export function createWatchReporter(viewer: Viewer) {
  let seconds = 0;
  return (event: UnknownRecord) => {
    if (event.type === 'watched') seconds += 1;
    // A recording resumes where it was last paused, even if it wasn't played in between.
    const minSeconds = event.is_replay ? 0 : 1;
    if (seconds < (event.type === 'pause' ? minSeconds : SECONDS_PER_REPORT)) return;
    postToService(viewer, HOST_PATHS.watched, {
      lesson_uid: readText(event.lesson_uid),
      seconds,
      position: Math.floor(readNumber(event.played_till) / 1000),
      duration: event.is_replay ? readNumber(event.duration_seconds) : 0,
    });
    seconds = 0;
  };
}
