import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { liveTrackerEvents } from './liveEvents';

/** A class that plays on silently in the background counts as paused. */
export function reportPlayback(session: ClassSession): void {
  session.watch(
    ({ video, screen }) => video.isVideoPlaying && screen.appState === 'ACTIVE',
    (isPlaying) =>
      session.tracker.sendEvent(liveTrackerEvents.VIDEO_PLAY_PAUSE, {
        [MIXPANEL_PROPERTIES.VALUE]: isPlaying,
      }),
  );
}
