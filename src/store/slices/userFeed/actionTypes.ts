import { requestFamilies } from '../../sliceTools';

export const requests = requestFamilies('userFeed', [
  'LOAD_USER_FEED',
  'CHECK_FEED_UPDATE',
  'SET_GOALFEED_LANGUAGE',
]);

export const RESET_USER_FEED = 'userFeed/RESET_USER_FEED';
export const RESET_TOTAL_COUNT = 'userFeed/RESET_TOTAL_COUNT';
export const ENABLE_TAP_TO_REFRESH = 'userFeed/ENABLE_TAP_TO_REFRESH';
export const LESSON_DIST_KEY = 'userFeed/LESSON_DIST_KEY_UPDATE';
