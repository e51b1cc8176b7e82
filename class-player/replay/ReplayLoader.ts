import { replayMetrics } from '@kovani/class-player/analytics/names/replayNames';
import {
  lessonTypes,
  segmentEventProperties,
  sourceTypes,
} from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { REPLAY_VIDEO_QUALITY, RETRY_MODAL_REASONS } from '@kovani/class-player/constants/codes';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { Persona } from '@kovani/class-player/constants/wire';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import {
  isFullScreenPlayerClass,
  isLowLatencyClass,
  isReplayClass,
} from '@kovani/class-player/session/classKind';
import type { ClassResult } from '@kovani/class-player/session/classProps';
import {
  applyClassToken,
  fetchClassToken,
  isRefusal,
  setOfficialVideoMode,
} from '@kovani/class-player/session/classToken';
import { passUpdateGate } from '@kovani/class-player/session/updateGate';
import { getState } from '@kovani/class-player/storage/persistentState';
import { setSessionType, setupReplayClass } from '@kovani/class-player/store/slices/classData';
import { setCanSetupSocket } from '@kovani/class-player/store/slices/replay';
import { setIsVideoEnabled, setIsVideoHidden } from '@kovani/class-player/store/slices/video';
import { getDefaultVideoMode } from '@kovani/class-player/video/videoModes';
import {
  isRecord,
  parseJson,
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields } from '@kovani/platform/requiredFields';
import { EventFiles } from './EventFiles';
import { LocalWatchTime } from './LocalWatchTime';
import { applyPlaybackRestriction, restorePlaybackRestriction } from './playbackRestriction';
import type { RecordedSource, RecordingLoader } from './RecordedSource';
import { fetchJsonFile, LoadStep, passMilestone } from './recordingFiles';
import { type RecordingMeta, readRecordingMeta } from './recordingMeta';
import { fetchDomainConfig, measureStart } from './recordingStart';
import { readChatSettings, readVideoOptions } from './replayToken';
import { setUpMux } from './setUpMux';

/** How long the full event file waits after the start, when it isn't loaded beside the first range. */
const FULL_FILE_DELAY = 3000;
/** Notes, handouts and chat of a downloaded class need the token, so it is asked for again. */
const TOKEN_RETRY_DELAY = 10_000;

/** Starts a recorded class: streamed, downloaded, or as the solution to a doubt. */
export class ReplayLoader implements RecordingLoader {
  readonly #session: ClassSession;
  readonly #source: RecordedSource;
  readonly #events: EventFiles;
  readonly #lessonUid: string;
  readonly #lessonId: string;
  #localWatchTime: LocalWatchTime | undefined;
  #isFetchingToken = false;
  #isTokenRefused = false;

  constructor(session: ClassSession, source: RecordedSource) {
    this.#session = session;
    this.#source = source;
    this.#lessonUid = readText(session.props.lessonData.uid);
    this.#lessonId = session.props.lessonId || this.#lessonUid;
    this.#events = new EventFiles(session, source, this.#lessonId);
  }

  async start(): Promise<void> {
    const { props, store, state, timeline } = this.#session;
    timeline.configure({ version: readOptionalNumber(props.version) });
    if (props.isDoubtMode) store.dispatch(setOfficialVideoMode(VideoModes.CIRCLE));
    if (state.classData.sessionType === 'REPLAY_QMV') store.dispatch(setIsVideoHidden(true));
    if (props.isLocal) this.#setUpLocalClass();
    measureStart(this.#session, this.#source);
    if (props.isDownloaded) await this.#startDownloaded();
    else if (props.isDoubtMode) await this.#startDoubtMode();
    else await this.#startStreamed();
  }

  fetchData(): void {
    this.#events.fetchData();
  }

  onPosition(position: number, isJump: boolean): void {
    this.#localWatchTime?.note(position);
    if (isJump) this.#localWatchTime?.save();
  }

  exitResult(): ClassResult | undefined {
    const { props, state } = this.#session;
    if (props.isDoubtMode || (props.isDownloaded && !state.screen.hasInternet)) return undefined;
    return {
      isPromotionalClass: state.screen.isPromotionalClass,
      isLiveClassEnded: this.#source.hasReachedEnd,
    };
  }

  dispose(): void {
    this.#localWatchTime?.save();
  }

  async #startStreamed(): Promise<void> {
    const session = this.#session;
    const token = await this.#fetchReplayToken();
    if (!token) {
      session.showRetry(RETRY_MODAL_REASONS.REPLAY_TOKEN_FAIL);
      const url = getUrl('REPLAY_TOKEN_URL', this.#lessonUid);
      if (!this.#isTokenRefused)
        session.openOnceAnswered(() => fetchClassToken(session, url).then(() => true, isRefusal));
      return;
    }
    this.#resumeAt(readNumber(token.watch_time));
    session.update({ isAudioHlsEnabled: readFlag(token.zrn_audio_only_hls_enabled) });
    setUpMux(session, token, this.#lessonId);
    await this.#stream(token);
  }

  async #startDoubtMode(): Promise<void> {
    this.#resumeAt(0);
    if (!(await this.#session.store.dispatch(fetchDomainConfig(this.#session)))) return;
    passMilestone('THENABLES_KEY_REPLAY_TOKEN');
    await this.#stream({});
  }

  /** The download plays without the token, which only adds notes, handouts and chat. */
  async #startDownloaded(): Promise<void> {
    const session = this.#session;
    const { metaData, basePath = '', isWebM, isDoubtMode } = session.props;
    this.#applyMeta(readRecordingMeta(parseJson(metaData) ?? metaData));
    passMilestone('THENABLES_KEY_REPLAY_TOKEN');
    const url = getUrl('META_FILE_URL', this.#lessonId);
    new LoadStep(session.tracker, { url }, 'THENABLES_KEY_AFTER_META').report(replayMetrics.META_DOWNLOADED);
    restorePlaybackRestriction(session);
    if (!isDoubtMode) {
      let cancelRetry = () => {};
      const fetchMissingToken = async () => {
        cancelRetry();
        if (session.token || !session.state.screen.hasInternet || this.#isFetchingToken) return;
        await this.#fetchReplayToken();
        if (!session.scope.isDisposed && !this.#isTokenRefused)
          cancelRetry = session.scope.after(TOKEN_RETRY_DELAY, fetchMissingToken);
      };
      fetchMissingToken();
      session.watch(({ screen }) => screen.hasInternet, fetchMissingToken);
    }
    this.#localWatchTime = new LocalWatchTime(session.props.userId ?? '', this.#lessonUid);
    session.onAway(() => this.#localWatchTime?.save());
    this.#resumeAt(await this.#localWatchTime.read());
    if (session.scope.isDisposed) return;
    this.#source.files.play(`${basePath}/output.${isWebM ? 'webm' : 'mp4'}`);
    await this.#events.readDownloaded(this.#lessonUid);
  }

  /** After a retry the class resumes where it failed, even close to its end. */
  #resumeAt(watchTime: number): void {
    const failedAt = getState('VIDEO_PROGRESS');
    this.#source.resumeAt(failedAt ?? watchTime, failedAt !== undefined);
  }

  /** Resolves with undefined on failure, and when the class has closed. */
  async #fetchReplayToken(): Promise<UnknownRecord | undefined> {
    if (this.#isFetchingToken) return undefined;
    const session = this.#session;
    const url = getUrl('REPLAY_TOKEN_URL', this.#lessonUid);
    const { isDownloaded = false } = session.props;
    const step = new LoadStep(session.tracker, { url, isDownloaded }, 'THENABLES_KEY_REPLAY_TOKEN');
    this.#isFetchingToken = true;
    const token = await fetchClassToken(session, url).catch((error: unknown) => {
      this.#isTokenRefused = isRefusal(error);
      if (!session.scope.isDisposed)
        step.reportFailure(replayMetrics.TOKEN_FETCH_FAILURE, 'Replay token fail - ', error);
    });
    this.#isFetchingToken = false;
    if (!token || session.scope.isDisposed) return undefined;
    step.report(replayMetrics.REPLAY_TOKEN_FETCHED);
    this.#applyToken(token);
    return token;
  }

  #applyToken(token: UnknownRecord): void {
    const session = this.#session;
    if (readFlag(token.is_offline) && !isLowLatencyClass(session.state)) {
      const isHigh = token.offline_class_quality !== 0;
      const { is_camera_flow_enabled: hasCameraFlow = null } = token;
      session.update({
        offlineVideoQuality: isHigh ? REPLAY_VIDEO_QUALITY.HIGH : REPLAY_VIDEO_QUALITY.LOW,
        isCameraFlowEnabled: hasCameraFlow === null ? null : readFlag(hasCameraFlow),
      });
      session.store.dispatch(setIsVideoEnabled(isHigh));
    }
    // The token's own events must already name the right kind of lesson.
    if (readRecordingMeta(token.meta_json).isRecordedContent) this.#enterRecordedContent();
    const isPromotionalClass = readFlag(token.is_promotional_class);
    const { isChatVisible, hasClassLoaded } = session.state.screen;
    session.update({
      isPromotionalClass,
      // A download can get its token while the learner watches: the sidebar mustn't open by itself then.
      isChatVisible:
        (isChatVisible || !hasClassLoaded) && !isPromotionalClass && isReplayClass(session.state),
    });
    session.update(readChatSettings(token, session.props.educatorId));
    applyPlaybackRestriction(session, token.restricted_devices);
    applyClassToken(session, token);
    this.#allowSocket();
  }

  /** The chat connects last, so that it takes no bandwidth from the start. */
  async #allowSocket(): Promise<void> {
    const session = this.#session;
    if (!(await passUpdateGate(session))) return;
    session.when(
      ({ screen }) => screen.hasClassLoaded,
      () => session.store.dispatch(setCanSetupSocket(true)),
    );
  }

  async #stream(token: UnknownRecord): Promise<void> {
    const session = this.#session;
    const url = getUrl('META_FILE_URL', this.#lessonId);
    const step = new LoadStep(session.tracker, { url }, 'THENABLES_KEY_AFTER_META');
    let meta: RecordingMeta;
    try {
      const embedded = isRecord(token.meta_json) ? token.meta_json : undefined;
      meta = readRecordingMeta(embedded ?? (await fetchJsonFile(url)));
      checkFields('recording meta', meta.raw, readRecordingMeta);
      if (session.scope.isDisposed) return;
      this.#applyMeta(meta);
      const isMp4Disabled = (embedded ? token : meta.raw).is_mp4_disabled_globally === 1;
      const options = { ...readVideoOptions(token), lessonId: this.#lessonId, isMp4Disabled };
      if (!this.#source.files.open(meta, options)) throw new Error('The meta file names no video');
    } catch (error) {
      if (session.scope.isDisposed) return;
      step.reportFailure(replayMetrics.META_DOWNLOAD_FAILURE, 'Meta url fail - ', error);
      session.showRetry(RETRY_MODAL_REASONS.META_FAIL);
      return;
    }
    step.report(replayMetrics.META_DOWNLOADED);
    session.when(
      ({ screen }) => screen.hasClassLoaded,
      () => session.scope.after(FULL_FILE_DELAY, () => this.fetchData()),
    );
    await this.#events.fetch(meta, readFlag(token.should_fetch_data_json_in_parallel ?? true));
  }

  #applyMeta(meta: RecordingMeta): void {
    const session = this.#session;
    const { dispatch } = session.store;
    if (meta.isRecordedContent) this.#enterRecordedContent();
    const isFullScreen = isLowLatencyClass(session.state) || isFullScreenPlayerClass(session.state);
    dispatch(setOfficialVideoMode(getDefaultVideoMode(meta.raw, session.props.isDoubtMode, isFullScreen)));
  }

  #enterRecordedContent(): void {
    const session = this.#session;
    session.store.dispatch(setSessionType('REPLAY_RECORDED_CONTENT'));
    session.update({ isChatVisible: false });
    SegmentEventManager.sourceType = sourceTypes.RECORDED_CONTENT;
    SegmentEventManager.updateStaticData({
      [segmentEventProperties.LESSON_TYPE]: lessonTypes.RECORDED_CONTENT,
    });
  }

  #setUpLocalClass(): void {
    const { props, store } = this.#session;
    const notes = readRecord(props.learnerNotes);
    store.dispatch(
      setupReplayClass({
        classId: '',
        chatRoomId: '',
        jwt: props.jwt,
        isNotesEnabledForUser: readFlag(notes.is_notes_enabled_for_user),
        noteAccessToken: readOptionalText(notes.note_access_token),
        persona: Persona.LEARNER,
        teachingAssistantExists: false,
      }),
    );
  }
}
