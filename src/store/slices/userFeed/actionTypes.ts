import { requestFamilies, successOf } from '../../sliceTools';

export const requests = requestFamilies('userFeed', [
  'LOAD_USER_FEED',
  'CHECK_FEED_UPDATE',
  'BOOKMARK_ITEM',
  'BOOKMARK_ITEM_WITHOUT_GOAL',
  'SET_GOALFEED_LANGUAGE',
  'SUBMIT_POLL_RESPONSE',
]);

/** Each of these actions carries the resulting `isSaved`, which stories and list details apply. */
export const { BOOKMARK_ITEM, BOOKMARK_ITEM_WITHOUT_GOAL } = requests;

/** A save or unsave that the server confirmed, on any screen. The item's uid is in `uid`. */
export const BOOKMARK_CONFIRMED = [successOf(BOOKMARK_ITEM), successOf(BOOKMARK_ITEM_WITHOUT_GOAL)];

export const RESET_USER_FEED = 'userFeed/RESET_USER_FEED';
export const RESET_TOTAL_COUNT = 'userFeed/RESET_TOTAL_COUNT';
export const ENABLE_TAP_TO_REFRESH = 'userFeed/ENABLE_TAP_TO_REFRESH';
export const LESSON_DIST_KEY = 'userFeed/LESSON_DIST_KEY_UPDATE';

// Events from other screens
export const BOOKMARK_ITEM_EVENT = 'userFeed/BOOKMARK_ITEM_EVENT';
export const LIST_SAVE_EVENT = 'userFeed/LIST_SAVE_EVENT';
export const FOLLOW_USER_EVENT = 'userFeed/FOLLOW_USER_EVENT';
