import { byName } from '@kovani/class-player/utils/byName';

/** Metric event names. Feature-specific names go in their own file in this folder. */
export const EventsName = byName('RETRY', 'CDN_URLS', 'ASYNC_STORAGE_FETCH_FAILED');
