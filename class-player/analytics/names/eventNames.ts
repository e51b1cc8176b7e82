import { byName } from '@kovani/class-player/utils/byName';

/**
 * The names of the player's metric events. Those of one feature stand in a file of its own beside this one.
 */
export const EventsName = byName('RETRY', 'CDN_URLS', 'ASYNC_STORAGE_FETCH_FAILED');
