import { byName, inLowerCase } from '@kovani/class-player/utils/byName';

/**
 * Product analytics names shared by all classes. Feature-specific events and properties go in their own file
 * in this folder.
 */

/** Session types. An event is sent only from the types that its sender allows. */
export const sourceTypes = byName(
  'DEFAULT',
  'LOCAL',
  'LIVE',
  'REPLAY',
  'RECORDED_CONTENT',
  'DOUBT_BROWSE',
  'DOUBT',
  'LIVE_MENTORING',
  'LIVE_MENTORING_REPLAY',
  'VANTOR',
);

export type SourceType = keyof typeof sourceTypes;

export const segmentEventNames = byName('LM_RECORDED_SESSION_VIEW');

export const segmentEventProperties = inLowerCase(
  // The session
  'GOAL_UID',
  'GOAL_NAME',
  'LEARNER_UID',
  'LESSON_UID',
  'LESSON_TITLE',
  'EDUCATOR_UID',
  'EDUCATOR_USERNAME',
  'IS_ZELRA',
  'IS_SPECIAL',
  'IS_ENROLLED',
  'ZRN_VERSION',
  'DARK_MODE',
  'SOURCE_TYPE',
  'LESSON_TYPE',
  'IS_OFFLINE',
  'IS_OBS_CLASS',
  // A mentoring session
  'EDUCATOR_ASSIGNED',
  'TOPIC_GROUP_UID',
  'TOPIC_GROUP_TITLE',
  'TOPIC_UID',
  'TOPIC_TITLE',
  'QMV_SESSION_TYPE',
  'QMV_DATE',
  'QMV_TIME_SLOT',
  'QMV_BOOKING_TYPE',
  'QMV_SESSION_SCHEDULED_DURATION',
  'QMV_SESSION_ID',
  // A doubt
  'DOUBT_ID',
  'SOLUTION_ID',
  'DOUBT_FLOW_TYPE',
  'DOUBT_TYPE',
  'DOUBT_FEATURE_VERSION',
  // How the class is watched
  'LESSON_DURATION',
  'CLASS_LIVE_TIME',
  'JOIN_TIME_DELAY',
  'IS_DOWNLOADED',
  'IS_SAVED',
  'PROGRAMME_TYPE',
  'IS_LIVE',
  'MINUTE_OF_CLASS',
  // Where the learner came from
  'LAST_PRIMARY_SOURCE_SECTION',
  'CLASS_TYPE',
  'TOPIC_ID',
  'AUTOPLAY',
  'CAROUSEL_NUMBER',
  'CARD_TYPE',
  'ENTITY_CONTENT_TYPE',
);

/** Placeholder for missing values. */
export const segmentEventDefaults = { NA: 'NA' } as const;

export const lessonTypes = byName('LIVE', 'RECORDED_CONTENT');
