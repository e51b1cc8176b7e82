/*
 * Keeps metrics, tracker labels, and product events with their properties in separate objects, so
 * that a caller picks the set that matches its destination.
 */
import { byName, inLowerCase } from '@kovani/class-player/utils/byName';

/** Analytics names of a class's start, progress and end. */

export const sessionMetrics = byName(
  'APP_CLOSE',
  'APP_CLOSE_BEFORE_CLASS_READY',
  'APP_STATE_CHANGE',
  'AUDIO_PERMISSION_MODAL_SHOWN',
  'CHAT_TOGGLE',
  'GO_BACK_DATA',
  'RETRY_MODAL',
  'USER_SEEK',
);

export const sessionTrackerEvents = {
  JOINED: 'Joined',
  LESSON_CLOSE: 'Lesson Close',
  FEEDBACK_SHOWN: 'Feedback Shown',
  CHAT_SECTION_VISIBILITY: 'Chat Section Visibility',
} as const;

/**
 * Not interchangeable with the IS_LIVE in segmentNames.ts: that one is built by `inLowerCase`,
 * while this is the spaced label 'Is Live'.
 */
export const sessionTrackerProperties = { IS_LIVE: 'Is Live' } as const;

export const sessionEvents = byName(
  'LESSON_VIEWED',
  'SUCCESSFUL_WATCHTIME_5_MINS',
  'SUCCESSFUL_WATCHTIME_15_MINS',
  'LM_MICROPHONE_MODAL',
  'LM_UNABLE_TO_JOIN_SESSION',
  'SALES_QMV_MICROPHONE_ACCESS_MODAL',
  'SALES_QMV_SERVER_FAILED_MODAL',
);

export const sessionProperties = inLowerCase(
  'ACTIVITY_TYPE',
  'IS_EXCLUSIVE_LEARNER',
  'IS_SELLABLE',
  'MODAL_ACCESS_CONFIRMED',
  'QMV_SALES_SESSION_ID',
  'QMV_SESSION_DEBIT',
  'USER_TYPE',
);

/**
 * These are built like the events above but kept apart from `sessionEvents`.
 */
export const segmentEventActivityType = byName('LESSON_VIEW', 'SUCCESSFUL_VIEW');
