/*
 * Coordinates a recording's video, its timeline of events and the class state. The loader supplies
 * a file and events in either order, and the class starts once the video has loaded and some
 * events are filed. From then on the video's progress reports move the clock, and a seek moves the
 * clock, the video and the timeline together. A seek past the loaded events is parked until the
 * full file arrives. Interruptions such as a lost connection pause playback and remember whether
 * to continue, so they stay distinct from a pause by the learner.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { replayMetrics, replayTrackerEvents } from '@kovani/class-player/analytics/names/replayNames';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { ERROR_STATUS, RETRY_MODAL_REASONS, STATE } from '@kovani/class-player/constants/codes';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isFullScreenPlayerClass, isLowLatencyClass } from '@kovani/class-player/session/classKind';
import type { ClassResult } from '@kovani/class-player/session/classProps';
import type { ClassSource } from '@kovani/class-player/session/classSource';
import { saveState } from '@kovani/class-player/storage/persistentState';
import type { ClassState } from '@kovani/class-player/store/classState';
import { setIsReplayDataProcessed } from '@kovani/class-player/store/slices/replay';
import {
  setHasVideoLoadedOnce,
  setIsVideoBuffering,
  setIsVideoLoaded,
  setIsVideoViewHidden,
  setVideoDuration,
} from '@kovani/class-player/store/slices/video';
import { preloadSlideToBeDisplayed } from '@kovani/class-player/timeline/preloadSlides';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { VideoAnalytics } from '@kovani/class-player/video/VideoAnalytics';
import type { VideoBinding, VideoHandle } from '@kovani/class-player/video/videoBinding';
import type { UnknownRecord } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { RecordedVideo } from './RecordedVideo';
import { passMilestone } from './recordingFiles';
import { shouldSeekToWatchTime } from './recordingMeta';

/** Reports from before a seek can still arrive after it: for this long, far ones are dropped. */
const SEEK_SETTLE = { MILLISECONDS: 2000, SECONDS: 2 } as const;

/** An adaptive stream at this bitrate or below has dropped its picture. */
const AUDIO_ONLY_BITRATE = 72_000;

const VIDEO_AUTO_OFF = 'The video was turned off because your connection is slow';

/** Times the wait for the picture after a seek. */
const bufferingOnSeek = () => EventSender.getOrCreateProfile('VIDEO_BUFFERING_ON_SEEK');

/** The learner is using something that covers the video. */
const isCovered = ({ screen, doubtsPlayer }: ClassState): boolean =>
  screen.showSlideView ||
  screen.showDoubtQuestion ||
  screen.isFeedbackFooterOpen ||
  screen.showRetry ||
  doubtsPlayer.isNegativeFeedbackBSVisible ||
  doubtsPlayer.isQuestionsListBSVisible ||
  doubtsPlayer.isRetryBSVisible;

/** Gets a recording's video and events, and hands them to its source. */
export interface RecordingLoader {
  /**
   * Called once the source has set its player hooks and state watchers, so a loader may deliver a
   * video or events straight away.
   */
  start(): Promise<void>;
  exitResult(): ClassResult | undefined;
  /** Events beyond those loaded are needed. */
  fetchData?(): void;
  /**
   * `position` is in seconds. `isJump` is true for a seek and false for ordinary playback, which
   * reports far more often.
   */
  onPosition?(position: number, isJump: boolean): void;
  onEnd?(): void;
  dispose?(): void;
}

/** Plays a recording: the video leads, and the timeline follows its position. */
export class RecordedSource implements ClassSource {
  readonly files: RecordedVideo;
  /** Where the full event file came from, for the class-ready metric. */
  classReadyEventMetaData: UnknownRecord = {};

  readonly #session: ClassSession;
  readonly #loader: RecordingLoader;
  /** Such a recording is only a video: its events are read at seeks, never played. */
  readonly #isLowLatency: boolean;
  /**
   * Null until the video view attaches. A seek before that only moves the clock, and the video
   * catches up when it loads.
   */
  #handle: VideoHandle | null = null;
  /**
   * What the timeline holds now. It changes only after a replacement has finished, whereas
   * `#isFullDataFetched` changes as soon as one begins.
   */
  #events: 'none' | 'partial' | 'full' = 'none';
  #isFullDataFetched = false;
  /** Where to start, in seconds. A link's position is used even near the end of the class. */
  #resume = { position: 0, isExact: false };
  /**
   * The target, in seconds, of a seek that waits for the full file. While it is set, the timeline
   * doesn't run and the buffering state stays on.
   */
  #pendingSeek: number | undefined;
  #lastSeekAt = 0;
  #isAway = false;
  /** Playback was interrupted by the background, a phone call or the like, not by the learner. */
  #playsOnReturn = false;
  /**
   * Set by the first progress report and never cleared, so the full-load event is sent once and
   * buffering before it doesn't bring up the controls.
   */
  #hasProgressed = false;
  #hasReachedEnd = false;
  /**
   * "Never" differs from "earlier" so that the notice about the lost picture appears only the
   * first time.
   */
  #audioOnly: 'never' | 'now' | 'earlier' = 'never';

  constructor(session: ClassSession, createLoader: (source: RecordedSource) => RecordingLoader) {
    this.#session = session;
    this.#isLowLatency = isLowLatencyClass(session.state);
    this.files = new RecordedVideo(session);
    // Runs last because the loader receives this source while it is still being built: `files` and
    // `watchTime` already work, but `#loader` isn't set yet.
    this.#loader = createLoader(this);
  }

  get isPausedByLearner(): boolean {
    const { screen, video } = this.#session.state;
    // An interrupted video is paused as well, so `#playsOnReturn` is what tells the learner's own
    // pause from it.
    return screen.hasClassLoaded && !video.isVideoPlaying && !this.#playsOnReturn;
  }

  get hasReachedEnd(): boolean {
    return this.#hasReachedEnd;
  }

  /** Where the class will start, in seconds. */
  get watchTime(): number {
    return this.#resume.position;
  }

  start(): Promise<void> {
    const session = this.#session;
    session.player.hooks = {
      isFullScreen: () => this.#isLowLatency || isFullScreenPlayerClass(session.state),
      isRound: () => session.props.isDoubtMode === true,
      // Only a partial timeline can run out early. The stop is then treated as a seek to the
      // current position, which resumes when the full file is in.
      onRunOut: () => this.#events === 'partial' && this.#awaitFullFile(session.clock.position),
    };
    EventSender.sendData(replayMetrics.DEFAULT_PLAYBACK_SPEED, session.state.screen.playbackSpeed);
    session.watch(({ video }) => video.isVideoPlaying, this.#onPlayingChange);
    session.watch(
      ({ video }) => video.isVideoBuffering,
      () => this.#hasProgressed && !this.#isCutOff && session.offerVideoControls(),
    );
    session.watch(({ screen }) => screen.hasInternet, this.#onConnectionChange);
    // A downloaded class can be playing by the time the server asks for an update.
    session.watch(({ screen }) => screen.isForceUpdateScreenVisible, this.#onInterruption);
    this.files.start();
    this.#showStatus();
    return this.#loader.start();
  }

  dispose(): void {
    this.#loader.dispose?.();
    VideoAnalytics.dispose();
  }

  exitResult(): ClassResult | undefined {
    return this.#loader.exitResult();
  }

  toggleVideo(): void {
    const { player, clock, state } = this.#session;
    this.files.toggle();
    // A centre's class changes its layout too, which a seek works out.
    if (state.screen.offlineVideoQuality !== null) player.seek(clock.time);
  }

  // Loading

  /** Has no effect once the class has started. */
  resumeAt(position: number, isExact = false): void {
    this.#resume = { position, isExact };
  }

  /** Replaces the timeline. `onFiled` runs before the class starts, so it can still choose where. */
  async parseEventsResponse(
    events: readonly unknown[],
    isFull: boolean,
    onFiled?: () => void,
  ): Promise<void> {
    const session = this.#session;
    // Once full events have been accepted, a first range that arrives late must not replace them.
    if (this.#isFullDataFetched || session.scope.isDisposed) return;
    // Set before the await so that calls overlapping with this one can see it.
    this.#isFullDataFetched = isFull;
    await session.timeline.replace(events);
    // If the full file came in while a first range was still being filed, the flag is now true and
    // the range's call stops here. Only the full file's call goes on to start the class.
    if (session.scope.isDisposed || this.#isFullDataFetched !== isFull) return;
    passMilestone('THENABLES_KEY_AFTER_DATA');

    const isFirst = this.#events === 'none';
    this.#events = isFull ? 'full' : 'partial';
    // Must precede the preloading and the start below, as both read the resume position that this
    // callback may change.
    onFiled?.();
    session.update({ shouldSyncChat: session.timeline.shouldSyncChat && !this.#isLowLatency });
    session.tracker.sendZelraEvent(replayTrackerEvents.CONNECTED);
    if (isFirst) {
      preloadSlideToBeDisplayed(session.timeline, this.watchTime * 1000, session.state.screen.imageQuality);
      session.player.seek(0);
      EventSender.sendData(replayMetrics.DATA_PROCESSED, '', {
        [MeasureFields.Measure1]: Date.now() - session.enteredAt,
        dataFileType: this.#events,
      });
    }
    if (isFull) session.store.dispatch(setIsReplayDataProcessed(true));
    // The parked seek is repeated now that every target counts as loaded, so this time it reaches
    // the video and clears `#pendingSeek`.
    if (isFull && this.#pendingSeek !== undefined) {
      session.store.dispatch(setIsVideoBuffering(false));
      this.seek(this.#pendingSeek);
    }
    this.#startWhenReady();
  }

  #startWhenReady(): void {
    const session = this.#session;
    const { video, screen } = session.state;
    // Both the video's load and the filing of events end here, and whichever comes last passes
    // this check. `hasClassLoaded` keeps a later quality change or the full file from starting the
    // class again.
    if (!screen.hasClassLoaded && video.hasVideoLoadedOnce && this.#events !== 'none') {
      const { position, isExact } = this.#resume;
      // Seeks before `hasClassLoaded` is set, so a low-latency class isn't played from within the
      // seek while the splash screen is still up.
      if (isExact || shouldSeekToWatchTime(position, video.videoDuration)) this.seek(position);
      session.update({ hasClassLoaded: true, isSeekable: true });
      session.when(
        ({ classData }) => classData.hasSplashScreenExited,
        () => this.#play(),
      );
    }
    this.#showStatus();
  }

  #showStatus(): void {
    const { screen, video } = this.#session.state;
    const { CONNECTION_STATE, LOADING_SLIDES, MULTIPLE_DEVICES, NO_INTERNET } = ERROR_STATUS;
    // These notices must stay until something else removes them, so a change of connection or
    // loading progress doesn't overwrite them.
    if (screen.showRetry || screen.errorStatus === MULTIPLE_DEVICES) return;
    const waitingFor = video.hasVideoLoadedOnce ? LOADING_SLIDES : CONNECTION_STATE;
    // A lost connection comes first, then a started class clears the notice. Before the start, the
    // notice names the video until it has loaded once, and the slides after that.
    const errorStatus = this.#isCutOff ? NO_INTERNET : screen.hasClassLoaded ? null : waitingFor;
    const connectionState = errorStatus === CONNECTION_STATE ? STATE.CONNECTING : null;
    this.#session.update({ errorStatus, connectionState });
  }

  // Playing and pausing

  get #isCutOff(): boolean {
    return !this.#session.state.screen.hasInternet && !this.#session.props.isDownloaded;
  }

  /** Plays now, or as soon as nothing stands in the way. */
  #play(): void {
    // Away, offline and forced-update states are remembered, and playback follows when they end. A
    // covered video is just left paused, without that promise.
    this.#playsOnReturn =
      this.#isAway || this.#isCutOff || this.#session.state.screen.isForceUpdateScreenVisible;
    if (!this.#playsOnReturn && !isCovered(this.#session.state)) this.#session.playVideo();
  }

  #interrupt(): void {
    // Keeps an earlier true value: when a phone call follows a move to the background, the video
    // is already paused, and a plain assignment would forget that it had been playing.
    this.#playsOnReturn ||= this.#session.state.video.isVideoPlaying;
    this.#session.pauseVideo();
  }

  readonly #onInterruption = (isInterrupted: boolean): void => {
    if (isInterrupted) this.#interrupt();
    else if (this.#playsOnReturn) this.#play();
  };

  /**
   * Sets the flag before reporting the interruption, because on return `#play` reads it and would
   * otherwise still find the learner away.
   */
  setAway(isAway: boolean): void {
    this.#isAway = isAway;
    this.#onInterruption(isAway);
  }

  readonly #onConnectionChange = (): void => {
    const session = this.#session;
    // Read before `#showStatus`, which replaces the notice and with it the only record that the
    // connection had been lost.
    const wasCutOff = session.state.screen.errorStatus === ERROR_STATUS.NO_INTERNET;
    this.#showStatus();
    if (this.#isCutOff) {
      this.#interrupt();
      // A paused video keeps its controls, which would cover the notice.
      if (!session.state.screen.isSeeking) session.hideVideoControls();
    } else if (wasCutOff && this.#events === 'none')
      session.showRetry(RETRY_MODAL_REASONS.ON_INTERNET_CLASS_NOT_LOADED);
    else if (this.#playsOnReturn) this.#play();
  };

  readonly #onPlayingChange = (isPlaying: boolean): void => {
    const { watchEvents, clock, state } = this.#session;
    // The video can start while the app is away. It is paused again but noted as playing, so it
    // continues on return.
    if (isPlaying && this.#isAway) {
      this.#interrupt();
      return;
    }
    if (isPlaying) this.#playsOnReturn = false;
    // Playing after the end starts over, and the seek also clears the ended state.
    if (isPlaying && state.screen.isRecordedVideoEnded) this.seek(0);
    this.#runLoop();
    if (isPlaying) {
      VideoAnalytics.instance.play(clock.position);
      watchEvents.onPlay();
    } else {
      VideoAnalytics.instance.pause();
      watchEvents.onPause();
    }
  };

  #runLoop(): void {
    const { player, state } = this.#session;
    // A parked seek stops the timeline even if the video plays, since the events for its position
    // aren't there yet.
    player.run(state.video.isVideoPlaying && !this.#isLowLatency && this.#pendingSeek === undefined);
  }

  // Seeking

  seek(target: number): void {
    const session = this.#session;
    if (session.scope.isDisposed) return;
    const { clock, player, timeline, state } = session;
    // The duration is 0 until the video loads, and then only the lower bound applies. With 3600
    // seconds known, 4000 becomes 3600 and -5 becomes 0; with no duration, 4000 stays.
    const position = Math.max(0, Math.min(target, state.video.videoDuration || target));
    // The clock moves first because the check below compares its time with that of the last loaded
    // event.
    clock.report(position);
    this.#notePosition(position, true);
    // With no events at all the limit falls back to 0, so the seek is parked. A low-latency class
    // goes on regardless, as it plays no events.
    const isLoaded = this.#events === 'full' || clock.time < (timeline.lastEventTime ?? 0);
    if (!isLoaded && !this.#isLowLatency) {
      this.#awaitFullFile(position);
      return;
    }
    if (this.#pendingSeek !== undefined) session.store.dispatch(setIsVideoBuffering(false));
    this.#pendingSeek = undefined;
    this.#seekVideo();
    session.update({ isSeeking: false, isAwaitingEvents: false, isRecordedVideoEnded: false });
    player.seek(clock.time);
    PlayerEventBus.send({ type: 'OnSeek', data: { position, isReplay: true } });
    if (this.#isLowLatency && state.screen.hasClassLoaded) this.#play();
    this.#runLoop();
  }

  #seekVideo(): void {
    this.#lastSeekAt = Date.now();
    bufferingOnSeek().start();
    // Uses the clock's position, which the caller must have set. `#lastSeekAt` is written first,
    // so reports that follow this call are already judged as coming after a seek.
    this.#handle?.seek(this.#session.clock.position);
  }

  /** Where the class resumes next time. A seek counts at once: the learner may leave before the video plays. */
  #notePosition(position: number, isJump = false): void {
    this.#session.watchEvents.updatePlayedTillTime(position * 1000);
    this.#loader.onPosition?.(position, isJump);
  }

  /**
   * Parks the seek without moving the video. `isSeeking` makes progress reports from the old
   * position be ignored, so they can't pull the clock back from the target. A second seek
   * meanwhile just replaces the target.
   */
  #awaitFullFile(position: number): void {
    this.#pendingSeek = position;
    this.#runLoop();
    this.#session.update({ isSeeking: true, isAwaitingEvents: true });
    this.#session.store.dispatch(setIsVideoBuffering(true));
    this.#loader.fetchData?.();
  }

  // The video's reports

  readonly video: VideoBinding = {
    attach: (handle) => {
      this.#handle = handle;
    },

    onLoad: ({ duration, width, height }) => {
      const { store, tracker, watchEvents, clock, scope } = this.#session;
      if (scope.isDisposed) return;
      tracker.sendZelraEvent(replayTrackerEvents.VIDEO_LOADED);
      VideoAnalytics.instance.loaded(height, width, -1);
      watchEvents.setVideoDuration(duration);
      // Another quality, or audio only, resumes where the last file stopped.
      if (clock.position > 0) this.#seekVideo();
      // The duration and the loaded flags must be stored before `#startWhenReady`, which uses them
      // to decide whether the class can start and whether to resume at the watch time.
      store.dispatch(setVideoDuration(duration));
      store.dispatch(setIsVideoLoaded(true));
      store.dispatch(setHasVideoLoadedOnce(true));
      this.#startWhenReady();
    },

    onProgress: ({ currentTime, width = 0, height = 0, bitrate = -1 }) => {
      const { state, tracker, watchEvents, clock, player, scope } = this.#session;
      if (scope.isDisposed) return;
      if (!this.#hasProgressed) tracker.sendZelraEvent(replayTrackerEvents.FULL_LOAD);
      this.#hasProgressed = true;
      const step = currentTime - clock.position;
      // After a seek from 100 to 600, a report of 101 half a second later is 499 seconds off and
      // is dropped. One of 600.4 is accepted, and after two seconds any distance is.
      const isStale =
        Date.now() - this.#lastSeekAt < SEEK_SETTLE.MILLISECONDS && Math.abs(step) > SEEK_SETTLE.SECONDS;
      if (isStale || state.screen.isSeeking || !state.video.isVideoLoaded || !state.screen.hasClassLoaded)
        return;

      // The first accepted report after a seek shows that the picture has arrived, which ends the
      // timing begun in `#seekVideo`.
      if (bufferingOnSeek().isProfileRunning) bufferingOnSeek().end();
      clock.report(currentTime);
      // A seek can land on an earlier key frame than the one asked for.
      if (step < -1) player.seek(clock.time);
      this.#trackAudioOnly(bitrate);
      // A paused video can still report, for example after a seek. That updates the clock but must
      // not count as watching.
      if (!state.video.isVideoPlaying) return;
      this.#notePosition(currentTime);
      watchEvents.startSendingWatchEvent();
      VideoAnalytics.instance.play(currentTime, true);
      if (height > 0) VideoAnalytics.instance.progress(height, width, bitrate);
    },

    onBuffer: (isBuffering) => {
      const { store, scope } = this.#session;
      // The video may have finished buffering while a parked seek still waits for events, so its
      // report alone can't clear the state.
      if (!scope.isDisposed)
        store.dispatch(setIsVideoBuffering(isBuffering || this.#pendingSeek !== undefined));
    },

    onEnd: () => {
      const session = this.#session;
      if (session.scope.isDisposed) return;
      this.#hasReachedEnd = true;
      session.pauseVideo();
      session.update({ isRecordedVideoEnded: true });
      session.showVideoControls();
      this.#loader.onEnd?.();
    },

    // Losing audio focus pauses like any interruption, and regaining it resumes only if the video
    // had been playing.
    onAudioFocusChange: (hasFocus) => this.#onInterruption(!hasFocus),

    onError: (message) => {
      const session = this.#session;
      const { isDownloaded = false } = session.props;
      if (session.scope.isDisposed) return;
      VideoAnalytics.instance.error(JSON.stringify(message));
      session.tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: 'video play fail', isDownloaded });
      // The next try plays the recording's files instead, if it has any.
      const { isHls } = this.files;
      // `RecordedVideo.open` reads this flag on the next attempt and avoids the stream if there is
      // something else to play.
      if (isHls) saveState('HAS_HLS_FAILED', true);
      if (isDownloaded) saveState('HAS_DOWNLOAD_FAILED', true);
      // A low-latency class changes file on the spot, with no prompt. `isHls` is false afterwards,
      // so a second failure goes on to the branches below instead of switching again.
      if (this.#isLowLatency && isHls) {
        this.files.switchToMp4();
        return;
      }
      session.pauseVideo();
      // The media server refuses the files of an archived class. Doubt clips aren't archived.
      if (message.endsWith(' 403') && session.player.kind !== 'doubt')
        session.update({ videoAccessDenied: true, errorStatus: null, isSplashScreenActive: false });
      else session.showRetry(RETRY_MODAL_REASONS.VIDEO_ERROR);
    },
  };

  #trackAudioOnly(bitrate: number): void {
    const { state, store } = this.#session;
    // The limit is inclusive: 72000 and 64000 count as sound only, and 96000 doesn't. A bitrate of
    // 0 or -1 is unknown and never hides the picture, nor does a low one while the learner has the
    // video off.
    const isAudioOnly =
      state.video.isVideoEnabled && this.files.isHls && bitrate > 0 && bitrate <= AUDIO_ONLY_BITRATE;
    // Reports come in often, so nothing is dispatched unless the state has changed.
    if (isAudioOnly === (this.#audioOnly === 'now')) return;
    if (this.#audioOnly === 'never') {
      showToast(VIDEO_AUTO_OFF, { duration: 'long', gravity: 'bottom', offset: { x: 25, y: 50 } });
    }
    this.#audioOnly = isAudioOnly ? 'now' : 'earlier';
    store.dispatch(setIsVideoViewHidden(isAudioOnly));
  }
}
