import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isBeingWatched } from '@kovani/class-player/session/classKind';
import { liveTrackerEvents } from './liveEvents';

/** A class that plays on silently in the background counts as paused. */
export function reportPlayback(session: ClassSession): void {
  const { watchEvents } = session;
  session.watch(
    // At the daily limit, a class from the gateway can't pause: it only falls silent.
    (state) => state.video.isVideoPlaying && isBeingWatched(state),
    (isWatched) => (isWatched ? watchEvents.onLive() : watchEvents.onOffline()),
  );
  session.watch(
    ({ video, screen }) => video.isVideoPlaying && screen.appState === 'ACTIVE',
    (isPlaying) =>
      session.tracker.sendEvent(liveTrackerEvents.VIDEO_PLAY_PAUSE, {
        [MIXPANEL_PROPERTIES.VALUE]: isPlaying,
      }),
  );
}
