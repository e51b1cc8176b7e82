/** The player's endpoints on the main server. Callers add the query and body. */
export const ENDPOINTS = {
  DOMAIN_CONFIG_URL: 'v1/player/domain-config/',
  STREAM_DATA_URL: 'v1/player/stream-data/:lesson/',
  EDUCATOR_STATE_URL: 'v1/player/educator-state/:lesson/',
  ATTENDANCE_URL: 'v1/player/attendance/',
  WQT_PROMO_DATA: 'v1/player/promotion/',
  UPLOAD_IMAGE_SIGNING_URL: 'v1/player/sign-images/',

  REPLAY_TOKEN_URL: 'v1/player/replay-token/:lesson/',

  LIVE_ROOM_EVENT_URL: 'v1/player/mentoring/room-event/',
  ROOM_PARTICPANTS_DETAILS: 'v1/player/mentoring/participants/',
  MENTORING_DETAILS_URL: 'v1/player/mentoring/details/',
  SUBMIT_RECORDING_URL: 'v1/player/mentoring/submit-recording/',

  DOUBT_DETAILS: 'v1/player/doubts/details/',
  CURATED_DOUBT_DETAILS: 'v1/player/doubts/curated/',
  DOUBT_BROWSE_DETAILS: 'v1/player/doubts/exercises/',
  DOUBT_BROWSE_WATCHED: 'v1/player/doubts/watched/',

  CLASS_FEEDBACK_OPTIONS_URL: 'v1/player/feedback/class/',
  LIVE_MENTORING_FEEDBACK_OPTIONS_URL: 'v1/player/feedback/mentoring/',
  QMV_FOR_SALES: 'v1/player/feedback/counselling/',
  DOUBT_BROWSE_FEEDBACK_OPTIONS_URL: 'v1/player/feedback/exercise/',
  AAD_FEEDBACK_OPTIONS_URL: 'v1/player/feedback/doubt/',
  AAD_FEEDBACK_RESPONSE_URL: 'v1/player/feedback/doubt/answer/',
  FEEDBACK_RESPONSE_URL: 'v1/player/feedback/:form/answer/',
  REPORT_SUBMIT_URL: 'v1/player/issues/',
  REPORT_SUBMIT_FRESHDESK_URL: 'v1/player/issues/ticket/',

  OPENHOUSE_TOKEN_URL: 'v1/player/open-house/:lesson/token/',
  OPENHOUSE_START_RECORDING_URL: 'v1/player/open-house/start-recording/',
  OPENHOUSE_STOP_RECORDING_URL: 'v1/player/open-house/stop-recording/',
  OPENHOUSE_SUBMIT_RECORDING_URL: 'v1/player/open-house/submit-recording/',
  OPENHOUSE_FEEDBACK_OPTIONS_URL: 'v1/player/open-house/feedback/',
  OPENHOUSE_FEEDBACK_EDUCATOR_OPTIONS_URL: 'v1/player/open-house/feedback/educator/',
  STRING_CONSTANTS: 'v1/player/open-house/texts/',
} as const;

/** Paths of a recorded class's files on the data server. */
export const RECORDING_FILES = {
  META_FILE_URL: 'lesson-raw/:lesson/meta.json',
  /** The folder of the event files that the meta file names. */
  EVENT_FILES_URL: 'lesson-raw/:lesson',
} as const;
