import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { DEFAULT_VIDEO_BUFFER_CONFIG } from '@kovani/class-player/constants/videoPresets';
import { EVENTS } from '@kovani/class-player/constants/wire';
import { type ConnectionState, JanusWrapper } from '@kovani/class-player/media/JanusWrapper';
import { readJanusData } from '@kovani/class-player/media/janusData';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import type { ClassResult } from '@kovani/class-player/session/classProps';
import type { ClassCall, ClassSource } from '@kovani/class-player/session/classSource';
import { ClassStates, type ScreenState } from '@kovani/class-player/store/slices/screen';
import { setIsVideoEnabled, setIsVideoHidden } from '@kovani/class-player/store/slices/video';
import { readClassEvent } from '@kovani/class-player/timeline/events';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import type { VideoBinding } from '@kovani/class-player/video/videoBinding';
import { readFlag, readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { checkFields } from '@kovani/platform/requiredFields';
import { checkForMissedEnd } from './checkForMissedEnd';
import { enterLiveClass, entryFor, type LiveEntry } from './liveEntry';
import { liveMetrics, liveTrackerEvents, liveTrackerProperties } from './liveEvents';
import { liveStatus } from './liveStatus';
import { Rewind } from './Rewind';
import { SlowLinks } from './SlowLinks';

const POOR_CONNECTION_MS = 10_000;
/** Most educators who drop out are soon back, so the whole class needn't ask the server at once. */
const EDUCATOR_RETURN_MS = 3000;
/** The server may take a while to end a class that its educator has left. */
const NEXT_CHECK_MS = 60_000;
/** The `author_type` of an educator who teaches without a canvas. */
const CAMERA_ONLY_AUTHOR = 1;

/** A class or a mentoring session that comes over the media gateway. */
export class LiveSource implements ClassSource {
  readonly video: VideoBinding;
  readonly call: ClassCall = {
    start: (callbacks) => this.#startRaiseHandCall(callbacks),
    end: () => {
      this.#janusWrapper?.endMultiplePublisherSession();
      this.#setOnCall(false);
    },
    setMuted: (isMuted) => this.#janusWrapper?.setMicrophoneMuted(isMuted),
  };

  readonly #session: ClassSession;
  readonly #entry: LiveEntry;
  readonly #rewind: Rewind;
  readonly #slowLinks = new SlowLinks();
  readonly #reported = new Set<string>();
  #janusData: UnknownRecord = {};
  #janusWrapper: JanusWrapper | undefined;
  #streamUrl: string | undefined;
  #currentBitRate: number | undefined;
  #isLiveDataProcessed = false;
  #isOnCall = false;
  #isAway = false;
  /** The learner's own choice, whatever the educator's camera does. */
  #wantsVideo = true;
  #waitingForEducatorTime: number | undefined;
  #stopPoorConnection: Stop | undefined;
  #stopEducatorCheck: Stop | undefined;
  #stopShowingClass: Stop | undefined;

  constructor(session: ClassSession) {
    this.#session = session;
    this.#entry = entryFor(session);
    this.#rewind = new Rewind(session);
    this.video = this.#rewind.hls;
  }

  async start(): Promise<void> {
    const session = this.#session;
    if (session.props.isLiveMentoring) session.store.dispatch(setIsVideoHidden(true));
    const data = await enterLiveClass(session, this.#entry);
    if (!data) return;
    this.#janusData = data;
    this.#update({
      connectionState: 'CONNECTING',
      isHlsClass: readText(data.hls_url) !== '',
      isCanvasStreaming: readFlag(data.use_canvas),
      isCanvasModeDisabled: readNumber(data.author_type) === CAMERA_ONLY_AUTHOR,
    });
    session.player.hooks = {
      enableVideo: () => this.#switchVideo(true),
      // The recording shows what the camera showed, and has no button for it.
      wantsVideo: () => this.#wantsVideo || session.state.screen.isScreenShared || this.#rewind.isOn,
      isFullScreen: () => session.state.classData.sessionType === 'LIVE_OFFLINE_CENTRE_CLASS',
    };
    if (session.state.screen.isHlsClass) this.#offerQualities();
    const wrapper = this.#connectJanus(data);
    this.#followStore();
    if (!this.#isAway) session.playVideo();
    if (this.#entry.join) this.#entry.join(this.call);
    else wrapper.start();
  }

  get isPausedByLearner(): boolean {
    const { isOn, hls } = this.#rewind;
    return (isOn || this.#session.state.screen.isHlsClass) && hls.isPausedByLearner;
  }

  pause(): void {
    this.#rewind.hls.pause();
  }

  seek(position: number): void {
    if (!this.#session.state.screen.isSeekable || this.#isOnCall) {
      this.#session.update({ isSeeking: false });
      return;
    }
    this.#janusWrapper?.changeDVRState(true);
    this.#rewind.seek(position);
  }

  goLive(): void {
    this.#returnToLive();
    if (!this.#isAway) this.#session.playVideo();
  }

  #returnToLive(): void {
    if (!this.#rewind.isOn) return;
    this.#rewind.leave();
    // The history is still coming, so none of it is news.
    if (!this.#isLiveDataProcessed) this.#session.player.hold();
    this.#janusWrapper?.changeDVRState(false);
    this.#showLiveVideo();
    this.#resume();
  }

  /** What the learner has paused stays so. */
  #resume(): void {
    if (!this.#isAway && !this.isPausedByLearner) this.#session.playVideo();
  }

  toggleVideo(isAutomatic = false): void {
    const isOn = !this.#session.state.video.isVideoEnabled;
    if (this.#switchVideo(isOn, isAutomatic)) this.#wantsVideo = isOn;
  }

  /** Returns whether the connection allowed it. */
  #switchVideo(isOn: boolean, isAutomatic = false): boolean {
    const { store, tracker } = this.#session;
    tracker.sendEvent(liveTrackerEvents.CAMERA_TOGGLE, {
      [MIXPANEL_PROPERTIES.VALUE]: isOn,
      [liveTrackerProperties.IS_AUTOMATIC]: isAutomatic,
    });
    if (!this.#janusWrapper?.isConnected()) return false;
    EventSender.sendData(liveMetrics.VIDEO_TOGGLE, { videoState: isOn ? 'On' : 'Off' });
    store.dispatch(setIsVideoEnabled(isOn));
    this.#session.update({ videoDisabledAuto: isAutomatic });
    return true;
  }

  setAway(isAway: boolean): void {
    this.#isAway = isAway;
    if (!isAway || this.#rewind.hls.uri) this.#rewind.hls.setAway(isAway);
    this.#resume();
    this.#janusWrapper?.setAway(isAway);
    this.#applySound();
  }

  exitResult(): ClassResult | undefined {
    return this.#entry.exitResult ? this.#entry.exitResult() : {};
  }

  dispose(): void {
    this.#entry.dispose?.();
    this.#rewind.dispose();
    this.#janusWrapper?.dispose();
  }

  /** Changes the screen together with the status that follows from it. */
  #update(changes: Partial<ScreenState> = {}): void {
    const screen = { ...this.#session.state.screen, ...changes };
    this.#session.update({ ...changes, errorStatus: liveStatus(screen, this.#isLiveDataProcessed) });
  }

  #reportOnce(event: string): void {
    if (!this.#reported.has(event)) this.#session.tracker.sendEvent(event);
    this.#reported.add(event);
  }

  #connectJanus(data: UnknownRecord): JanusWrapper {
    const session = this.#session;
    checkFields('media data', data, readJanusData);
    const wrapper = new JanusWrapper(
      readJanusData(data),
      session.tracker,
      () => session.state.screen.classStartTime,
    );
    this.#janusWrapper = wrapper;
    wrapper.addDataListener((event) => this.#onData(event));
    wrapper.addRemoteStreamListener((streamUrl) => {
      this.#streamUrl = streamUrl;
      this.#reportOnce(liveTrackerEvents.REMOTE_STREAM_FETCHED);
      this.#showLiveVideo();
    });
    wrapper.addRemoteCanvasStreamListener((canvasStreamUrl) => {
      this.#reportOnce(liveTrackerEvents.REMOTE_CANVAS_STREAM_FETCHED);
      session.update({ canvasStreamUrl });
    });
    wrapper.addConnectionListener((state) => this.#onConnection(state));
    wrapper.addRestoreChangeListener((isRestoring, isDownloading) => {
      if (!isRestoring) this.#onRestored();
      else if (isDownloading) this.#onMissedEvents();
    });
    wrapper.addResetListener(() => this.#onReset());
    wrapper.addMultiTabListener(() => {
      session.tracker.sendEvent(liveTrackerEvents.KICKED);
      this.#stopMedia();
    });
    wrapper.addSlowLinkListener(() => this.#onSlowLink());
    wrapper.setAway(this.#isAway);
    this.#applySound();
    return wrapper;
  }

  #followStore(): void {
    const session = this.#session;
    session.scope.add(session.player.onSeek(() => this.#rewind.isOn || this.#applyCamera()));
    session.watch(
      ({ screen }) => screen.hasInternet,
      (hasInternet) => {
        this.#update();
        // The offline card has paused the video.
        if (hasInternet) this.#resume();
      },
    );
    session.watch(
      ({ classData }) => classData.hasSplashScreenExited,
      () => this.#applySound(),
    );
    session.watch(
      ({ screen }) => screen.classStartTime,
      (time) => time && session.watchEvents.updateStartTime(time),
    );
    session.watch(
      ({ video }) => video.isVideoEnabled,
      (isOn) => this.#janusWrapper?.changeAudioVideoState(isOn, !this.#isOnCall),
    );
    session.when(
      ({ screen }) => screen.classState >= ClassStates.ENDED || screen.errorStatus === 'MULTIPLE_DEVICES',
      () => this.#stopMedia(),
    );
  }

  /** Closes the gateway, the microphone and the video for good. */
  #stopMedia(): void {
    this.#janusWrapper?.disconectJanus(true);
    this.#stopShowingClass?.();
    this.#rewind.stop();
    this.#session.update({ videoSource: null, canvasStreamUrl: null });
  }

  #applySound(): void {
    if (this.#isAway || !this.#session.state.classData.hasSplashScreenExited)
      this.#janusWrapper?.muteRemoteStream();
    else this.#janusWrapper?.unmuteRemoteStream();
  }

  /** A jump to the live edge passes over the events that switched the camera. */
  #applyCamera(): void {
    const { store, state } = this.#session;
    const { educatorCamOff, isScreenShared } = state.screen;
    store.dispatch(setIsVideoEnabled(isScreenShared || (this.#wantsVideo && !educatorCamOff)));
  }

  #offerQualities(): void {
    const { streams } = this.#session;
    streams.setForUseDefaults();
    streams.switchStream = ({ bitRate }) => {
      this.#currentBitRate = bitRate || undefined;
      this.#rewind.hls.reload({ maxBitRate: this.#currentBitRate });
    };
  }

  #showLiveVideo(): void {
    const { state, update } = this.#session;
    if (this.#rewind.isOn || state.screen.classState >= ClassStates.ENDED) return;
    const uri = readText(this.#janusData.hls_url);
    const streamUrl = this.#streamUrl;
    if (uri)
      this.#rewind.playStream({
        uri,
        bufferConfig: DEFAULT_VIDEO_BUFFER_CONFIG,
        maxBitRate: this.#currentBitRate,
      });
    else update({ videoSource: streamUrl ? { type: 'WEBRTC', streamUrl } : null });
  }

  #onData(raw: UnknownRecord): void {
    const { player, setClassEndState } = this.#session;
    const event = readClassEvent(raw, true);
    if (!event) return;
    player.receive(event);
    this.#reportOnce(liveTrackerEvents.DATA_FETCHED);
    // The end also counts for a learner who has rewound, or who finds it in the history.
    if (event.data.e === EVENTS.CLASS_END) setClassEndState();
  }

  #onConnection(connectionState: ConnectionState): void {
    const { state, tracker, watchEvents } = this.#session;
    if (connectionState === 'WAITING_FOR_EDUCATOR') this.#waitingForEducatorTime ??= Date.now();
    if (connectionState !== 'CONNECTED') {
      this.#update({ connectionState });
      // A class can also be called off while learners wait for its start.
      if (connectionState === 'WAITING_FOR_EDUCATOR')
        this.#checkMissingEducator(
          state.screen.classState === ClassStates.LIVE ? EDUCATOR_RETURN_MS : NEXT_CHECK_MS,
        );
      return;
    }
    const waited = this.#waitingForEducatorTime && {
      [liveTrackerProperties.WAITING_FOR_EDUCATOR_TIME]: Date.now() - this.#waitingForEducatorTime,
    };
    this.#waitingForEducatorTime = undefined;
    tracker.sendEvent(liveTrackerEvents.CONNECTED, { ...(waited || {}) });
    watchEvents.onConnected();
    this.#update({
      connectionState,
      showRetry: false,
      classState: state.screen.classState || ClassStates.LIVE,
    });
    if (state.screen.isHlsClass && !this.#rewind.hls.uri) this.#showLiveVideo();
    // A streamed canvas has no events to wait for.
    if (state.screen.isCanvasStreaming) this.#onRestored();
  }

  #checkMissingEducator(delay: number): void {
    const session = this.#session;
    this.#stopEducatorCheck?.();
    this.#stopEducatorCheck = session.scope.after(delay * (1 + Math.random()), () => {
      if (session.hasEnded || this.#janusWrapper?.state !== 'WAITING_FOR_EDUCATOR') return;
      void checkForMissedEnd(session, delay);
      this.#checkMissingEducator(NEXT_CHECK_MS);
    });
  }

  #onReset(): void {
    const { player, timeline } = this.#session;
    if (!this.#rewind.isOn) this.#rewind.withdraw();
    this.#stopShowingClass?.();
    this.#isLiveDataProcessed = false;
    player.hold();
    timeline.reset();
    this.#update();
  }

  /** After a new connection, the class jumps over what was missed. A learner who has rewound stays there. */
  #onMissedEvents(): void {
    if (this.#rewind.isOn) return;
    this.#isLiveDataProcessed = false;
    this.#session.player.hold();
    this.#update();
  }

  /** Also called after a gap was filled; those events were applied as they came. */
  #onRestored(): void {
    const session = this.#session;
    session.update({ imageQuality: this.#slowLinks.imageQuality() });
    if (this.#isLiveDataProcessed) return;
    this.#isLiveDataProcessed = true;
    if (this.#rewind.isOn) {
      session.player.seek(session.clock.time);
      this.#update();
      return;
    }
    session.player.follow();
    // Not deferred with the rest: a failure in between must keep its dialog.
    if (session.state.screen.showRetry) this.#update({ showRetry: false });
    // A lot of work starts once the class has loaded; together with the jump, it would freeze a cheap phone.
    this.#stopShowingClass = session.scope.after(0, () => this.#showClass());
  }

  #showClass(): void {
    const session = this.#session;
    if (!session.state.screen.hasClassLoaded) EventSender.sendData(liveMetrics.DATA_PROCESSED);
    this.#update({ hasClassLoaded: true });
    if (!session.props.isLiveMentoring) this.#rewind.offer();
  }

  #onSlowLink(): void {
    const { state, scope, tracker, update } = this.#session;
    const { isHlsClass, isCanvasModeDisabled, isScreenShared } = state.screen;
    const isVideoOptional = !isHlsClass && !isCanvasModeDisabled && !isScreenShared && !this.#rewind.isOn;
    const { isPoorConnection, shouldDropVideo } = this.#slowLinks.report(
      isVideoOptional && state.video.isVideoEnabled,
    );
    tracker.sendEvent(liveTrackerEvents.SLOW_LINK);
    if (shouldDropVideo) this.toggleVideo(true);
    if (!isPoorConnection) return;
    update({ isPoorConnection });
    this.#stopPoorConnection?.();
    this.#stopPoorConnection = scope.after(POOR_CONNECTION_MS, () => update({ isPoorConnection: false }));
  }

  /** The call brings the educator's voice, so the broadcast's would be an echo. */
  #setOnCall(isOnCall: boolean): void {
    this.#isOnCall = isOnCall;
    this.#janusWrapper?.changeAudioState(!isOnCall);
    this.#rewind.hls.setSilent(isOnCall);
  }

  #startRaiseHandCall({ onTalking, ...callbacks }: Parameters<ClassCall['start']>[0]): void {
    const { state, scope, props } = this.#session;
    const { learnerFeedId } = state.app;
    const isPrimaryConnection = props.isLiveMentoring === true;
    const { onFailure } = callbacks;
    if (!this.#janusWrapper || learnerFeedId === null) {
      scope.after(0, onFailure);
      return;
    }
    this.goLive();
    this.#setOnCall(true);
    // The learner may have turned to another page meanwhile. Once connected, `OwnHand` unmutes one who hasn't.
    if (!isPrimaryConnection) this.#janusWrapper.setMicrophoneMuted(true);
    this.#janusWrapper.startMultiplePublisherSession(learnerFeedId, {
      requestVideo: false,
      requestData: isPrimaryConnection,
      isPrimaryConnection,
      callbacks: {
        ...callbacks,
        onTalking: (isTalking, feed) => feed === readText(this.#janusData.feed) && onTalking?.(isTalking),
      },
    });
    EventSender.sendData(liveMetrics.START_MULTIPLE_PUBLISHER_SESSION);
  }
}
