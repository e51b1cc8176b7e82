import { homeFeedPath } from '@kovani/app/services/endpoints/feeds';
import type { ListFamilies } from '../lists/paginatorState';
import { getRequest, listTypes, reducerOf, requestFamily } from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';

const LOAD_HOME_FEED = requestFamily('search/LOAD_HOME_FEED');
const LOAD_DYNAMIC_LIST_FEED = requestFamily('dynamic_feed/LOAD_DYNAMIC_LIST_FEED');

export const FEED_TYPE_RECENT_COURSES = 'followed_educators_latest_courses';
export const FEED_TYPE_POPULARS_COURSES_GOAL = 'popular_courses_goal';
export const FEED_TYPE_FOLLOWED_USERS_EDUCATORS_TO_FOLLOW = 'followed_users_educators_followed';

/** Stories of all the learner's goals. */
export const getHomeFeed = getInfiniteListDispatchAction(
  homeFeedPath(),
  (address) => getRequest(LOAD_HOME_FEED, address, { key: 'home_feed' }),
  'homeFeed',
  'home_feed',
);

/** Loads any paginated list from its first page's URL and stores it under `key`. */
export const getDynamicListFeed = (firstPage: string, key: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    firstPage,
    (address) => getRequest(LOAD_DYNAMIC_LIST_FEED, address, { key }),
    'dynamicListFeed',
    key,
  )(loadMore);

/** The feed data lives in the paginator. */
export const homeFeedReducer = reducerOf<{ readonly homeFeed: null }>({ homeFeed: null }, {});

export const homeFeedLists: ListFamilies = {
  homeFeed: { types: listTypes(LOAD_HOME_FEED), mapActionToKey: ({ key }) => key },
  dynamicListFeed: { types: listTypes(LOAD_DYNAMIC_LIST_FEED), mapActionToKey: ({ key }) => key },
};
