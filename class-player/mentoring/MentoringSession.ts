/*
 * Runs a one-to-one call from the microphone check to the result for the host. The room from
 * `fetchMediaData` goes to `onMediaData`, which stores the timing and starts a tick each second;
 * `join` then polls until the mentor is there and starts the call. The learner, the time limit and
 * a mentor who doesn't come all end a session through `#onEndLiveMentoringSession`, which submits
 * the recording and then closes the class or marks it as ended. What the screens show goes into
 * the store through `update`, while private fields hold what only the control flow needs.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { mentoringMetrics as METRICS } from '@kovani/class-player/analytics/names/mentoringNames';
import { APP_STATE, ERROR_STATUS, RETRY_MODAL_REASONS } from '@kovani/class-player/constants/codes';
import { SPLASH_SCREEN_TIME } from '@kovani/class-player/constants/limits';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import type { ClassResult, CloseOptions } from '@kovani/class-player/session/classProps';
import type { ClassCall } from '@kovani/class-player/session/classSource';
import { useClass } from '@kovani/class-player/session/useClass';
import { getPublisherData } from '@kovani/class-player/store/models/raiseHand';
import { type MentoringState, updateMentoring } from '@kovani/class-player/store/slices/mentoring';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { requestMicPermission } from '@kovani/platform/device/micPermission';
import { readFlag, readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { type EndSource, MentoringReport } from './MentoringReport';
import { cancelLater, hasRoomClosed, isQMVBothJoined, joinRoom, submitRecording } from './mentoringRoom';
import {
  type Booking,
  hasEnded,
  readBooking,
  readTiming,
  shouldForceClose,
  shouldShowTitleBar,
  timerState,
} from './rules';

const POLL_INTERVAL = 3000;
const CONNECTED_CARD_TIME = 2000;

/** What the host is asked to do after a free-trial session. */
type NextStep = 'START_FREE_TRIAL' | 'BOOK_NEW_SESSION';

/** A one-to-one call: joining the room, waiting for the mentor, the time limits and the end. */
class MentoringSession {
  readonly booking: Booking;
  readonly report: MentoringReport;
  #liveMentoringRoomUid = '';
  /**
   * Set when the first request to end the session goes out, and not reset. From then on, another
   * attempt to end is ignored and a close is let through at once.
   */
  #isEnding = false;
  /**
   * True only if going away has muted a microphone that was on, so that coming back doesn't unmute
   * a learner who had chosen silence.
   */
  #isMutedForAway = false;
  /**
   * Set by the first tick after the waiting phase. It allows feedback, and lets a missing mentor
   * count as a no-show.
   */
  #hasWaitEnded = false;
  /** The last thing that the server said about it. */
  #isMentorMissing = false;
  #isInExtraTime = false;
  #nextStep: NextStep | undefined;
  /** The close that the dialog asked about last, and the one that the learner confirmed. */
  #askedClose: CloseOptions = {};
  #confirmedClose: CloseOptions = {};
  /**
   * Resolves the pending wait in `#getMicrophone`. Before there is such a wait, calling it does
   * nothing.
   */
  #checkMicrophoneAgain: (() => void) | undefined;

  constructor(private readonly session: ClassSession) {
    this.booking = readBooking(session.props);
    this.report = new MentoringReport(session, this.booking);
  }

  /**
   * Late responses and timers may arrive after the session is disposed of, and their changes are
   * dropped here.
   */
  readonly update = (changes: Partial<MentoringState>): void => {
    if (!this.session.scope.isDisposed) this.session.store.dispatch(updateMentoring(changes));
  };

  /**
   * To be checked again after an `await`, since the session may have ended or been left in the
   * meantime.
   */
  get #isOver(): boolean {
    return this.#isEnding || this.session.scope.isDisposed || hasEnded(this.session.state);
  }

  // Joining

  async fetchMediaData(): Promise<UnknownRecord | undefined> {
    const { session } = this;
    // Comes before the first `await`, so that closing and returning from the settings already work
    // while the microphone is being asked for.
    this.#follow();
    await this.#getMicrophone();
    if (session.scope.isDisposed) return undefined;
    const room = await joinRoom(session.props);
    this.update({ publisher: readRecord(getPublisherData(room).user) });
    const state = readNumber(room.state);
    // Relies on the order of `ClassStates`: `ENDED` and the values above it mean that there is
    // nothing left to join. The class is then marked as ended, and the caller gets undefined
    // instead of a room.
    if (state < ClassStates.ENDED) return room;
    const isCancelled = state === ClassStates.CANCELLED;
    // Here the server itself reports the cancelled state, so no request is needed to confirm it.
    this.update({ isCancellationConfirmed: isCancelled });
    this.#markEnded(isCancelled);
    return undefined;
  }

  /** Stays pending until the learner allows the microphone. */
  async #getMicrophone(): Promise<void> {
    // Each refusal shows the modal again and waits for `checkMicrophoneAgain` before the next
    // request, so the loop doesn't spin. The caller has to check for disposal, which ends the loop
    // too.
    const { session } = this;
    while (!(await requestMicPermission()) && !session.scope.isDisposed) {
      this.update({ isMicrophoneMissing: true });
      session.closeSplashScreen();
      session.showMicrophoneAccessModal();
      await new Promise<void>((resolve) => {
        this.#checkMicrophoneAgain = resolve;
      });
    }
    this.update({ isMicrophoneMissing: false });
  }

  readonly checkMicrophoneAgain = (): void => this.#checkMicrophoneAgain?.();

  #follow(): void {
    const { session } = this;
    session.onReturnFromSettings(this.checkMicrophoneAgain);
    session.onAway((isAway) => {
      // Has to be read before the next line overwrites the flag. An unmuted learner who leaves
      // sets the flag and is muted; on return the flag gives `shouldUnmute`, and the microphone
      // opens again. For a learner who was muted already, the flag stays false and so does
      // `shouldUnmute`.
      const shouldUnmute = !isAway && this.#isMutedForAway;
      this.#isMutedForAway = isAway && !session.state.mentoring.isMuted;
      if (isAway || shouldUnmute) this.setMuted(isAway);
      // Applies a time limit that passed in the meantime, without waiting for the next second.
      if (!isAway) this.#tick();
    });
    session.watch(
      ({ screen, mentoring }) => screen.connectionState === 'CONNECTING' && mentoring.learnerConnectedOnCall,
      (isReconnecting) => {
        // Before the learner's first connection the condition can't be true, so connecting for the
        // first time isn't reported as reconnecting.
        if (!isReconnecting) return;
        this.update({ isEducatorTalking: false });
        this.report.sendConnectingStatusEvent();
      },
    );
    session.when(hasEnded, () => this.#onEnded());
    session.interceptClose((options) => {
      // A slow request to end the session must not keep the learner here.
      if (options.isConfirmed || this.#isEnding || shouldForceClose(session.state)) return false;
      // Kept with its `replaceBy`, so that a confirmed close still leads to the class that was
      // asked for. Returning true holds the close back until the learner answers.
      this.#askedClose = options;
      this.update({ showLeaveSessionDialog: true, isLeavingForClass: options.replaceBy !== undefined });
      return true;
    });
  }

  /**
   * The store must have the timing before `report.started`, which reads the planned start from it.
   * A duration of 600 and an extra time of 300 are passed on as 900 seconds in total.
   */
  onMediaData(room: UnknownRecord): void {
    const timing = readTiming(room);
    this.#liveMentoringRoomUid = readText(room.room_uid);
    this.update({ timing, liveMentoringPublisherJoined: readFlag(getPublisherData(room).joined) });
    this.report.started(timing.duration + timing.extraTime);
    this.session.scope.every(1000, () => this.#tick());
  }

  join(call: ClassCall): void {
    const { session } = this;
    const { scope, state, props, closeSplashScreen, enteredAt } = session;
    if (state.mentoring.liveMentoringPublisherJoined) {
      this.#startCall(call);
      return;
    }
    // The mentor may take minutes, and the waiting card says more than the splash.
    scope.after(Math.max(0, enteredAt + SPLASH_SCREEN_TIME.MIN - Date.now()), closeSplashScreen);
    // Plans the next request only after the last one is answered, so they don't overlap. True
    // starts the call, false ends the session if the wait was over, and undefined, an unknown
    // answer, only leads to another try after three seconds.
    const pollIsEducatorJoined = async () => {
      // Read before the request, so that an answer counts only if it was asked for after the wait.
      // With a limit of 180 seconds, a request sent at 179 and answered at 181 doesn't end the
      // session, but the next one can. Without a limit, the tick decides at the end of the
      // session.
      const isLate = this.#hasWaitEnded && Boolean(session.state.mentoring.timing?.maxWaitingTime);
      const hasJoined = await isQMVBothJoined(props, this.#liveMentoringRoomUid);
      if (this.#isOver) return;
      // An unknown answer leaves the last known one in place, and the timeout uses that.
      if (hasJoined !== undefined) this.#isMentorMissing = !hasJoined;
      if (hasJoined) this.#startCall(call);
      else if (hasJoined === false && isLate) this.#onNoShow();
      else scope.after(POLL_INTERVAL, pollIsEducatorJoined);
    };
    void pollIsEducatorJoined();
  }

  #startCall(call: ClassCall): void {
    const { session } = this;
    this.update({ liveMentoringPublisherJoined: true });
    // Passes on what the learner chose during the wait, before the call starts. Otherwise someone
    // who muted early could be heard.
    call.setMuted(session.state.mentoring.isMuted);
    call.start({
      onLearnerConnect: () => {
        // Only the first connection shows the card; the flag stays set for the rest of the
        // session.
        if (session.state.mentoring.learnerConnectedOnCall) return;
        this.update({
          learnerConnectedOnCall: true,
          showConnectedStateForQMVForSalesSession: this.booking.kind === 'sales',
        });
        session.scope.after(CONNECTED_CARD_TIME, () =>
          this.update({ showConnectedStateForQMVForSalesSession: false }),
        );
      },
      onFailure: () => {
        // A failure that arrives after the end must not put a retry dialog over the ending.
        if (this.#isOver) return;
        // Left open, the call's listening half would connect and take the retry dialog away.
        call.end();
        session.showRetry(RETRY_MODAL_REASONS.UNKNOWN);
      },
      onTalking: (isEducatorTalking) => this.update({ isEducatorTalking }),
      // Losing the mentor doesn't prove that the session is over, so the server is asked whether
      // the room has closed. If it hasn't, the session goes on.
      onEducatorDisconnect: () => {
        this.update({ isEducatorTalking: false });
        void this.#checkQMVRoomState();
      },
    });
  }

  async #checkQMVRoomState(): Promise<void> {
    if ((await hasRoomClosed(this.session.props)) && !this.#isOver) this.#markEnded(false);
  }

  /**
   * Works without a call too: the choice is then only stored, and `#startCall` applies it later.
   * Going away and coming back also pass through here.
   */
  readonly setMuted = (isMuted: boolean): void => {
    EventSender.sendData(METRICS.MUTE_ICON_CLICKED, isMuted ? 'MUTE' : 'UNMUTE');
    this.session.source.call?.setMuted(isMuted);
    this.update({ isMuted });
  };

  // Time limits

  #tick(): void {
    const { state, classClock } = this.session;
    const timer = timerState(state.mentoring.timing, classClock.now());
    const isShown = !state.screen.isSplashScreenActive && !state.screen.showRetry;
    // Sales sessions have no time limit here. For the others, the limits wait while the splash
    // screen or the retry dialog is showing.
    if (!timer || timer.phase === 'waiting' || !isShown || this.booking.kind === 'sales' || this.#isOver)
      return;
    // Runs once, on the first tick after the planned time. With 600 planned and 300 extra seconds,
    // a tick at 600 reports 300 left. A learner who joins after the end still triggers it, with 0.
    if (timer.phase !== 'planned' && !this.#isInExtraTime) {
      this.#isInExtraTime = true;
      this.report.sendBufferTimeStartedEvent(timer.timeRemaining);
    }
    if (timer.phase === 'over') {
      EventSender.sendData(METRICS.LM_SESSION_TIMEOUT);
      // Who comes only after the end can't tell whether the mentor was there.
      if (this.#hasWaitEnded && this.#isMentorMissing) this.#onNoShow();
      else void this.#onEndLiveMentoringSession('Session Timeout');
    } else if (!this.#hasWaitEnded) {
      // From now on, the next response without the mentor ends the session.
      this.#hasWaitEnded = true;
      // A session that ends during the waiting phase therefore asks for no feedback.
      this.update({ canShowLiveMentoringFeedback: true });
    }
  }

  #onNoShow(): void {
    EventSender.sendData(METRICS.LM_EDUCATOR_DIDNT_JOIN, {
      learnerConnectedOnCall: false,
      liveMentoringPublisherJoined: false,
    });
    void this.#onEndLiveMentoringSession('Educator No-show');
  }

  // Leaving

  /** The close button and the back key. */
  readonly onCloseLiveMentoringTitleBar = (): void => {
    // While the request to end is still running, a second press closes at once, because the
    // interceptor lets it pass.
    const { state, close } = this.session;
    if (!shouldShowTitleBar(state, this.booking)) return;
    if (this.#isEnding || shouldForceClose(state))
      EventSender.sendData(METRICS.LM_CLOSE_ICON_CLICKED, 'FORCE_CLOSED');
    close(this.#confirmedClose);
  };

  readonly leave = (nextStep?: NextStep): void => {
    this.#nextStep = nextStep;
    const isAnswer = this.session.state.mentoring.showLeaveSessionDialog;
    // The remembered close counts only if the dialog is open. Without the dialog, as on the card
    // after the end, an old `replaceBy` must not come back. `isConfirmed` keeps the interceptor
    // from asking again.
    this.#confirmedClose = { ...(isAnswer && this.#askedClose), isConfirmed: true };
    void this.#onEndLiveMentoringSession('Learner Ended');
  };

  async #onEndLiveMentoringSession(source: EndSource): Promise<void> {
    const { session } = this;
    // Has to be read before the dialog is hidden in the next line. If time runs out while the
    // learner is being asked, the end counts as 'Learner Ended'.
    const isLeaving = session.state.mentoring.showLeaveSessionDialog;
    this.update({ showLeaveSessionDialog: false });
    const isLive = session.state.screen.classState === ClassStates.LIVE;
    // The first end wins: a timeout during the learner's own request sends no second one.
    if (isLive && this.#isEnding) return;
    if (isLive) {
      this.#isEnding = true;
      this.report.lmSessionEndSource = isLeaving ? 'Learner Ended' : source;
      // The learner must not be heard while a slow request is on its way.
      session.source.call?.end();
      const { props } = session;
      const isCancelled = source === 'Educator No-show';
      // A failed request gives false and doesn't stop the ending. It only affects the report and,
      // for a no-show, whether the refund is confirmed.
      const wasSubmitted = await submitRecording(props, this.#liveMentoringRoomUid, isCancelled);
      this.update({ isCancellationConfirmed: isCancelled && wasSubmitted });
      if (isCancelled && !wasSubmitted) {
        // Not awaited: the learner sees the cancelled session now, and the confirmation is filled
        // in when it comes.
        cancelLater(props, this.#liveMentoringRoomUid).then((isCancellationConfirmed) =>
          this.update({ isCancellationConfirmed }),
        );
      }
      if (session.scope.isDisposed) return;
      this.report.ended(wasSubmitted);
    }
    if (this.#nextStep === 'START_FREE_TRIAL') this.report.sendFreeTrialInitiatedEvent();
    // Closes for a chosen next step, for another class, or if the session was over already.
    // Otherwise the class stays open and shows its end.
    if (this.#nextStep || !isLive || this.#confirmedClose.replaceBy) session.close(this.#confirmedClose);
    else this.#markEnded(source === 'Educator No-show');
  }

  /**
   * A cancelled session gets a status of its own. `#onEnded` and `exitResult` look for
   * `COMPLETED`, so neither asks for feedback about a mentor who didn't come.
   */
  #markEnded(isCancelled: boolean): void {
    if (!isCancelled) this.session.setClassEndState();
    else this.session.update({ errorStatus: ERROR_STATUS.CANCELLED, classState: ClassStates.CANCELLED });
  }

  /**
   * Runs for each way of ending, including a room that the server closed, so the clock is stopped
   * here as well as in the report.
   */
  #onEnded(): void {
    const { state, props } = this.session;
    this.report.stopClock();
    this.update({ showLeaveSessionDialog: false, isEducatorTalking: false });
    if (state.screen.errorStatus !== ERROR_STATUS.COMPLETED) return;
    if (this.booking.kind === 'sales') this.update({ canShowLiveMentoringFeedback: true });
    // The host asks for the feedback of a mentoring session, once the learner has returned from other pages. After a
    // free trial, the card has an offer.
    else if (
      state.mentoring.canShowLiveMentoringFeedback &&
      props.verticalType === 0 &&
      this.booking.kind !== 'freeTrial'
    )
      this.session.when(({ screen }) => screen.appState === APP_STATE.ACTIVE, this.session.close);
  }

  exitResult(): ClassResult {
    const { state, sessionTime } = this.session;
    return {
      showFeedback:
        state.mentoring.canShowLiveMentoringFeedback && state.screen.errorStatus === ERROR_STATUS.COMPLETED,
      publisherDetails: state.mentoring.publisher,
      endSource: this.report.lmSessionEndSource,
      sessionTime,
      actualDuration: this.report.actualDuration,
      ...(this.#nextStep && { action: this.#nextStep }),
    };
  }
}

/**
 * Weak keys let a mentoring object go together with its session.
 */
const sessions = new WeakMap<ClassSession, MentoringSession>();

/**
 * Callers must share one instance per session, because the flags, the clock and the remembered
 * close live in it. A second one would poll and report on its own.
 */
export function getOrCreateMentoring(session: ClassSession): MentoringSession {
  const mentoring = sessions.get(session) ?? new MentoringSession(session);
  sessions.set(session, mentoring);
  return mentoring;
}

export const useMentoring = (): MentoringSession => getOrCreateMentoring(useClass());
