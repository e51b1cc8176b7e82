import { byName } from '@kovani/class-player/utils/byName';

/** Codes internal to the player. */

/** The states of the media connection. */
export const STATE = byName(
  'INIT',
  'CONNECTING',
  'WAITING_FOR_EDUCATOR',
  'CONNECTED',
  'DISCONNECTED',
  'KICKED',
);

/** Why a class screen shows a status instead of the class. */
export const ERROR_STATUS = {
  ...byName('NOT_STARTED', 'LOADING_SLIDES', 'MULTIPLE_DEVICES', 'NO_INTERNET', 'COMPLETED', 'CANCELLED'),
  CONNECTION_STATE: 'connectionState',
  DATA_FAIL: 'dataFail',
} as const;

export const RETRY_MODAL_REASONS = byName(
  'TOKEN_FAIL',
  'DATA_FAIL',
  'RECONNECTION_TIMEOUT',
  'REPLAY_TOKEN_FAIL',
  'DOMAIN_CONFIG_ERROR',
  'META_FAIL',
  'FULL_DATA_FAIL',
  'VIDEO_ERROR',
  'ON_INTERNET_CLASS_NOT_LOADED',
  'UNKNOWN',
);

export const FeedbackTypes = { POSITIVE: 'POSITIVE', NEGATIVE: 'NEGATIVE', EMPTY: '' } as const;

export const APP_STATE = byName('ACTIVE', 'INACTIVE');

/** Native IDs of the views that the host app takes screenshots of. */
export const NATIVE_ID = {
  SKETCH_CANVAS: 'class-canvas',
  CANVAS_VIDEO: 'class-canvas-video',
  RN_VIDEO: 'class-video',
} as const;

export const DialogTypes = byName('MICROPHONE_ACCESS', 'CLASS_EXIT_DURING_CALL');

export const REPLAY_VIDEO_QUALITY = byName('HIGH', 'LOW');
