import * as at from '@kovani/app/services/endpoints/zelra';
import type { ListFamilies, ListName } from '../../lists/paginatorState';
import type { RequestAction } from '../../requestAction';
import { getRequest, listTypes, type RequestFamily } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import * as types from './actionTypes';
import { updateReducer, updateTypes } from './listUpdates';

const { requests } = types;

/** For each list, the request that fills it and the action type that resets it. */
const lists = {
  featuredEducators: [requests.FEATURED_EDUCATORS_LIST],
  goalContinueWatchingZelraCourses: [requests.LOAD_GOAL_CONTINUE_WATCHING_COURSES],
  goalRecentlyStartedCourses: [requests.LOAD_GOAL_RECENTLY_STARTED_COURSES],
  goalSpecialClassZelraCourses: [requests.LOAD_GOAL_SPECIAL_COURSES],
  specialClassesData: [requests.FETCH_SPECIAL_CLASS_DATA],
  testSeriesList: [requests.LOAD_TEST_SERIES_LIST, types.LOAD_TEST_SERIES_LIST_RESET],
  topicAllZelraCourses: [requests.LOAD_TOPIC_ALL_COURSES],
  topicCompletedZelraCourses: [requests.LOAD_TOPIC_COMPLETED_COURSES],
  topicOngoingZelraCourses: [requests.LOAD_TOPIC_ONGOING_COURSES],
  topicUpcomingZelraCourses: [requests.LOAD_TOPIC_UPCOMING_COURSES],
  zelraCourseItems: [requests.LOAD_COURSE_ITEMS],
  zelraCourses: [requests.FETCH_LIVE_PROGRAMMES],
  zelraEnrolledCourses: [requests.LOAD_ZELRA_ENROLLED_COURSES, types.ZELRA_ENROLLED_COURSES_RESET],
  zelraGoalHomeFeed: [requests.LOAD_GOAL_HOME_FEED, types.LOAD_GOAL_HOME_FEED_RESET],
  zelraLiveClasses: [requests.FETCH_LIVE_CLASSES],
  zelraPreviouslyPurchased: [requests.LOAD_PREVIOUSLY_PURCHASED_COURSES],
  zelraWatchHistory: [requests.GET_WATCH_HISTORY],
} satisfies Partial<Record<ListName, [RequestFamily, string?]>>;

/** The subscription's families of paginated lists, by list name. */
export const zelraLists: ListFamilies = Object.fromEntries(
  Object.entries<[RequestFamily, string?]>(lists).map(([name, [request, reset]]) => [
    name,
    {
      types: listTypes(request, reset),
      // An update without a key applies to every list.
      mapActionToKey: ({ key }) => key,
      updateReducer,
      updateTypes,
    },
  ]),
);

// Loads the first page once, the next page with `loadMore`, and reloads when both flags are set.

export function loadList(
  name: keyof typeof lists,
  key: string,
  address: string,
  loadMore: boolean,
  reset: boolean,
  fields?: Pick<RequestAction, 'hideGloabalErrorToast'>,
) {
  const [request] = lists[name];
  return getInfiniteListDispatchAction(
    address,
    (page) => getRequest(request, page, { ...fields, key, resetWithoutEmpty: reset }),
    name,
    key,
    reset,
  )(loadMore);
}

/** Lists of a goal, topic or course are keyed by its uid. */
const listOf =
  (name: keyof typeof lists, addressOf: (uid: string, recommendations: boolean) => string) =>
  (uid: string, loadMore = false, reset = false, recommendations = false) =>
    loadList(name, uid, addressOf(uid, recommendations), loadMore, reset);

export const getGoalContinueWatchingZelraCourses = listOf(
  'goalContinueWatchingZelraCourses',
  at.continueWatchingPath,
);
export const getGoalRecentlyStartedCourses = listOf('goalRecentlyStartedCourses', at.recentlyStartedPath);
export const getGoalSpecialClassZelraCourses = listOf(
  'goalSpecialClassZelraCourses',
  at.goalSpecialClassesPath,
);
export const getPreviouslyPurchasedZelraCourses = listOf(
  'zelraPreviouslyPurchased',
  at.previouslyPurchasedPath,
);
export const getFeatredEducatorsList = listOf('featuredEducators', at.featuredEducatorsPath);
export const getTopicUpcomingZelraCourses = listOf('topicUpcomingZelraCourses', (uid, recommendations) =>
  at.topicCoursesPath(uid, 'upcoming', recommendations),
);
export const getTopicOngoingZelraCourses = listOf('topicOngoingZelraCourses', (uid, recommendations) =>
  at.topicCoursesPath(uid, 'ongoing', recommendations),
);
export const getTopicCompletedZelraCourses = listOf('topicCompletedZelraCourses', (uid, recommendations) =>
  at.topicCoursesPath(uid, 'completed', recommendations),
);
export const getTopicAllZelraCourses = listOf('topicAllZelraCourses', (uid, recommendations) =>
  at.topicCoursesPath(uid, undefined, recommendations),
);
export const getCourseItems = listOf('zelraCourseItems', at.courseItemsPath);

/** Cross-goal lists are keyed by the goal filter: "all" or a goal's uid. */
const filteredCourses =
  (keyPrefix: string, addressOf: (goalFilter: string) => string) =>
  (goalFilter = 'all', loadMore = false, reset = false) =>
    loadList('zelraCourses', keyPrefix + goalFilter, addressOf(goalFilter), loadMore, reset);

export const fetchLiveProgrammes = filteredCourses('', at.liveProgrammesPath);
export const fetchSpecialClasses = filteredCourses('specialClasses_', at.specialClassesPath);
export const fetchClosingSoonCourses = filteredCourses('closing_soon_', at.closingSoonCoursesPath);
export const fetchRecentlyLaunchedCourses = filteredCourses(
  'recently_launched_',
  at.recentlyLaunchedCoursesPath,
);
export const fetchRecentlyVisitedCourses = filteredCourses('recently_viewed_', at.recentlyVisitedCoursesPath);

export const fetchEnrolledProgrammes = (loadMore = false, reset = false) =>
  loadList('zelraCourses', 'enrolledProgrammes', at.enrolledProgrammesPath(), loadMore, reset);
export const fetchLiveClasses = (loadMore = false, reset = false) =>
  loadList('zelraLiveClasses', 'enrolledClasses', at.enrolledClassesPath(), loadMore, reset);
export const getWatchHistory = (loadMore = false, reset = false) =>
  loadList('zelraWatchHistory', 'watchHistory', at.subscriptionWatchHistoryPath(), loadMore, reset);

export const fetchSpecialClassData = (
  goalUid: string,
  loadMore = false,
  reset = false,
  trendingClassesVariation = 'Control',
) => {
  const address = at.goalSpecialClassHomePath(goalUid, trendingClassesVariation === 'Test1');
  return loadList('specialClassesData', goalUid, address, loadMore, reset);
};

/** Keyed by goal and filter, which is a `value` of `courseFilters`. */
export const getTestSeriesList = (goalUid: string, filter: number, loadMore = false, reset = false) =>
  loadList('testSeriesList', `${goalUid}_${filter}`, at.testSeriesPath(goalUid, filter), loadMore, reset);

export const getEnrolledCourses = (
  goalUid: string,
  status: string,
  loadMore = false,
  reset = false,
  recommendations = false,
) => {
  const address = at.enrolledCoursesPath(goalUid, status, recommendations);
  return loadList('zelraEnrolledCourses', goalUid, address, loadMore, reset);
};

interface FilterOption {
  readonly id: string | number;
}

export const getEnrolledCoursesV2 = (
  goalUid: string,
  choices: Readonly<Record<string, FilterOption | null | undefined>>,
  loadMore = false,
  reset = false,
  recommendations = false,
) => {
  const filters = Object.entries(choices).map(([name, option]) => {
    if (!option || option.id === 'all') return [name, []];
    return [name, name === 'state' ? option.id : [option.id]];
  });
  const address = at.filteredEnrolledCoursesPath(goalUid, Object.fromEntries(filters), recommendations);
  return loadList('zelraEnrolledCourses', goalUid, address, loadMore, reset);
};
