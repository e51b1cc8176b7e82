import { byName } from '@kovani/class-player/utils/byName';

/** Analytics names of a live class. */

export const liveMetrics = byName(
  'DATA_PROCESSED',
  'LIVE_DVR_SWITCH',
  'LIVE_HLS_FAILED',
  'START_MULTIPLE_PUBLISHER_SESSION',
  'VIDEO_TOGGLE',
);

export const liveTrackerEvents = {
  TOKEN_API: 'Token Api',
  CONNECTED: 'Connected',
  KICKED: 'Kicked',
  DATA_FETCHED: 'Data Fetched',
  REMOTE_STREAM_FETCHED: 'Remote Stream Fetched',
  REMOTE_CANVAS_STREAM_FETCHED: 'Remote Canvas Stream Fetched',
  SLOW_LINK: 'Slow Link',
  CAMERA_TOGGLE: 'Camera Toggle',
  DVR_SWITCH: 'DVR Switch',
  VIDEO_PLAY_PAUSE: 'Video Play Pause',
} as const;

export const liveTrackerProperties = {
  WAITING_FOR_EDUCATOR_TIME: 'Waiting For Educator Time',
  IS_AUTOMATIC: 'Is Automatic',
} as const;
