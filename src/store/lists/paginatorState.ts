import { entryOf } from '../sliceTools';
import {
  initialListState,
  type ListFamily,
  NO_LISTS,
  type PaginatedListState,
  type PaginatedLists,
} from './paginatedLists';

/** The names under which the features keep their lists. */
export const LIST_NAMES = [
  'allArticlesInCategory',
  'attemptedQuizzes',
  'batchDiscussionForumStories',
  'channelStories',
  'collectionItems',
  'collectionReviews',
  'completedCourses',
  'contestLeaderboard',
  'createdLists',
  'continueWatching',
  'creditLogs',
  'dynamicListFeed',
  'educatorCourses',
  'educatorCoursesAndFilters',
  'educatorLeaderboard',
  'educatorLists',
  'educatorTestimonials',
  'educatorsList',
  'favouriteEducatorsList',
  'featuredEducators',
  'getTickets',
  'goalContinueWatchingZelraCourses',
  'goalRecentlyStartedCourses',
  'goalSpecialClassZelraCourses',
  'homeFeed',
  'hostedQuizzes',
  'leaderboard',
  'learnerCourses',
  'learnerZelraCourses',
  'library',
  'listCourses',
  'listEducators',
  'liveQuizTopics',
  'moreCourses',
  'newTestResults',
  'notifications',
  'pastContests',
  'postComments',
  'practiceLeaderboard',
  'quizLeaderboard',
  'quizNewLeaderboard',
  'savedContent',
  'savedLists',
  'searchFeedData',
  'searchResults',
  'specialClassesBooking',
  'specialClassesData',
  'storyComments',
  'streakHistory',
  'syllabusCompletedCourses',
  'testResults',
  'testSeriesList',
  'topicAllZelraCourses',
  'topicCompletedZelraCourses',
  'topicOngoingZelraCourses',
  'topicUpcomingZelraCourses',
  'topologyCategories',
  'topologyNodeChildren',
  'topologyNodeChildrenCourses',
  'topologyNodeCourses',
  'topologyNodeLists',
  'userFeed',
  'watchHistory',
  'zelraCourseItems',
  'zelraCourses',
  'zelraDiscussionForumStories',
  'zelraEnrolledCourses',
  'zelraGoalHomeFeed',
  'zelraLiveClasses',
  'zelraPreviouslyPurchased',
  'zelraWatchHistory',
] as const;

export type ListName = (typeof LIST_NAMES)[number];

/** Lists by name and key. Every name has its group from the start, be it empty. */
export type PaginatorState = Readonly<Record<ListName, PaginatedLists>>;

export interface PaginatorRootState {
  readonly paginator: PaginatorState;
}

// Every name gets its group; only the library's type of `fromEntries` forgets the names.
export const emptyPaginator = Object.fromEntries(
  LIST_NAMES.map((name) => [name, NO_LISTS]),
) as PaginatorState;

/** What a feature adds to the lists: how they are filled, by name. Several families can fill one name. */
export type ListFamilies = Readonly<Partial<Record<ListName, ListFamily | readonly ListFamily[]>>>;

/** A list as it stands; the empty, unloaded one where nothing was asked for yet. */
export const selectList = (
  { paginator }: PaginatorRootState,
  name: ListName,
  key: string,
): PaginatedListState => entryOf(paginator[name], key) ?? initialListState;
