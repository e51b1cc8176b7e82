/*
 * Groups the names by how they are built: metrics and events go through `byName`, properties
 * through `inLowerCase`, and the tracker's names are literal objects. VIDEO_QUALITY_UPDATE is an
 * event while VIDEO_QUALITY is a property, so a name has to be added to the list of its own kind.
 */
import { byName, inLowerCase } from '@kovani/class-player/utils/byName';

/** Analytics names of a recorded class. */

export const replayMetrics = byName(
  'CLASS_READY',
  'CLASS_START_FAILURE',
  'DATA_DOWNLOAD_FAILURE',
  'DATA_DOWNLOADED',
  'DATA_PROCESSED',
  'DEFAULT_PLAYBACK_SPEED',
  'DOMAIN_CONFIG_FETCH_FAILURE',
  'DOWNLOAD_DECRYPTION_FAIL',
  'FULL_DATA_DOWNLOAD',
  'FULL_DATA_DOWNLOAD_FAILURE',
  'HLS_VIDEO_URL_EMPTY',
  'META_DOWNLOAD_FAILURE',
  'META_DOWNLOADED',
  'METRIC_CALC_START',
  'REPLAY_TOKEN_FETCHED',
  'TOKEN_FETCH_FAILURE',
  'VIDEO_TOGGLE',
  'VIDEO_URL_SET',
);

/**
 * The labels are spelled out, so renaming a key leaves its reported text unchanged; `as const`
 * keeps literal types such as 'Full Load'.
 */
export const replayTrackerEvents = {
  CONNECTED: 'Connected',
  FULL_LOAD: 'Full Load',
  OFFLINE_AFTER_META: 'Offline After Meta',
  OFFLINE_AFTER_PARSING_META: 'Offline After Parsing Meta',
  ONLINE_AFTER_META: 'Online After Meta',
  ONLINE_AFTER_PARSING_META: 'Online After Parsing Meta',
  VIDEO_LOADED: 'Video Loaded',
} as const;

export const replayTrackerProperties = { CURRENT_EVENT_TIME_TAKEN: 'Current Event Time Taken' } as const;

export const replayEvents = byName(
  'DOUBT_FEEDBACK_CHOICES_SUBMITTED',
  'DOUBT_FEEDBACK_SUBMITTED',
  'DOUBT_QUESTION_VIEWED',
  'VIDEO_QUALITY_UPDATE',
);

export const replayProperties = inLowerCase(
  'DOUBT_FEEDBACK_CHOICES',
  'DOUBT_FEEDBACK_DETAIL',
  'DOUBT_FEEDBACK_DETAIL_ADDED',
  'DOWNLOAD_TYPE',
  'IS_FAB_DOUBT',
  'IS_OFFLINE_CLASS',
  'VIDEO_QUALITY',
);
