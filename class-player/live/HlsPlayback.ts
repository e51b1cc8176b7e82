import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { ClassStates, type VideoSource } from '@kovani/class-player/store/slices/screen';
import { setIsVideoBuffering, setIsVideoLoaded } from '@kovani/class-player/store/slices/video';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import type { VideoBinding, VideoHandle } from '@kovani/class-player/video/videoBinding';
import { checkForMissedEnd } from './checkForMissedEnd';

const STALL_LIMIT_MS = 10_000;
const MAX_RETRY_SECONDS = 5;
/** A live class that stood still for longer, all in all, returns to its live edge. */
const MAX_GAP_MS = 5000;
/**
 * A learner who is away for longer has to wait a moment for the video again, also behind the live edge. At it, what they
 * heard last is long past.
 */
const SHORT_ABSENCE_MS = 60_000;
const MIN_POSITION = 4;
/** After a seek the player may still report the old position for a moment. */
const SEEK_SETTLING = { seconds: 3, milliseconds: 3000 } as const;

type HlsSource = Exclude<VideoSource, { type: 'WEBRTC' }>;

interface Options {
  onProgress(currentTime: number, seekableDuration: number): void;
  /** Where a reloaded stream resumes; undefined for its live edge. */
  resumeAt(): number | undefined;
  /** The learner paused. */
  onPause?(): void;
  /** The stream has failed more than once in a row, or what it played last is long past. */
  onSilence?(): void;
  onEnd(): void;
}

export const toSeekTarget = (position: number): number =>
  Math.round(Math.max(MIN_POSITION, position) * 1000) / 1000;

/** Plays a live class's HLS stream, and reloads it after errors and stalls. */
export class HlsPlayback implements VideoBinding {
  readonly #session: ClassSession;
  readonly #options: Options;
  #source: HlsSource | undefined;
  #hlsLiveVideo: VideoHandle | null = null;
  #isLoaded = false;
  #seekTobeDone: { readonly position: number; readonly at: number } | undefined;
  #currentHlsPlayTime = -1;
  #movedAt = 0;
  /** How long the stream has stood still since it was loaded. */
  #standstill = 0;
  #hlsRetry = 0;
  #shouldPlayOnForeground = false;
  #isPausedByLearner = false;
  #isSilent = false;
  #hasAudioFocus = true;
  #stopWatchdog: Stop | undefined;
  #stopRetry: Stop | undefined;
  #awaySince: number | undefined;
  #stopAbsence: Stop | undefined;

  constructor(session: ClassSession, options: Options) {
    this.#session = session;
    this.#options = options;
    session.watch(
      ({ video }) => video.isVideoPlaying,
      (isPlaying) => {
        if (!isPlaying) return;
        this.#isPausedByLearner = false;
        this.#catchUp();
      },
    );
  }

  /** For the pause button. */
  pause(): void {
    this.#isPausedByLearner = true;
    this.#session.pauseVideo();
    this.#options.onPause?.();
  }

  /** Whatever has interrupted the class since, only the learner resumes it. */
  get isPausedByLearner(): boolean {
    return this.#isPausedByLearner;
  }

  get uri(): string | undefined {
    return this.#source?.uri;
  }

  /** Keeps the quality unless the source names one. */
  load(source: Omit<HlsSource, 'type'>): void {
    const { maxBitRate } = this.#source ?? {};
    this.stop();
    this.#source = { progressUpdateInterval: 100, maxBitRate, ...source, type: 'HLS' };
    this.#hasAudioFocus = true;
    this.#movedAt = Date.now();
    this.#standstill = 0;
    this.#session.update({ videoSource: this.#isUnwatched ? null : this.#source });
    this.#applySound();
    this.#session.store.dispatch(setIsVideoBuffering(true));
  }

  /**
   * Even a paused player goes on loading a live stream, which would be old by the time the learner returns. It keeps what
   * it has loaded for a glance at another app and, behind the live edge, for a short absence.
   */
  get #isUnwatched(): boolean {
    const { state, isPausedByApp } = this.#session;
    const isAway = isPausedByApp || state.screen.appState !== 'ACTIVE';
    return isAway && Date.now() - (this.#awaySince ?? 0) >= this.#patience;
  }

  get #patience(): number {
    return this.#options.resumeAt() === undefined ? MAX_GAP_MS : SHORT_ABSENCE_MS;
  }

  /** Reloads the stream and resumes at the same position. */
  reload(changes: Partial<HlsSource> = {}): void {
    if (!this.#source) return;
    if (Date.now() - this.#movedAt > SHORT_ABSENCE_MS) this.#options.onSilence?.();
    const position = this.#seekTobeDone?.position ?? this.#options.resumeAt();
    this.load({ ...this.#source, ...changes });
    if (position !== undefined) this.seek(position);
    // The stream of a class that has ended would play from its start. While a stream keeps failing for the whole
    // class, though, not every learner should ask at each try.
    if (this.#hlsRetry <= 1) void checkForMissedEnd(this.#session);
  }

  /** The player itself would resume where it stopped, behind the live edge. */
  #catchUp(): void {
    const isLive = this.#options.resumeAt() === undefined;
    if (this.#isLoaded) this.#standstill += Date.now() - this.#movedAt;
    if (isLive && this.#standstill > MAX_GAP_MS) this.reload();
  }

  /** The owner puts another source in its place. */
  stop(): void {
    this.#stopWatchdog?.();
    this.#stopRetry?.();
    this.#stopWatchdog = undefined;
    this.#source = undefined;
    this.#seekTobeDone = undefined;
    this.#isLoaded = false;
    this.#session.store.dispatch(setIsVideoBuffering(false));
  }

  /** Waits for the stream to load, if it hasn't. */
  seek(position: number): void {
    this.#seekTobeDone = { position, at: Date.now() };
    if (this.#isLoaded) this.#hlsLiveVideo?.seek(position);
    // A paused player reports no progress that could end the seek.
    this.#session.update({ isSeeking: false });
  }

  /** Pauses in the background, where it soon unloads the stream, and resumes only what was playing. */
  setAway(isAway: boolean): void {
    const { state, scope, player, pauseVideo, playVideo } = this.#session;
    this.#stopAbsence?.();
    if (isAway) {
      this.#awaySince ??= Date.now();
      this.#shouldPlayOnForeground ||= state.video.isVideoPlaying;
      pauseVideo();
      const stopTimer = scope.after(this.#patience, this.#unloadUnwatched);
      // Phones suspend timers in the background, but the class's events still come.
      const news = player.onNews(this.#unloadUnwatched);
      this.#stopAbsence = () => {
        stopTimer();
        news.remove();
      };
      return;
    }
    this.#awaySince = undefined;
    if (this.#source && !state.screen.videoSource) this.reload();
    if (this.#shouldPlayOnForeground) {
      this.#shouldPlayOnForeground = false;
      playVideo();
    }
  }

  readonly #unloadUnwatched = (): void => {
    if (this.#source && this.#session.state.screen.videoSource && this.#isUnwatched) this.load(this.#source);
  };

  readonly attach: VideoBinding['attach'] = (handle) => {
    this.#hlsLiveVideo = handle;
  };

  readonly onLoad = (): void => {
    if (!this.#source || this.#isLoaded) return;
    this.#isLoaded = true;
    this.#stopWatchdog = this.#checkForPlayError();
    this.#session.store.dispatch(setIsVideoLoaded(true));
    if (this.#hlsRetry > 1) void checkForMissedEnd(this.#session);
    if (this.#seekTobeDone) this.seek(this.#seekTobeDone.position);
  };

  readonly onProgress: VideoBinding['onProgress'] = ({ currentTime, seekableDuration }) => {
    const { state, store, watchEvents } = this.#session;
    const seek = this.#seekTobeDone;
    if (!this.#isLoaded || state.screen.isSeeking) return;
    if (seek) {
      const isElsewhere = Math.abs(currentTime - seek.position) > SEEK_SETTLING.seconds;
      if (isElsewhere && Date.now() - seek.at < SEEK_SETTLING.milliseconds) return;
      this.#seekTobeDone = undefined;
    } else if (currentTime !== this.#currentHlsPlayTime) {
      this.#hlsRetry = 0;
    }
    if (state.video.isVideoBuffering && currentTime !== this.#currentHlsPlayTime)
      store.dispatch(setIsVideoBuffering(false));
    if (currentTime !== this.#currentHlsPlayTime) this.#movedAt = Date.now();
    this.#currentHlsPlayTime = currentTime;
    watchEvents.updatePlayedTillTime(currentTime * 1000);
    this.#options.onProgress(currentTime, seekableDuration);
    if (seek) PlayerEventBus.send({ type: 'OnSeek', data: { position: currentTime, isReplay: true } });
  };

  readonly onBuffer = (isBuffering: boolean): void => {
    if (this.#source) this.#session.store.dispatch(setIsVideoBuffering(isBuffering));
  };

  readonly onEnd = (): void => {
    if (this.#source) this.#options.onEnd();
  };

  /** A live class goes on during a phone call, silently. */
  readonly onAudioFocusChange = (hasFocus: boolean): void => {
    this.#hasAudioFocus = hasFocus;
    this.#applySound();
  };

  get isSilent(): boolean {
    return this.#isSilent;
  }

  /** Goes on without sound, also after a reload. */
  setSilent(isSilent: boolean): void {
    this.#isSilent = isSilent;
    this.#applySound();
  }

  #applySound(): void {
    if (this.#source) this.#session.update({ isVideoMuted: this.#isSilent || !this.#hasAudioFocus });
  }

  readonly onError = (message: string): void => {
    const { state, scope, tracker, update } = this.#session;
    if (!this.#source) return;
    if (state.screen.classState > ClassStates.LIVE) {
      this.stop();
      update({ videoSource: null });
      return;
    }
    this.#hlsRetry += 1;
    if (this.#hlsRetry > 1) this.#options.onSilence?.();
    this.onBuffer(true);
    this.#stopRetry?.();
    this.#stopRetry = scope.after(Math.min(this.#hlsRetry, MAX_RETRY_SECONDS) * 1000, () => this.reload());
    tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `onHlsError - ${message}` });
  };

  /** Detects a player that has stalled, or never begins: during a phone call, Android lets no new one play. */
  #checkForPlayError(): Stop {
    let expectedSince = Date.now();
    return this.#session.scope.every(1000, () => {
      const { video, screen } = this.#session.state;
      // During a seek, progress isn't followed.
      if (!video.isVideoPlaying || screen.isSeeking) expectedSince = Date.now();
      const stoodStill = Date.now() - Math.max(expectedSince, this.#movedAt);
      if (!video.isVideoBuffering && stoodStill > STALL_LIMIT_MS) this.reload();
    });
  }
}
