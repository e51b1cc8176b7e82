/*
 * Waits until the session has a video source, then hands the host one config made from the token's
 * key, the lesson's id and the session's state. Without a key it registers nothing.
 */
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { liveClass } from '@kovani/platform/host';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { attempt } from '@kovani/platform/telemetry/hostAnalytics';

/** Asks the host to monitor the video's playback quality, if the replay token has a key for that. */
export function setUpMux(session: ClassSession, token: UnknownRecord, lessonId: string): void {
  const muxConfigKey = readText(token.liveclass_mux);
  if (!muxConfigKey) return;
  session.when(
    ({ screen }) => screen.videoSource !== null,
    () => {
      // Read inside the callback, when the source is already set. A source without a uri gives an
      // empty URL.
      const { screen, classData } = session.state;
      const config = {
        muxConfigKey,
        muxConfigVideoId: lessonId,
        muxConfigVideoUrl: screen.videoSource && 'uri' in screen.videoSource ? screen.videoSource.uri : '',
        muxConfigUserId: classData.userId ?? '',
        muxConfigVideoTitle: 'Android native player',
      };
      attempt(() => liveClass.setUpMux?.(config));
    },
  );
}
