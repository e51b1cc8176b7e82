import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { REPLAY_VIDEO_DEFAULT_BUFFER_CONFIG } from '@kovani/class-player/constants/videoPresets';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { closeSheet } from '@kovani/class-player/session/sheets';
import { setIsLiveDVR } from '@kovani/class-player/store/slices/classData';
import type { VideoSource } from '@kovani/class-player/store/slices/screen';
import { setIsVideoEnabled, setVideoDuration } from '@kovani/class-player/store/slices/video';
import { Scope } from '@kovani/class-player/utils/Scope';
import { Throttle } from '@kovani/class-player/utils/Throttle';
import { encodePathSegment } from '@kovani/platform/network/encodeUrl';
import { HlsPlayback, toSeekTarget } from './HlsPlayback';
import { liveMetrics, liveTrackerEvents } from './liveEvents';
import { fetchPlaylist, type Playlist } from './playlist';

const PLAYLIST_RETRY_MS = 5000;
/** The newest part of a class that its recording may lack. */
const RECORDING_LAG_SECONDS = 20;
/** Two playlists of the same stream, read at different moments, differ by less. */
const PLAYLIST_DIFFERENCE_SECONDS = 15;
/** A stream that ends earlier than the recording should by now was perhaps interrupted. */
const MISSING_SECONDS = 3;

/** What the live stream's player reported last. */
interface HeardStream {
  /** Each load has a source object of its own. */
  readonly source: VideoSource | null;
  readonly at: number;
  readonly position: number;
  readonly end: number;
  /** When it found this end of the stream. */
  readonly foundAt: number;
  /** How far it plays behind the end. Between two segments, it seems to be closer. */
  readonly behind: number;
}

export function sendDVRSwitchEvent({ store, tracker, watchEvents }: ClassSession, isLiveDVR: boolean): void {
  store.dispatch(setIsLiveDVR(isLiveDVR));
  watchEvents.onLiveDvrSwitch(isLiveDVR);
  tracker.sendEvent(liveTrackerEvents.DVR_SWITCH, { [MIXPANEL_PROPERTIES.VALUE]: isLiveDVR });
  EventSender.sendData(liveMetrics.LIVE_DVR_SWITCH, '', { live_dvr: isLiveDVR });
}

/**
 * Plays a running class's videos, and the board of the same moment: its recording for a learner who has gone back, and a
 * streamed class's live stream.
 */
export class Rewind {
  readonly hls: HlsPlayback;
  readonly #session: ClassSession;
  readonly #rereads = new Throttle(PLAYLIST_RETRY_MS);
  #tracking = new Scope();
  #recording: Playlist | undefined;
  /** When the recording had the length that is known, on the phone's clock: the steady one misses its sleep. */
  #readAt = 0;
  #heard: HeardStream | undefined;

  constructor(session: ClassSession) {
    const { clock } = session;
    this.#session = session;
    this.hls = new HlsPlayback(session, {
      onProgress: (position, end) => {
        if (this.isOn) this.#moveTo(position);
        else this.#hear(position, end);
      },
      resumeAt: () => (this.isOn ? clock.position : undefined),
      onPause: () => this.isOn || this.#holdMoment(),
      onSilence: () => this.isOn || this.#awaitStream(),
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

  /** Its time is that of the same moment in the recording, which is therefore read with it. */
  playStream(source: Parameters<HlsPlayback['load']>[0]): void {
    this.hls.load(source);
    if (!this.#recording) void this.#readPlaylist();
  }

  /** Lets the learner seek, as soon as the class has a recording. */
  async offer(): Promise<void> {
    this.withdraw();
    const scope = this.#tracking;
    await this.#readNewest();
    if (scope.isDisposed) return;
    if (!this.#recording) {
      scope.after(PLAYLIST_RETRY_MS, () => this.offer());
      return;
    }
    scope.every(1000, () => this.#grow());
    this.#session.update({ isSeekable: true });
  }

  async #readNewest(): Promise<void> {
    const scope = this.#tracking;
    await this.#readPlaylist();
    if (scope.isDisposed || !this.#recording) return;
    this.#grow();
    // What follows an interruption isn't in the playlist at once, and only then shows how long it was.
    const missing = this.#session.state.video.videoDuration - this.#recording.duration;
    if (missing > MISSING_SECONDS) scope.after(RECORDING_LAG_SECONDS * 1000, () => this.#readPlaylist());
  }

  async #readPlaylist(): Promise<void> {
    const scope = this.#tracking;
    const playlist = await fetchPlaylist(this.#getLiveDvrUrl())
      .then((found) => (found.variants[0] ? fetchPlaylist(found.variants[0].uri) : found))
      .catch(() => undefined);
    if (scope.isDisposed) return;
    if (!playlist) EventSender.sendData(liveMetrics.LIVE_HLS_FAILED);
    if (!playlist?.duration) return;
    this.#readAt = Date.now();
    const { duration, stretches } = playlist;
    const time = this.#session.classClock.now() - duration * 1000;
    this.#recording = { ...playlist, stretches: stretches.length > 0 ? stretches : [{ time, start: 0 }] };
    this.#followStream();
  }

  #hear(position: number, end: number): void {
    const at = Date.now();
    const source = this.#session.state.screen.videoSource;
    const last = this.#heard?.source === source ? this.#heard : undefined;
    const isSameEnd =
      last &&
      end === last.end &&
      position >= last.position &&
      at - last.foundAt < PLAYLIST_DIFFERENCE_SECONDS * 1000;
    this.#heard = {
      source,
      at,
      position,
      end,
      foundAt: isSameEnd ? last.foundAt : at,
      behind: Math.max(end - position, last?.behind ?? 0),
    };
    this.#followStream();
  }

  /**
   * Where the live stream plays in the recording. Both run behind the class, and so end at the same moment. A stream that
   * is kept from its start even has the same positions; one with a moving window hasn't.
   */
  #placeHeard({ at, position, end, foundAt, behind }: HeardStream) {
    const missing = this.#recordingEnd(foundAt) - end;
    const isExact = Math.abs(missing) < PLAYLIST_DIFFERENCE_SECONDS;
    return {
      place: isExact ? position : this.#recordingEnd(at) - behind,
      canBeWrong: isExact && missing > MISSING_SECONDS,
    };
  }

  #recordingEnd(time: number): number {
    return (this.#recording?.duration ?? 0) + (time - this.#readAt) / 1000;
  }

  #followStream(): void {
    if (this.isOn || !this.#heard || !this.#recording) return;
    const { place, canBeWrong } = this.#placeHeard(this.#heard);
    this.#moveTo(place, canBeWrong);
    // The voice of a call isn't late.
    this.#session.player.followStream(!this.hls.isSilent);
  }

  /** Until the stream plays, nothing is heard that the board could be ahead of. */
  #awaitStream(): void {
    this.#heard = undefined;
    this.#session.player.followStream(false);
  }

  /** The recording is as long as what is known of it, and what the class has added since. */
  #grow(): void {
    const { clock, classClock, store, state } = this.#session;
    const { duration = 0, stretches = [] } = this.#recording ?? {};
    const { time = 0, start = 0 } = stretches.at(-1) ?? {};
    const length = Math.max(duration, Math.floor(start + (classClock.now() - time) / 1000));
    store.dispatch(setVideoDuration(length));
    if (!this.isOn && !state.screen.isHlsClass) clock.report(length);
  }

  /** The class's time jumps where the stream was interrupted. */
  #moveTo(position: number, canBeWrong = true): void {
    const { clock } = this.#session;
    const { duration = 0, stretches = [] } = this.#recording ?? {};
    const stretch = stretches.findLast(({ start }) => start <= position) ?? stretches[0];
    if (stretch) clock.anchor(stretch.time, stretch.start);
    clock.report(position);
    if (canBeWrong && position > duration) this.#rereads.run(() => this.#readOn());
  }

  /** Looks for interruptions in what has been recorded since. */
  async #readOn(): Promise<void> {
    const { clock, player } = this.#session;
    const scope = this.#tracking;
    if (clock.position <= (this.#recording?.duration ?? 0)) return;
    await this.#readPlaylist();
    if (scope.isDisposed || !this.isOn) return;
    const { time } = clock;
    this.#moveTo(clock.position);
    if (clock.time !== time) player.seek(clock.time);
  }

  withdraw(): void {
    this.#tracking.dispose();
    this.#tracking = new Scope();
    this.#rereads.cancel();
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
      this.hls.load({ uri: this.#getLiveDvrUrl(), bufferConfig: REPLAY_VIDEO_DEFAULT_BUFFER_CONFIG });
    }
    this.hls.seek(position);
    this.#moveTo(position);
    player.seek(clock.time);
    // The recording shows what the camera showed, so a switch that this seek passes over must not hide it.
    store.dispatch(setIsVideoEnabled(true));
    player.run(true);
  }

  /** A paused stream falls behind the class, so the learner goes on in the recording, and the board with them. */
  #holdMoment(): void {
    const session = this.#session;
    const heard = this.#heard;
    const pausedAt = Date.now();
    const hold = () => {
      if (session.state.video.isVideoPlaying || this.isOn) return;
      session.source.seek(heard ? this.#placeHeard(heard).place : this.#recordingEnd(pausedAt));
    };
    // Later, because drawing the board anew takes a while, and the button should respond at once.
    session.scope.after(0, () =>
      session.when(({ screen, video }) => video.isVideoPlaying || screen.isSeekable, hold),
    );
  }

  leave(): void {
    const session = this.#session;
    const { clock, player } = session;
    this.hls.stop();
    sendDVRSwitchEvent(session, false);
    this.#awaitStream();
    player.follow();
    clock.report(session.state.video.videoDuration);
    session.update({ isSeeking: false });
    // The class may have been interrupted while the learner was elsewhere in it.
    if (session.state.screen.isSeekable) this.#rereads.run(() => this.#readNewest());
  }

  /** Nothing plays from now on. */
  stop(): void {
    this.withdraw();
    this.hls.stop();
    this.#awaitStream();
  }

  dispose(): void {
    this.#tracking.dispose();
    this.#rereads.cancel();
  }
}
