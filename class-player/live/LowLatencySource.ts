import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { RETRY_MODAL_REASONS } from '@kovani/class-player/constants/codes';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { LLHLS_VIDEO_BUFFER_CONFIG } from '@kovani/class-player/constants/videoPresets';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import type { ClassResult } from '@kovani/class-player/session/classProps';
import type { ClassSource } from '@kovani/class-player/session/classSource';
import { ClassStates, type ScreenState } from '@kovani/class-player/store/slices/screen';
import {
  setDefaultVideoMode,
  setIsVideoEnabled,
  setVideoDuration,
  setVideoMode,
} from '@kovani/class-player/store/slices/video';
import { readNumber, readPath, readText } from '@kovani/platform/read';
import { HlsPlayback, toSeekTarget } from './HlsPlayback';
import { enterLiveClass, entryFor } from './liveEntry';
import { liveMetrics } from './liveEvents';
import { liveStatus } from './liveStatus';
import { fetchPlaylist } from './playlist';
import { sendDVRSwitchEvent } from './Rewind';

const STATE_POLL_MS = 5000;
const PLAYLIST_RETRY_MS = 5000;
/** Playback within this many seconds of the edge counts as live. */
const LIVE_RANGE = 20;
/** Going live stops this many seconds short of the edge, where the player would starve. */
const EDGE_MARGIN = 4;

/** A live class that is only a low-latency HLS stream: no gateway, no canvas. */
export class LowLatencySource implements ClassSource {
  readonly video: HlsPlayback;
  /** This class has no play button. */
  readonly isPausedByLearner = false;
  readonly #session: ClassSession;
  #liveDuration = 0;
  #isAway = false;

  constructor(session: ClassSession) {
    this.#session = session;
    this.video = new HlsPlayback(session, {
      onProgress: (currentTime, seekableDuration) => this.#onHlsProgress(currentTime, seekableDuration),
      resumeAt: () =>
        this.#liveDuration === 0 || session.state.screen.showLiveTag ? undefined : session.clock.position,
      onEnd: session.setClassEndState,
    });
  }

  async start(): Promise<void> {
    const session = this.#session;
    const data = await enterLiveClass(session, entryFor(session));
    if (!data) return;
    const uri = readText(readPath(data, 'llhls.urls.0'));
    session.watch(
      ({ screen }) => screen.hasInternet,
      (hasInternet) => {
        this.#update();
        // The offline card has paused the video, and there is no play button.
        if (hasInternet && !this.#isAway && this.video.uri) session.playVideo();
      },
    );
    session.when(
      ({ screen }) => screen.classState >= ClassStates.ENDED || screen.errorStatus === 'MULTIPLE_DEVICES',
      () => {
        this.video.stop();
        session.update({ videoSource: null });
      },
    );
    if (session.state.screen.classState === ClassStates.LIVE) this.#initLLHlsStream(uri);
    else this.#startPollingForClassState(uri);
  }

  seek(target: number): void {
    const position = toSeekTarget(Math.min(target, this.#liveDuration - EDGE_MARGIN));
    this.video.seek(position);
    this.#onHlsProgress(position, this.#liveDuration);
    this.#session.playVideo();
  }

  goLive(): void {
    if (this.video.uri) this.seek(this.#liveDuration);
  }

  toggleVideo(): void {
    this.#session.store.dispatch(setIsVideoEnabled(!this.#session.state.video.isVideoEnabled));
  }

  /** Always resumes. */
  setAway(isAway: boolean): void {
    this.#isAway = isAway;
    this.video.setAway(isAway);
    if (!isAway && this.video.uri) this.#session.playVideo();
  }

  exitResult(): ClassResult {
    return {};
  }

  /** Its timers end with the session's scope. */
  dispose(): void {}

  #update(changes: Partial<ScreenState> = {}): void {
    const screen = { ...this.#session.state.screen, ...changes };
    this.#session.update({ ...changes, errorStatus: liveStatus(screen, true) });
  }

  #startPollingForClassState(uri: string): void {
    const { scope, props } = this.#session;
    scope.after(STATE_POLL_MS, async () => {
      const url = getUrl('EDUCATOR_STATE_URL', readText(props.lessonData.uid));
      const headers = {
        'Content-Type': 'application/json',
        ...(props.accessToken && { Authorization: `Bearer ${props.accessToken}` }),
      };
      const state = await PlayerFetchClient.fetch(url, { headers })
        .then(async (response) => (response.ok ? readNumber(readPath(await response.json(), 'state')) : 0))
        .catch(() => 0);
      if (scope.isDisposed || this.#session.state.screen.classState >= ClassStates.ENDED) return;
      if (state === ClassStates.LIVE) this.#initLLHlsStream(uri);
      else if (state >= ClassStates.ENDED) this.#session.setClassEndState();
      else this.#startPollingForClassState(uri);
    });
  }

  #initLLHlsStream(uri: string): void {
    const session = this.#session;
    if (!uri) {
      session.showRetry(RETRY_MODAL_REASONS.DATA_FAIL);
      return;
    }
    session.store.dispatch(setDefaultVideoMode(VideoModes.FULLSCREEN));
    session.store.dispatch(setVideoMode(VideoModes.FULLSCREEN));
    sendDVRSwitchEvent(session, true);
    this.#update({ classState: ClassStates.LIVE, connectionState: 'CONNECTING', isHlsClass: true });
    this.video.load({ uri, bufferConfig: LLHLS_VIDEO_BUFFER_CONFIG });
    if (!this.#isAway) session.playVideo();
    this.#parsellHlsFile(uri);
  }

  async #parsellHlsFile(uri: string): Promise<void> {
    const { scope, streams, update } = this.#session;
    const playlist = await fetchPlaylist(uri).catch(() => undefined);
    if (scope.isDisposed) return;
    if (!playlist) {
      scope.after(PLAYLIST_RETRY_MS, () => this.#parsellHlsFile(uri));
      return;
    }
    streams.generateLLhlsVideoStream(playlist.variants.flatMap(({ height }) => height ?? []));
    streams.setLlhlsVideoStreams();
    streams.switchStream = ({ quality }) =>
      update({ selectedVideoHeight: Number.parseInt(quality, 10) || null });
  }

  #onHlsProgress(currentTime: number, seekableDuration: number): void {
    const { state, store, clock, update, offerVideoControls } = this.#session;
    if (!state.screen.hasClassLoaded) {
      EventSender.sendData(liveMetrics.DATA_PROCESSED);
      this.#update({
        hasClassLoaded: true,
        isSeekable: true,
        connectionState: 'CONNECTED',
        showRetry: false,
      });
      offerVideoControls();
    }
    this.#liveDuration = Math.max(this.#liveDuration, seekableDuration);
    const duration = Math.floor(this.#liveDuration);
    const showLiveTag = this.#liveDuration - currentTime < LIVE_RANGE;
    if (duration !== state.video.videoDuration) store.dispatch(setVideoDuration(duration));
    if (showLiveTag !== state.screen.showLiveTag) update({ showLiveTag });
    clock.report(currentTime);
  }
}
