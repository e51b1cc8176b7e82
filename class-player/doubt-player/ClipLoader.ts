/*
 * Loads the files of one recorded solution clip, hands them to the replay source and fetches the
 * next clip ahead of time. A start goes through the domain config, the meta file that opens the
 * video, and the event file that is parsed before the splash closes. Meta and events are kept as a
 * pair in a cache shared by successive loaders, so a cached clip skips both downloads but still
 * opens its video and parses its events. Since the player may be gone after any wait, the session
 * scope is checked before results are applied.
 */
import { MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { replayMetrics } from '@kovani/class-player/analytics/names/replayNames';
import { RETRY_MODAL_REASONS } from '@kovani/class-player/constants/codes';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import type { RecordedSource, RecordingLoader } from '@kovani/class-player/replay/RecordedSource';
import {
  fetchEventFile,
  fetchJsonFile,
  getDataUrl,
  LoadStep,
  passMilestone,
} from '@kovani/class-player/replay/recordingFiles';
import { type RecordingMeta, readRecordingMeta } from '@kovani/class-player/replay/recordingMeta';
import { fetchDomainConfig, measureStart, noteFileOrigin } from '@kovani/class-player/replay/recordingStart';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import type { ClassResult } from '@kovani/class-player/session/classProps';
import { setOfficialVideoMode } from '@kovani/class-player/session/classToken';
import { resetState } from '@kovani/class-player/storage/persistentState';
import {
  closeSplashScreen,
  setIsQuestionsListBSVisible,
} from '@kovani/class-player/store/slices/doubtsPlayer';
import { readFlag, readOptionalNumber, readText } from '@kovani/platform/read';
import { sendSolutionViewed } from './doubtAnalytics';
import {
  fetchDoubtBrowseExerciseData,
  fetchFeedbackOptions,
  fetchOtherDoubtSolutions,
  isDoubtBrowse,
  reportFailure,
} from './doubtPlayerActions';
import { LRUCache } from './LRUCache';

/**
 * Both parts are stored together, so a cache hit can go straight to playing without a second
 * lookup.
 */
interface ClipFiles {
  readonly meta: RecordingMeta;
  readonly events: readonly unknown[];
}

/** The last clips of the running doubt session. */
export const clipCache = new LRUCache<ClipFiles>();

/** The educator is shown in a small circle. */
const OUTPUT_240 = '240p';

const fetchMeta = async (lessonId: string) =>
  readRecordingMeta(await fetchJsonFile(getUrl('META_FILE_URL', lessonId)));

/** Loads one solution clip, from the cache if it can, and then the clip after it. */
export class ClipLoader implements RecordingLoader {
  readonly #session: ClassSession;
  readonly #source: RecordedSource;
  readonly #lessonId: string;

  constructor(session: ClassSession, source: RecordedSource) {
    this.#session = session;
    this.#source = source;
    // Taken once from the store, so the steps after each await stay with this clip even if the
    // store has moved on to another.
    this.#lessonId = session.state.doubtsPlayer.lessonId;
  }

  async start(): Promise<void> {
    const session = this.#session;
    const { dispatch } = session.store;
    resetState('VIDEO_PROGRESS');
    session.timeline.configure({ version: readOptionalNumber(session.props.version) });
    dispatch(setOfficialVideoMode(VideoModes.CIRCLE));
    measureStart(session, this.#source);
    // Registered before the first await, so the wait for the class to load is already in place
    // while this clip is fetched. A solution index below zero holds the prefetch back.
    session.when(
      ({ screen, doubtsPlayer }) => screen.hasClassLoaded && doubtsPlayer.currentSolutionIndex >= 0,
      () => this.#fetchNextSolutionsMetaAndData(),
    );

    const { isDomainConfigFetched } = session.state.doubtsPlayer;
    // A falsy result of the config fetch ends the start here, before any clip file is requested.
    if (!isDomainConfigFetched && !(await dispatch(fetchDomainConfig(session)))) return;
    passMilestone('THENABLES_KEY_REPLAY_TOKEN');
    const cached = clipCache.get(this.#lessonId);
    // A cached meta saves the request, but the video still has to be opened for this source. An
    // undefined result means that opening failed or the session ended, and nothing more is loaded.
    const meta = await this.#openVideo(cached?.meta);
    if (meta) await (cached ? this.#play(cached.events) : this.#fetchData(meta));
  }

  /**
   * Shared by the cached and the downloaded path. The splash closes after the events are parsed,
   * so the learner does not see a board that is still being filled.
   */
  async #play(events: readonly unknown[]): Promise<void> {
    const session = this.#session;
    const { dispatch } = session.store;
    if (session.scope.isDisposed) return;
    dispatch(fetchFeedbackOptions());
    dispatch(isDoubtBrowse(session.state) ? fetchDoubtBrowseExerciseData() : fetchOtherDoubtSolutions());
    await this.#source.parseEventsResponse(events, true);
    dispatch(closeSplashScreen());
  }

  /**
   * Opens the list of questions when a browsed clip ends. A missing or empty solution list leaves
   * the screen as it is.
   */
  onEnd(): void {
    const { state, store } = this.#session;
    if (isDoubtBrowse(state) && state.doubtsPlayer.doubtSolutions?.length) {
      store.dispatch(setIsQuestionsListBSVisible(true));
    }
  }

  /**
   * Collecting the result also sends the solution viewed event, so each call counts as one more
   * view. Browsing gives no fields back, while an asked doubt returns its feedback state.
   */
  exitResult(): ClassResult {
    const { state, sessionTime } = this.#session;
    const { feedback, shouldAskForFeedback } = state.doubtsPlayer.lessonData;
    sendSolutionViewed(state, sessionTime);
    if (isDoubtBrowse(state)) return {};
    return {
      feedback: readText(feedback),
      shouldAskForFeedback: readFlag(shouldAskForFeedback),
      origin: 'ASK_A_DOUBT',
      action: '',
    };
  }

  async #openVideo(cached: RecordingMeta | undefined): Promise<RecordingMeta | undefined> {
    const session = this.#session;
    const lessonId = this.#lessonId;
    const url = getUrl('META_FILE_URL', lessonId);
    const step = new LoadStep(session.tracker, { url }, 'THENABLES_KEY_AFTER_META');
    try {
      const meta = cached ?? (await fetchMeta(lessonId));
      // The session may have ended during the download, and opening a video for it would be
      // wasted. This is not a failure, so no retry is offered.
      if (session.scope.isDisposed) return undefined;
      const isMp4Disabled = meta.raw.is_mp4_disabled_globally === 1;
      // A meta file without a usable video is thrown into the same catch as a failed download, so
      // both end in the retry dialog.
      if (!this.#source.files.open(meta, { lessonId, isMp4Disabled, videoQuality: OUTPUT_240 })) {
        throw new Error('The meta file names no video');
      }
      step.report(replayMetrics.META_DOWNLOADED);
      return meta;
    } catch (error) {
      step.reportFailure(replayMetrics.META_DOWNLOAD_FAILURE, 'Meta url fail - ', error);
      session.showRetry(RETRY_MODAL_REASONS.META_FAIL);
      return undefined;
    }
  }

  async #fetchData(meta: RecordingMeta): Promise<void> {
    const url = getDataUrl(this.#lessonId, meta.fullDataFileName);
    const step = new LoadStep(this.#session.tracker, { url, dataFileUrl: url });
    try {
      const { events, origin } = await fetchEventFile(url);
      // Stored before the scope check on purpose: a clip the learner has already left is then
      // ready when they come back to it.
      clipCache.set(this.#lessonId, { meta, events });
      if (this.#session.scope.isDisposed) return;
      // Taken before parsing, to split the total in two. If 800 ms have passed here and 1100 ms at
      // the report, the download counts 800 and the processing 300.
      const downloadTime = step.elapsed;
      noteFileOrigin(this.#source, origin);
      await this.#play(events);
      step.report(
        replayMetrics.FULL_DATA_DOWNLOAD,
        { postFetchDataProcessTime: step.elapsed - downloadTime },
        { [MeasureFields.Measure1]: downloadTime, ...origin },
      );
    } catch (error) {
      // Playing happens inside the try as well, so an error while parsing the events leads to the
      // same retry as a failed download.
      step.reportFailure(replayMetrics.FULL_DATA_DOWNLOAD_FAILURE, 'Data api fail - ', error);
      this.#session.showRetry(RETRY_MODAL_REASONS.FULL_DATA_FAIL);
    }
  }

  /** Not cancelled by a clip switch, because the next player needs the result. */
  async #fetchNextSolutionsMetaAndData(): Promise<void> {
    const { state } = this.#session;
    const { doubtSolutions, currentSolutionIndex } = state.doubtsPlayer;
    // Past the last solution the lookup gives undefined. With three solutions and index 2 it reads
    // entry 3, finds nothing, and the method stops.
    const lessonId = doubtSolutions?.[currentSolutionIndex + 1]?.lessonUid;
    if (!lessonId || !isDoubtBrowse(state) || clipCache.has(lessonId)) return;
    // Declared outside the try so that the catch can tell the steps apart: still undefined means
    // the meta file failed, otherwise the event file did. Neither case shows a retry, since the
    // current clip is unaffected.
    let meta: RecordingMeta | undefined;
    try {
      meta = await fetchMeta(lessonId);
      const { events } = await fetchEventFile(getDataUrl(lessonId, meta.fullDataFileName));
      clipCache.set(lessonId, { meta, events });
    } catch (error) {
      reportFailure(
        meta ? 'NEXT_SOLUTION_DATA_DOWNLOAD_FAILED' : 'NEXT_SOLUTION_META_DOWNLOAD_FAILED',
        error,
      );
    }
  }
}
