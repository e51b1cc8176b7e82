import { homeFeedPath } from '@kovani/app/services/endpoints/feeds';
import { type ListFlags, pagedList } from '../lists/pagedList';
import { reducerOf } from '../sliceTools';

export const FEED_TYPE_RECENT_COURSES = 'followed_educators_latest_courses';
export const FEED_TYPE_POPULARS_COURSES_GOAL = 'popular_courses_goal';
export const FEED_TYPE_FOLLOWED_USERS_EDUCATORS_TO_FOLLOW = 'followed_users_educators_followed';

const homeFeed = pagedList({
  name: 'homeFeed',
  request: 'search/LOAD_HOME_FEED',
  url: () => homeFeedPath(),
  key: () => 'home_feed',
  readRow: (row) => row,
});

const dynamicListFeed = pagedList({
  name: 'dynamicListFeed',
  request: 'dynamic_feed/LOAD_DYNAMIC_LIST_FEED',
  url: (firstPage: string, _key: string) => firstPage,
  key: (_firstPage, key) => key,
  readRow: (row) => row,
});

/** The feed data lives in the paginator. */
export const homeFeedReducer = reducerOf<{ readonly homeFeed: null }>({ homeFeed: null }, {});

// Agreed names (see `ListFlags`)
/** Stories of all the learner's goals. */
export const getHomeFeed = (...flags: ListFlags) => homeFeed.get(flags);
/** Loads any paginated list from its first page's URL and stores it under `key`. */
export const getDynamicListFeed = (firstPage: string, key: string, ...flags: ListFlags) =>
  dynamicListFeed.get(flags, firstPage, key);
