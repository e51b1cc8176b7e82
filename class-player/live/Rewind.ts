import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { DEFAULT_VIDEO_BUFFER_CONFIG } from '@kovani/class-player/constants/videoPresets';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { closeSheet } from '@kovani/class-player/session/sheets';
import { setIsLiveDVR } from '@kovani/class-player/store/slices/classData';
import { setIsVideoEnabled, setVideoDuration } from '@kovani/class-player/store/slices/video';
import { Scope } from '@kovani/class-player/utils/Scope';
import { encodePathSegment } from '@kovani/platform/network/encodeUrl';
import { HlsPlayback, toSeekTarget } from './HlsPlayback';
import { liveMetrics, liveTrackerEvents } from './liveEvents';
import { fetchPlaylist, timeOfSegment } from './playlist';

const PLAYLIST_RETRY_MS = 5000;

export function sendDVRSwitchEvent({ store, tracker, watchEvents }: ClassSession, isLiveDVR: boolean): void {
  store.dispatch(setIsLiveDVR(isLiveDVR));
  watchEvents.onLiveDvrSwitch(isLiveDVR);
  tracker.sendEvent(liveTrackerEvents.DVR_SWITCH, { [MIXPANEL_PROPERTIES.VALUE]: isLiveDVR });
  EventSender.sendData(liveMetrics.LIVE_DVR_SWITCH, '', { live_dvr: isLiveDVR });
}

/** Watching a running class behind its live edge: the recording's video, and the board of the same moment. */
export class Rewind {
  readonly hls: HlsPlayback;
  readonly #session: ClassSession;
  #tracking = new Scope();

  constructor(session: ClassSession) {
    const { clock } = session;
    this.#session = session;
    this.hls = new HlsPlayback(session, {
      onProgress: (position) => this.isOn && clock.report(position),
      onSegment: ({ name, start }) => {
        const time = timeOfSegment(name);
        if (this.isOn && time) clock.anchor(time, start);
      },
      resumeAt: () => (this.isOn ? clock.position : undefined),
      onEnd: session.goLive,
    });
  }

  get isOn(): boolean {
    return this.#session.state.classData.isLiveDVR === true;
  }

  #getLiveDvrUrl(): string {
    const { classId = '' } = this.#session.state.classData;
    return `${BaseUrlUtil.getURLs().MEDIA_URL}/live/${encodePathSegment(classId)}/master.m3u8`;
  }

  /** Lets the learner seek, as soon as the class has a recording. */
  async offer(): Promise<void> {
    this.withdraw();
    const scope = this.#tracking;
    const { clock, classClock, store, update } = this.#session;
    const playlist = await fetchPlaylist(this.#getLiveDvrUrl())
      .then((found) => (found.variants[0] ? fetchPlaylist(found.variants[0].uri) : found))
      .catch(() => undefined);
    if (scope.isDisposed) return;
    if (!playlist?.duration) {
      if (!playlist) EventSender.sendData(liveMetrics.LIVE_HLS_FAILED);
      scope.after(PLAYLIST_RETRY_MS, () => this.offer());
      return;
    }
    const startTime = playlist.startTime ?? classClock.now() - playlist.duration * 1000;
    const grow = () => {
      const duration = Math.max(playlist.duration, Math.floor((classClock.now() - startTime) / 1000));
      store.dispatch(setVideoDuration(duration));
      if (!this.isOn) clock.report(duration);
    };
    clock.anchor(startTime, 0);
    grow();
    scope.every(1000, grow);
    update({ isSeekable: true });
  }

  withdraw(): void {
    this.#tracking.dispose();
    this.#tracking = new Scope();
    this.#session.update({ isSeekable: false });
  }

  seek(target: number): void {
    const session = this.#session;
    const { store, clock, player } = session;
    const position = toSeekTarget(target);
    if (!this.isOn) {
      sendDVRSwitchEvent(session, true);
      store.dispatch(closeSheet('RAH_AWARENESS'));
      store.dispatch(closeSheet('RAH_REASON'));
      this.hls.load({ uri: this.#getLiveDvrUrl(), bufferConfig: DEFAULT_VIDEO_BUFFER_CONFIG });
    }
    this.hls.seek(position);
    clock.report(position);
    player.seek(clock.time);
    // The recording shows what the camera showed, so a switch that this seek passes over must not hide it.
    store.dispatch(setIsVideoEnabled(true));
    player.run(true);
  }

  leave(): void {
    const session = this.#session;
    const { clock, player } = session;
    this.hls.stop();
    sendDVRSwitchEvent(session, false);
    player.follow();
    clock.report(session.state.video.videoDuration);
    session.update({ isSeeking: false });
  }

  dispose(): void {
    this.#tracking.dispose();
  }
}
