/*
 * Holds the analytics names for player controls, coachmarks, tabs and class feedback. The control
 * labels are written out in full because the text can't always be derived from the key:
 * SEEK_10_FWD stands for "Seek 10 Forward", not "Seek 10 Fwd".
 */
import { byName, inLowerCase } from '@kovani/class-player/utils/byName';

/** The `Type` of a player-control event. */
export const MIXPANEL_VALUES = {
  PLAYBACK_SPEED: 'Playback Speed',
  PLAYBACK_SPEED_SELECTED: 'Playback Speed Selected',
  VIDEO_QUALITY_CHANGE: 'Video Quality Change',
  SLIDE_MODE: 'Slide Mode',
  SLIDE_SELECTION_LIST: 'Slide Selection List',
  SEEK_10_REPLAY: 'Seek 10 Replay',
  SEEK_10_FWD: 'Seek 10 Forward',
  SEEK: 'Seek',
} as const;

export const controlEvents = byName(
  'DOUBTS_COACHMARK_CLICKED',
  'LEARNER_NOTES_COACHMARK_CLICKED',
  'DOUBT_TAB_CLICKED',
  'LEARNER_TAB_SWITCHED',
  'AAD_MORE_SOLUTIONS_AVAILABLE',
  'FEEDBACK_SUBMITTED',
  'SESSION_FEEDBACK_RECVD',
);

export const controlProperties = inLowerCase(
  'ZRN_TAB',
  'CLASS_FEEDBACK',
  'CLASS_FEEDBACK_DETAILS',
  'CLASS_FEEDBACK_SOURCE',
  'CLASS_FEEDBACK_TYPE',
);
