import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { ClassStates, type VideoSource } from '@kovani/class-player/store/slices/screen';
import { setIsVideoBuffering, setIsVideoLoaded } from '@kovani/class-player/store/slices/video';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import type { VideoBinding, VideoHandle } from '@kovani/class-player/video/videoBinding';

const STALL_LIMIT_MS = 10_000;
const MAX_RETRY_SECONDS = 5;
const EARLIEST_POSITION = 4;
/** After a seek the player may still report the old position for a moment. */
const SEEK_SETTLING = { seconds: 3, milliseconds: 3000 } as const;

type HlsSource = Exclude<VideoSource, { type: 'WEBRTC' }>;

interface Options {
  onProgress(currentTime: number, seekableDuration: number): void;
  onSegment?: VideoBinding['onManifestFileChange'];
  /** Where a reloaded stream goes on; undefined for its live edge. */
  resumeAt(): number | undefined;
  onEnd(): void;
}

export const toSeekTarget = (position: number): number =>
  Math.round(Math.max(EARLIEST_POSITION, position) * 1000) / 1000;

/** Plays a live class's HLS stream, and reloads it after errors and stalls. */
export class HlsPlayback implements VideoBinding {
  readonly #session: ClassSession;
  readonly #options: Options;
  #source: HlsSource | undefined;
  #handle: VideoHandle | null = null;
  #isLoaded = false;
  #seek: { readonly position: number; readonly at: number } | undefined;
  #position = -1;
  #errors = 0;
  #shouldResume = false;
  #stopWatchdog: Stop | undefined;
  #stopRetry: Stop | undefined;

  constructor(session: ClassSession, options: Options) {
    this.#session = session;
    this.#options = options;
  }

  get uri(): string | undefined {
    return this.#source?.uri;
  }

  load(source: Omit<HlsSource, 'type'>): void {
    this.stop();
    this.#source = { progressUpdateInterval: 100, ...source, type: 'HLS' };
    this.#session.update({ videoSource: this.#source });
    this.#session.store.dispatch(setIsVideoBuffering(true));
  }

  /** Loads the stream again and goes on where it was. */
  reload(changes: Partial<HlsSource> = {}): void {
    if (!this.#source) return;
    const position = this.#seek?.position ?? this.#options.resumeAt();
    this.load({ ...this.#source, ...changes });
    if (position !== undefined) this.seek(position);
  }

  /** The owner puts another source in its place. */
  stop(): void {
    this.#stopWatchdog?.();
    this.#stopRetry?.();
    this.#stopWatchdog = undefined;
    this.#source = undefined;
    this.#seek = undefined;
    this.#isLoaded = false;
    this.#session.store.dispatch(setIsVideoBuffering(false));
  }

  /** Waits for the stream to load, if it hasn't. */
  seek(position: number): void {
    this.#seek = { position, at: Date.now() };
    if (this.#isLoaded) this.#handle?.seek(position);
    // A paused player reports no progress that could end the seek.
    this.#session.update({ isSeeking: false });
  }

  /** Pauses in the background, and resumes only what was playing. */
  setAway(isAway: boolean): void {
    const { state, pauseVideo, playVideo } = this.#session;
    if (isAway) {
      this.#shouldResume ||= state.video.isVideoPlaying;
      pauseVideo();
    } else if (this.#shouldResume) {
      this.#shouldResume = false;
      playVideo();
    }
  }

  readonly attach: VideoBinding['attach'] = (handle) => {
    this.#handle = handle;
  };

  readonly onLoad = (): void => {
    if (!this.#source || this.#isLoaded) return;
    this.#isLoaded = true;
    this.#session.store.dispatch(setIsVideoLoaded(true));
    if (this.#seek) this.seek(this.#seek.position);
  };

  readonly onProgress: VideoBinding['onProgress'] = ({ currentTime, seekableDuration }) => {
    const { state, store, watchEvents } = this.#session;
    const seek = this.#seek;
    if (!this.#isLoaded || state.screen.isSeeking) return;
    if (seek) {
      const isElsewhere = Math.abs(currentTime - seek.position) > SEEK_SETTLING.seconds;
      if (isElsewhere && Date.now() - seek.at < SEEK_SETTLING.milliseconds) return;
      this.#seek = undefined;
    } else if (currentTime !== this.#position) {
      this.#errors = 0;
    }
    if (state.video.isVideoBuffering && currentTime !== this.#position)
      store.dispatch(setIsVideoBuffering(false));
    this.#position = currentTime;
    this.#stopWatchdog ??= this.#checkForPlayError();
    watchEvents.updatePlayedTillTime(currentTime * 1000);
    this.#options.onProgress(currentTime, seekableDuration);
    if (seek) PlayerEventBus.send({ type: 'OnSeek', data: { position: currentTime, isReplay: true } });
  };

  readonly onManifestFileChange: NonNullable<VideoBinding['onManifestFileChange']> = (segment) => {
    if (this.#source) this.#options.onSegment?.(segment);
  };

  readonly onBuffer = (isBuffering: boolean): void => {
    if (this.#source) this.#session.store.dispatch(setIsVideoBuffering(isBuffering));
  };

  readonly onEnd = (): void => {
    if (this.#source) this.#options.onEnd();
  };

  readonly onError = (message: string): void => {
    const { state, scope, tracker, update } = this.#session;
    if (!this.#source) return;
    if (state.screen.classState > ClassStates.LIVE) {
      this.stop();
      update({ videoSource: null });
      return;
    }
    this.#errors += 1;
    this.onBuffer(true);
    this.#stopRetry?.();
    this.#stopRetry = scope.after(Math.min(this.#errors, MAX_RETRY_SECONDS) * 1000, () => this.reload());
    tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `onHlsError - ${message}` });
  };

  /** Catches a player that believes it is playing, but isn't. */
  #checkForPlayError(): Stop {
    let last = { position: this.#position, at: Date.now() };
    return this.#session.scope.every(1000, () => {
      const { isVideoPlaying, isVideoBuffering } = this.#session.state.video;
      if (!isVideoPlaying || this.#position !== last.position)
        last = { position: this.#position, at: Date.now() };
      else if (!isVideoBuffering && Date.now() - last.at > STALL_LIMIT_MS) this.reload();
    });
  }
}
