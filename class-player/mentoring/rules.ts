import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { MENTORING_SESSION_TYPES } from '@kovani/class-player/constants/wire';
import type { ClassScreenProps } from '@kovani/class-player/session/classProps';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { SessionTiming } from '@kovani/class-player/store/slices/mentoring';
import {
  isRecord,
  readNumber,
  readOptionalNumber,
  readRecord,
  type UnknownRecord,
} from '@kovani/platform/read';

/** What stays the same throughout a session. */
export interface Booking {
  /** A sales session is a call with a counsellor. */
  readonly kind: 'paid' | 'free' | 'freeTrial' | 'sales';
  /** The sessions that the learner still has. */
  readonly totalSessions?: number;
  readonly refundedSessions?: number;
}

function kindOf({ verticalType, lessonData }: ClassScreenProps): Booking['kind'] {
  if (verticalType === 1) return 'sales';
  if (lessonData.sessionType === MENTORING_SESSION_TYPES.FREE_TRIAL) return 'freeTrial';
  return lessonData.sessionType === MENTORING_SESSION_TYPES.FREE ? 'free' : 'paid';
}

export function readBooking(props: ClassScreenProps): Booking {
  const { totalSessions, refundedSessions } = readRecord(props.qmvSessionsRemaining);
  const count = (value: unknown) => (value === null ? 0 : readOptionalNumber(value));
  return {
    kind: kindOf(props),
    totalSessions: count(totalSessions),
    refundedSessions: count(refundedSessions),
  };
}

export function readTiming({ recording_details, scheduled_at }: UnknownRecord): SessionTiming {
  const minutes = isRecord(recording_details) ? recording_details : {};
  return {
    startedAt: readNumber(scheduled_at),
    duration: 60 * readNumber(minutes.duration, 10),
    extraTime: 60 * readNumber(minutes.extra_time, 5),
    maxWaitingTime: 60 * readNumber(minutes.max_waiting_time),
  };
}

interface TimerState {
  readonly phase: 'waiting' | 'planned' | 'extra' | 'over';
  /** In seconds: what is left of the planned time, then of the extra time. */
  readonly timeRemaining: number;
}

/** `now` is in milliseconds of the class clock. Undefined for a session without a start time. */
export function timerState(timing: SessionTiming | null, now: number): TimerState | undefined {
  if (!timing?.startedAt) return undefined;
  const elapsed = Math.floor(now / 1000) - timing.startedAt;
  const planned = timing.duration - elapsed;
  if (planned > 0)
    return { phase: elapsed < timing.maxWaitingTime ? 'waiting' : 'planned', timeRemaining: planned };
  const extra = planned + timing.extraTime;
  return extra > 0 ? { phase: 'extra', timeRemaining: extra } : { phase: 'over', timeRemaining: 0 };
}

type Facts = {
  readonly screen: Pick<ClassState['screen'], 'errorStatus' | 'isSplashScreenActive' | 'showRetry'>;
  readonly mentoring: Pick<
    ClassState['mentoring'],
    'timing' | 'learnerConnectedOnCall' | 'showConnectedStateForQMVForSalesSession'
  >;
};

export const hasEnded = ({ screen: { errorStatus } }: Facts): boolean =>
  errorStatus === ERROR_STATUS.COMPLETED || errorStatus === ERROR_STATUS.CANCELLED;

/** A dialog with a retry button covers the session. */
export const isCutOff = ({ screen: { errorStatus } }: Facts): boolean =>
  errorStatus === ERROR_STATUS.NO_INTERNET ||
  errorStatus === ERROR_STATUS.DATA_FAIL ||
  errorStatus === ERROR_STATUS.MULTIPLE_DEVICES ||
  errorStatus === 'connectedInDifferentTab';

const isConnecting = ({ screen, mentoring }: Facts) =>
  screen.errorStatus === ERROR_STATUS.CONNECTION_STATE && !mentoring.learnerConnectedOnCall;

/** There is no running session to show or to end. */
export function shouldShowCloseIconOnly(facts: Facts, { kind }: Booking): boolean {
  const { screen, mentoring } = facts;
  if (screen.isSplashScreenActive || screen.showRetry || !mentoring.timing || hasEnded(facts)) return true;
  return kind === 'sales' && (isConnecting(facts) || mentoring.showConnectedStateForQMVForSalesSession);
}

/** Without the bar, the back key does nothing either. */
export const shouldShowTitleBar = ({ screen, mentoring }: Facts, { kind }: Booking): boolean =>
  kind !== 'sales' || (!screen.isSplashScreenActive && !mentoring.showConnectedStateForQMVForSalesSession);

/** Whether the learner can leave without being asked. */
export function shouldForceClose(facts: Facts): boolean {
  const { screen, mentoring } = facts;
  if (screen.isSplashScreenActive || screen.showRetry || !mentoring.timing) return true;
  // The session goes on elsewhere, so leaving here must not end it.
  if (screen.errorStatus === 'connectedInDifferentTab') return true;
  return hasEnded(facts);
}
