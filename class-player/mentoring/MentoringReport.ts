/*
 * Measures how long a learner spends in a mentoring session and reports its milestones to
 * analytics. The join time is fixed by `started` and the end time by the first `stopClock`, so the
 * duration is 0 before the join, grows during the session and then stands still. Event properties
 * are put together from getters that read the booking, the store and these two times at the moment
 * of sending. The order of calls therefore decides what an event says: the timing must be in the
 * store before `started`, and the end source must be set before `ended`.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import {
  mentoringEvents as EVENTS,
  mentoringProperties as KEYS,
  mentoringMetrics,
} from '@kovani/class-player/analytics/names/mentoringNames';
import { segmentEventDefaults, sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { getPublisherName } from '@kovani/class-player/utils/people';
import type { UnknownRecord } from '@kovani/platform/read';
import type { Booking } from './rules';

const { NA } = segmentEventDefaults;

export type EndSource = 'Learner Ended' | 'Educator No-show' | 'Session Timeout';

/**
 * Each prefix is completed with `_SESSION_STARTED` or `_SESSION_ENDED` to look up an event, so a
 * new prefix needs both names in `EVENTS`.
 */
const PREFIXES = { paid: 'LM', free: 'LM', freeTrial: 'FREE_TRIAL_QMV', sales: 'SALES_QMV' } as const;

/** Keeps the times of a session and sends its analytics. Times are in seconds. */
export class MentoringReport {
  /**
   * Set by the session before it reports the end. It stays undefined for a room that was already
   * over on joining, and the properties then hold `NA`.
   */
  lmSessionEndSource: EndSource | undefined;
  #lmSessionJoinedEpoch: number | undefined;
  #lmSessionEndedEpoch: number | undefined;

  constructor(
    private readonly session: ClassSession,
    private readonly booking: Booking,
  ) {}

  /**
   * Rounds down to whole seconds: a class clock at 1,000,900 ms gives 1000.
   */
  get #now(): number {
    return Math.floor(this.session.classClock.now() / 1000);
  }

  get actualDuration(): number {
    return this.#lmSessionJoinedEpoch === undefined
      ? 0
      : (this.#lmSessionEndedEpoch ?? this.#now) - this.#lmSessionJoinedEpoch;
  }

  /**
   * Negative for a learner who comes early: with a start at 1000 and a join at 940, the delay is
   * -60. An unknown start gives 0.
   */
  get #joinDelay(): number {
    const startedAt = this.session.state.mentoring.timing?.startedAt;
    return startedAt && this.#lmSessionJoinedEpoch ? this.#lmSessionJoinedEpoch - startedAt : 0;
  }

  /**
   * Bookings of the other kinds get an empty record, which turns the counsellor's id into `NA`.
   */
  get #counsellor(): UnknownRecord {
    const { kind } = this.booking;
    return kind === 'sales' || kind === 'freeTrial' ? this.session.state.mentoring.publisher : {};
  }

  get #ids() {
    return {
      [KEYS.QMV_SALES_SESSION_ID]: this.session.props.objectUid ?? NA,
      [KEYS.COUNSELLOR_ID]: this.#counsellor.id ?? NA,
    };
  }

  get #shared() {
    return { ...this.#ids, [KEYS.QMV_SESSION_DEBIT]: this.booking.refundedSessions ?? NA };
  }

  get #outcome() {
    return {
      [KEYS.QMV_SESSION_ACTUAL_DURATION]: this.actualDuration,
      [KEYS.QMV_SESSION_END_SOURCE]: this.lmSessionEndSource ?? NA,
    };
  }

  #send(name: string, properties: UnknownRecord): void {
    SegmentEventManager.sendEvent(name, properties, [sourceTypes.LIVE_MENTORING]);
  }

  /**
   * The join time has to be set first, because the delay is counted from it. With a `totalTime` of
   * 900 and a join 30 seconds late, 870 seconds remain.
   */
  started(totalTime: number): void {
    this.#lmSessionJoinedEpoch = this.#now;
    this.#send(EVENTS[`${PREFIXES[this.booking.kind]}_SESSION_STARTED`], {
      ...this.#shared,
      [KEYS.QMV_LEARNER_JOIN_DELAY]: this.#joinDelay,
      [KEYS.QMV_SESSION_TIME_REMAINING]: totalTime - this.#joinDelay,
    });
  }

  /**
   * Keeps the first end time. Both `ended` and the session's own end handler call this, and the
   * later call must not lengthen the duration.
   */
  stopClock(): void {
    this.#lmSessionEndedEpoch ??= this.#now;
  }

  ended(wasSubmitted: boolean): void {
    this.stopClock();
    this.#send(EVENTS[`${PREFIXES[this.booking.kind]}_SESSION_ENDED`], {
      ...this.#shared,
      ...this.#outcome,
      [KEYS.QMV_LEARNER_JOIN_DELAY]: this.#joinDelay,
      [KEYS.SESSION_ENDED_SOURCE]: 'voluntary',
      [KEYS.SESSION_ENDED_BY]: 'learner',
    });
    EventSender.sendData(
      wasSubmitted ? mentoringMetrics.SUBMIT_RECORDING_SUCCESS : mentoringMetrics.SUBMIT_RECORDING_FAILED,
      {
        source: this.lmSessionEndSource,
        sessionDuration: this.actualDuration,
        learnerJoinDelay: this.#joinDelay,
      },
    );
  }

  sendBufferTimeStartedEvent(timeRemaining: number): void {
    this.#send(EVENTS.LM_BUFFER_TIME_STARTED, { [KEYS.QMV_SESSION_TIME_REMAINING]: timeRemaining });
  }

  sendConnectingStatusEvent(): void {
    if (this.booking.kind === 'sales') this.#send(EVENTS.SALES_QMV_RECONNECTING, this.#ids);
  }

  feedbackSelected(type: string): void {
    if (this.booking.kind !== 'sales') return;
    this.#send(EVENTS.SALES_QMV_FEEDBACK_SELECTED, {
      ...this.#ids,
      [KEYS.FEEDBACK_TYPE]: type.toLowerCase(),
      [KEYS.QMV_SALES_SESSION_DURATION]: this.actualDuration,
    });
  }

  /**
   * An arrow function, because the feedback screen passes it on as a bare callback and it would
   * lose `this` as a method. The reason is repeated under `NOT_GOOD_REASON` for 'Disliked' only.
   */
  readonly onLiveMentoringFeedbackSubmitted = (feedback: string, reason: string, comments = ''): void => {
    this.#send(
      this.booking.kind === 'sales' ? EVENTS.SALES_QMV_FEEDBACK_SUBMITTED : EVENTS.LM_FEEDBACK_SUBMITTED,
      {
        ...this.#shared,
        ...this.#outcome,
        [KEYS.QMV_FEEDBACK]: feedback,
        [KEYS.QMV_FEEDBACK_REASON]: reason,
        [KEYS.NOT_GOOD_REASON]: feedback === 'Disliked' ? reason : NA,
        [KEYS.QMV_SALES_SESSION_DURATION]: this.actualDuration,
        [KEYS.FEEDBACK_COMMENTS]: comments,
      },
    );
  };

  sendFreeTrialInitiatedEvent(): void {
    this.#send(EVENTS.QMV_FREE_TRIAL_INITIATED, {
      ...this.#outcome,
      [KEYS.COUNSELLOR_ID]: this.#counsellor.id ?? NA,
      [KEYS.COUNSELLOR_USERNAME]: getPublisherName(this.#counsellor),
      [KEYS.QMV_LEARNER_JOIN_DELAY]: this.#joinDelay,
    });
  }
}
