/*
 * Reduces the facts about a test to one status for its start button, and turns that status into
 * the button's label. Both functions depend only on their arguments, so a countdown needs them to
 * be called again with new times.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { getTimeFormat } from '@kovani/app/utils/durations';

/** Seconds until the test opens, and until its live window closes. */
export interface Times {
  readonly remainingTime: number;
  readonly quizOverIn: number;
}

export interface StartFacts extends Times {
  readonly isSubscribed: boolean;
  readonly attemptedLiveQuiz: boolean;
  readonly testCanceled: boolean;
}

export type StartStatus =
  | 'locked'
  | 'cancelled'
  | 'resultAfterLive'
  | 'start'
  | 'startAgain'
  | 'startLive'
  | 'startsSoon'
  | 'joinAt'
  | 'joinOn';

/**
 * Fifteen minutes. The comparison is strict: 901 seconds left gives joinAt, 900 gives startsSoon.
 */
const SOON_SECONDS = 900;
const SAME_DAY_SECONDS = 84_600;

export function startStatus(facts: StartFacts): StartStatus {
  const { isSubscribed, testCanceled, attemptedLiveQuiz, remainingTime, quizOverIn } = facts;
  // The first match wins, so a missing subscription hides even a cancellation.
  if (!isSubscribed) return 'locked';
  if (testCanceled) return 'cancelled';
  // Must precede the time checks, or a learner who has already taken the live test would be
  // offered startLive again.
  if (attemptedLiveQuiz && quizOverIn > 0) return 'resultAfterLive';
  // The thresholds go from the largest down; in another order the smaller one would catch the
  // longer waits too.
  if (remainingTime > SAME_DAY_SECONDS) return 'joinOn';
  if (remainingTime > SOON_SECONDS) return 'joinAt';
  if (remainingTime > 0) return 'startsSoon';
  if (quizOverIn > 0) return 'startLive';
  // Here the test is open and its live window is over, so it can be taken at any time.
  return attemptedLiveQuiz ? 'startAgain' : 'start';
}

interface LabelFacts {
  readonly isQuiz: boolean;
  readonly remainingTime: number;
  readonly testStartTime: string;
  readonly shouldShowCompletePayment: boolean;
}

export function startLabel(status: StartStatus, facts: LabelFacts): string {
  const kind = facts.isQuiz ? 'quiz' : 'test';
  // The Record type makes a status without a label a type error. All labels are built on each
  // call, so both formatters run whatever the status is.
  const labels: Record<StartStatus, string> = {
    locked: facts.shouldShowCompletePayment ? 'Complete Payment' : 'View plans',
    cancelled: 'Test was cancelled by the educator',
    resultAfterLive: `Result will be available after live ${kind} is over`,
    start: `Start ${kind}`,
    startAgain: `Start ${kind}`,
    startLive: `Start live ${kind}`,
    startsSoon: `${facts.isQuiz ? 'Quiz' : 'Test'} starts in ${getTimeFormat(facts.remainingTime)}`,
    joinAt: `Join ${kind} at ${DateTimeUtils.formatTime(facts.testStartTime)}`,
    joinOn: `Join ${kind} on ${DateTimeUtils.formatDateMonth(facts.testStartTime)}`,
  };
  return labels[status];
}
