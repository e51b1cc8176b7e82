import { byName, inLowerCase } from '@kovani/class-player/utils/byName';

/** Analytics names of the update screen and the archive notice. */

export const statusEvents = byName(
  'FORCE_UPDATE_NUDGE_VIEWED',
  'FORCE_UPDATE_NUDGE_DISMISSED',
  'FORCE_UPDATE_NUDGE_CLICKED',
  'ZRN_UNARCHIVAL_REQUESTED',
);

export const statusProperties = inLowerCase('UPDATE_TYPE', 'CLICKED_ON');

export const statusMetrics = byName('PLAY_STORE_REDIRECTION_FAILED');
