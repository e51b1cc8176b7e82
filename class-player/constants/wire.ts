import { byName } from '@kovani/class-player/utils/byName';

/**
 * Wire codes sent by the servers, the educator's app and other learners' apps. A code that equals its name is
 * a placeholder used by the sample service: replace it with the real code for production.
 */

/** Who produced an event of the class timeline. */
export const PLUGINS = byName('DrawingBoardControls', 'CanvasWrapper', 'Control', 'Chat', 'Poll');

/** Timeline event types (the `e` field). */
export const EVENTS = {
  ...byName(
    // The drawing board
    'ADD_SLIDE',
    'SLIDE_CHANGE',
    'PEN_STROKE_CHANGE',
    'ERASER_STROKE_CHANGE',
    'CHANGE_COLOR',
    // A slide's canvas
    'ROTATE_SLIDE',
    'CREATE_IMAGE_OBJECT',
    'PASTE_DRAWING_OBJECTS',
    'AUTO_CORRECT',
    'DELETE_OBJECTS',
    'TRANSFORM',
    'ERASE_ALL',
    'POINTER',
    'SLIDE_BACKGROUND_CHANGE',
    'ZOOM',
    'PAN',
    'PLAY_GIF',
    // The class
    'CAMERA_SWITCH',
    'GREEN_CAM_RATIO',
    'GREEN_SCREEN',
    'CLASS_CONFIG',
    'EDUCATOR_ALIGN',
    'SHARE_SCREEN',
    'SYNC_TIME',
    'CLASS_END',
    'CLASS_PING',
    'CAMERA_ONLY_CLASS',
    // Polls
    'OPEN_POLL',
    'INCREMENT_TIMER',
    'CLOSE_POLL',
  ),
  DOWN: 'd',
  MOVE: 'm',
  UP: 'u',
  UNDO: 'un',
  MODE_CHANGE: 'mc',
  HANDOUT_ANNOUNCEMENT: 'hda',
  PASTE_DRAWING_OBJECTS_V2: 'pdo2',
  /** The event's timestamp field. */
  CURRENT_TIME: 'ct',
} as const;

/** Keys and values of a class's configuration event. */
export const CONFIG_CONSTANTS = {
  VIDEO_MODES: { CONFIG_KEY: 'VIDEO_MODE', GREEN_SCREEN: 'GREEN_SCREEN', ROUND_VIDEO: 'ROUND_VIDEO' },
  GREEN_CAM_RATIO: 'GREEN_CAM_RATIO',
} as const;

/** The educator's drawing tools. */
export const DRAWING_MODE = {
  ...byName(
    'HIGHLIGHTER',
    'MARKER_HIGHLIGHTER',
    'LINE',
    'DASHED_LINE',
    'ARROW',
    'CIRCLE',
    'RECTANGLE',
    'SHAPE',
    'IMAGE',
    'GIF',
  ),
  MARKER: 'marker',
  ERASER: 'eraser',
} as const;

/** Stroke widths before the educator picks one, in thousandths of the canvas width. */
export const BRUSH_CONSTANT = {
  INITIAL_PEN_STOKE_WIDTH_OLD: 2,
  INITIAL_PEN_STOKE_WIDTH_NEW: 3,
  INITIAL_ERASE_STOKE_WIDTH: 20,
} as const;

/** Events for selecting, moving and resizing drawn objects. */
export const TRANSFORM_EVENTS = byName('SELECT', 'TRANSLATE', 'SCALE', 'END');

/** Why a learner may chat or not. */
export const CAN_CHAT_STATES = byName(
  'DEFAULT',
  'BANNED',
  'BANNED_BY_MODERATOR',
  'EMAIL_UNVERIFIED',
  'PHONE_UNVERIFIED',
  'SUBSCRIPTION',
);

export const Persona = {
  LEARNER: 'learner',
  EDUCATOR: 'educator',
  TEACHING_ASSISTANT: 'teaching_assistant',
} as const;

export type PersonaName = (typeof Persona)[keyof typeof Persona];

/** Kinds of chat message that aren't a learner's text. */
export const MESSAGE_TYPE = {
  ATTENDANCE: 'attendance',
  RAISE_HAND_CALL_JOIN: 'RAISE_HAND_CALL_JOIN',
} as const;

/** A member's role in the class's media session. */
export const CONSTANT_STR = { TYPE_LEARNER: 'listener' } as const;

/** The `sessionType` of a mentoring session that costs no credit. */
export const MENTORING_SESSION_TYPES = { FREE_TRIAL: 1, FREE: 2 } as const;

/** The learner's plan in an open house. */
export const LEARNER_TYPE = { FREE: 1, ZELRA: 2, SORVEX: 3 } as const;

/** Why the server refuses entry to an open house or, for `NOT_IN_PLAN`, to a class. */
export const ERROR_CODES = byName(
  'SESSION_FULL',
  'NOT_ACCESSIBLE_TO_CURRENT_USER',
  'SESSION_DOESNT_EXIST',
  'NOT_IN_PLAN',
);

/** Other open house participants recognise a reaction by this title. */
export const OPENHOUSE_REACTION = { TITLE: 'OPENHOUSE_REACTION' } as const;

/** The forms of a class, by how it was watched. */
export const FEEDBACK_TYPES = {
  LIVE: { BEFORE_TEN_MINUTES: 'live_short', AFTER_TEN_MINUTES: 'live_long' },
  REPLAY: { BEFORE_TEN_MINUTES: 'replay_short', AFTER_TEN_MINUTES: 'replay_long' },
} as const;
