/*
 * Gets a recording's events from the network or from the host's download, and hands them to the
 * source that plays them. Online, a short first range may go first so that the class can start
 * early; the full file is requested beside it, after it fails, or when the source asks for it.
 * Both network files go through one parse step, which also reports the time spent. A position that
 * the class was opened for is applied only with the full events. Results that arrive after the
 * session is disposed are dropped.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import {
  replayMetrics,
  replayTrackerEvents,
  replayTrackerProperties,
} from '@kovani/class-player/analytics/names/replayNames';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { RETRY_MODAL_REASONS } from '@kovani/class-player/constants/codes';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { getState, saveState } from '@kovani/class-player/storage/persistentState';
import { readEventFile } from '@kovani/class-player/timeline/readEventFile';
import { activity, liveClass } from '@kovani/platform/host';
import { readOptionalNumber, readOptionalText } from '@kovani/platform/read';
import type { RecordedSource } from './RecordedSource';
import { type FileOrigin, fetchEventFile, getDataUrl, LoadStep } from './recordingFiles';
import { type RecordingMeta, startsInFirstRange } from './recordingMeta';
import { noteFileOrigin } from './recordingStart';

const FAILURE = 'Data api fail - ';

/** Loads a recording's events: a small first range for a quick start, then the full file. */
export class EventFiles {
  #meta: RecordingMeta | undefined;
  /**
   * Stays set after a failure too, so one instance never requests the full file twice.
   */
  #isFetchingFullData = false;

  constructor(
    private readonly session: ClassSession,
    private readonly source: RecordedSource,
    private readonly lessonId: string,
  ) {}

  async fetch(meta: RecordingMeta, isParallel: boolean): Promise<void> {
    this.#meta = meta;
    // A linked position may lie beyond the first range, so a link skips the range and goes
    // straight to the full file.
    const { slideUid, orderId } = this.#linkedPlace();
    const isLinked = slideUid !== undefined || orderId !== undefined;
    const range = !isLinked && startsInFirstRange(meta, this.source.watchTime) ? meta.firstRange : undefined;
    // With a range and no parallel loading, the full file waits until the range fails or the
    // source calls `fetchData`. Without a range it is requested whatever `isParallel` says.
    await Promise.all([
      range && this.#fetchFirstRangeData(range.path),
      (!range || isParallel) && this.fetchData(),
    ]);
  }

  /** Requests the full file, once. */
  async fetchData(): Promise<void> {
    // The flag is set before the first await, so a parallel start, a failed range and a seek can
    // all call this and still share one request.
    if (!this.#meta || this.#isFetchingFullData) return;
    this.#isFetchingFullData = true;
    const { session } = this;
    const url = getDataUrl(this.lessonId, this.#meta.fullDataFileName);
    const step = new LoadStep(session.tracker, { url, dataFileUrl: url });
    try {
      const { events, origin } = await fetchEventFile(url, session.scope);
      // The session can end during the download; the learner must then get neither events nor a
      // retry prompt.
      if (session.scope.isDisposed) return;
      noteFileOrigin(this.source, origin);
      await this.#parse(events, true, step, origin);
    } catch (error) {
      if (session.scope.isDisposed) return;
      step.reportFailure(replayMetrics.FULL_DATA_DOWNLOAD_FAILURE, FAILURE, error);
      session.pauseVideo();
      session.showRetry(RETRY_MODAL_REASONS.FULL_DATA_FAIL);
    }
  }

  async #fetchFirstRangeData(path: string): Promise<void> {
    const { scope } = this.session;
    const url = getDataUrl(this.lessonId, path);
    const step = new LoadStep(this.session.tracker, { url });
    try {
      const { events, origin } = await fetchEventFile(url, scope);
      if (scope.isDisposed) return;
      this.#track(replayTrackerEvents.ONLINE_AFTER_META, step);
      await this.#parse(events, false, step, origin);
      this.#track(replayTrackerEvents.ONLINE_AFTER_PARSING_META, step);
    } catch (error) {
      if (scope.isDisposed) return;
      step.reportFailure(replayMetrics.DATA_DOWNLOAD_FAILURE, FAILURE, error);
      // The range is only a shortcut, so its failure shows no prompt by itself. If the full file
      // is already on its way, this call returns at once.
      await this.fetchData();
    }
  }

  /** The host keeps a download's events encrypted and hands them over in pieces. */
  async readDownloaded(lessonUid: string): Promise<void> {
    const { session } = this;
    const step = new LoadStep(session.tracker, {});
    try {
      const pieces = await liveClass.getEventsData?.(lessonUid);
      if (session.scope.isDisposed) return;
      // A host without this method yields undefined through the optional call, which takes the
      // failure path below like an empty answer.
      if (!pieces) throw new Error('The host app gives no events');
      this.#track(replayTrackerEvents.OFFLINE_AFTER_META, step);
      // The phone's engine takes a hundred times as long for `join`.
      const text = pieces.reduce((start, piece) => start + piece, '');
      const events = await readEventFile(text, session.scope);
      if (session.scope.isDisposed) return;
      await this.source.parseEventsResponse(events, true, this.#goToLinkedPlace);
      this.#track(replayTrackerEvents.OFFLINE_AFTER_PARSING_META, step);
    } catch (error) {
      if (session.scope.isDisposed) return;
      // A syntax error counts as failed decryption and gets the host's own dialog, while other
      // errors go to the tracker. Both then mark the download as failed and offer a retry.
      if (error instanceof SyntaxError) {
        EventSender.sendData(replayMetrics.DOWNLOAD_DECRYPTION_FAIL);
        activity.showDialogDownloadIfDecryptionFails?.(lessonUid);
      } else {
        session.tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `${FAILURE}${error}` });
      }
      saveState('HAS_DOWNLOAD_FAILED', true);
      session.showRetry(RETRY_MODAL_REASONS.DATA_FAIL);
    }
  }

  async #parse(
    events: readonly unknown[],
    isFull: boolean,
    step: LoadStep,
    origin: FileOrigin,
  ): Promise<void> {
    // Read before parsing because `elapsed` keeps growing: 800 here and 1100 afterwards are
    // reported as 800 for the download and 300 for the processing.
    const downloadTime = step.elapsed;
    await this.source.parseEventsResponse(events, isFull, isFull ? this.#goToLinkedPlace : undefined);
    step.report(
      isFull ? replayMetrics.FULL_DATA_DOWNLOAD : replayMetrics.DATA_DOWNLOADED,
      { postFetchDataProcessTime: step.elapsed - downloadTime },
      { [MeasureFields.Measure1]: downloadTime, ...origin },
    );
  }

  /** The slide or note that the class was opened for. After a retry, the learner's last position wins. */
  #linkedPlace() {
    const { seekToSolutionOfDoubt, jumpToSyncEventId } = this.session.props;
    if (getState('VIDEO_PROGRESS')) return {};
    return {
      slideUid: readOptionalText(seekToSolutionOfDoubt),
      orderId: readOptionalNumber(jumpToSyncEventId),
    };
  }

  /** If the timeline lacks that position, the normal resume point applies. */
  readonly #goToLinkedPlace = (): void => {
    const { orderIds } = this.session;
    const { slideUid, orderId } = this.#linkedPlace();
    // A note's time is divided down to seconds, while a slide's is used as it comes. -1 marks a
    // missing link, so a note at 90000 gives 90 and wins over the slide, and 0 still counts as a
    // real position.
    const ofNote = orderId === undefined ? -1 : orderIds.getTimeStampFromOrderId(orderId) / 1000;
    const ofSlide = slideUid === undefined ? -1 : orderIds.getTimeStampFromSlideUid(slideUid);
    const position = ofNote >= 0 ? ofNote : ofSlide;
    if (position >= 0) this.source.resumeAt(position, true);
  };

  #track(event: string, { elapsed }: LoadStep): void {
    this.session.tracker.sendZelraEvent(event, {
      [replayTrackerProperties.CURRENT_EVENT_TIME_TAKEN]: String(elapsed),
    });
  }
}
