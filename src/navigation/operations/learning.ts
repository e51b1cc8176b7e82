/*
 * Opens goal, syllabus, list, library and notification routes in this app, while both search home
 * operations go to the host. Builders that take options spread them after the defaults, so the
 * caller's values win. The library content and special class operations open the same route under
 * the same key and differ in their parameters. A fixed `key` like theirs doesn't tell pages apart
 * by content, whereas `gotoList` puts the uid into its key.
 */
import type { RouteParams } from '@kovani/app/router/types';
import type { SeeAllType } from '@kovani/app/store/slices/search';
import { THEME_CONSTANTS } from '@kovani/app/theme/tokens';
import { openInHost, opens } from './opens';

/**
 * The annotation matters: the type of `LIST_DEFAULTS` is inferred, so this is what lets callers of
 * `gotoList` pass any `RouteParams` as `analyticsExtraData`. The object is shared between openings
 * and must stay unmodified.
 */
const NO_EVENT_DATA: RouteParams = {};

/**
 * Serves as both values and option type for `gotoList`. With uid 'u1' and { isFromMyLibrary: true
 * }, the key is 'list_u1', that flag is true and the other fields keep these values.
 */
const LIST_DEFAULTS = {
  topologyListsUID: '',
  educatorUsername: '',
  isFromMyLibrary: false,
  analyticsExtraData: NO_EVENT_DATA,
};

/** The lists of a topic or, if not `isTopology`, of an educator. */
const LISTS_DEFAULTS = { isTopology: true, educatorUid: '', educatorUsername: '' };

/** Goals, syllabus, lists, search and the library. */
export const learningOperations = {
  gotoRevampedGoal: opens('RevampedNewGoal', (goalId: string, relativeLink?: string) => ({
    goalId,
    relativeLink,
  })),
  gotoGoalRecommendedCourses: opens('GoalRecommendedCourses', (goalId: string) => ({ goalId })),
  gotoGoalPreferences: opens('GoalPreferences', (goalId: string) => ({ goalId })),
  gotoNewTopic: opens('NewTopic', (topicId: string, relativeLink?: string) => ({ topicId, relativeLink })),
  goToSyllabusTopicScreen: opens('SyllabusTopicScreen', (uid: string) => ({ uid })),
  goToSyllabusTopicDetailsScreen: opens('SyllabusTopicDetails', (uid: string, replace = false) => ({
    replace,
    uid,
  })),
  gotoRecordedContentTopicScreen: opens(
    'RecordedContentTopic',
    (topicGroupName: string, topicGroupUid: string) => ({ topicGroupUid, topicGroupName }),
  ),
  gotoRecordedContentConceptScreen: opens(
    'RecordedContentConcept',
    (topicGroupName: string, title: string, batchUid: string) => ({ batchUid, topicGroupName, title }),
  ),

  gotoList: opens('List', (uid: string, options: Partial<typeof LIST_DEFAULTS> = {}) => ({
    key: `list_${uid}`,
    slug: '',
    uid,
    ...LIST_DEFAULTS,
    ...options,
  })),
  gotoLists: opens(
    'Lists',
    (topicId: string, title: string, options: Partial<typeof LISTS_DEFAULTS> = {}) => ({
      key: 'ListsScreen',
      topicId,
      title,
      ...LISTS_DEFAULTS,
      ...options,
    }),
  ),
  gotoMyLists: opens('MyLists', () => ({})),

  // Takes no `navigation`, unlike most operations here: the first argument is the goal's uid, and
  // passing `navigation` first would send it to the host as the goal.
  goToNewSearchScreen: (goalUid: string) => openInHost('goToSearchHomeScreen', goalUid, ''),
  // The order changes on the way: callers give the source before the goal, the host gets the
  // goal's uid first. Source 'home' and goal { uid: 'g1' } become ('g1', 'home'). A null or
  // missing goal uses the fallback. `_type` and the trailing arguments are dropped.
  gotoZelraSearch: (
    _navigation: unknown,
    source = '',
    _type?: string,
    goal?: { readonly uid: string } | null,
    ..._topic: readonly unknown[]
  ) => openInHost('goToSearchHomeScreen', goal?.uid ?? '', source),
  gotoSearchResults: opens('SearchResultsSeeAll', (query: string, filterType: SeeAllType) => ({
    query,
    filterType,
  })),

  gotoMyLibraryContentScreen: opens('Content', (type: string, showOnlyDownloads = false) => ({
    key: 'MyLibraryContentScreen',
    type,
    showOnlyDownloads,
    showZelraOnlyDownloads: false,
  })),
  gotoZelraDownloadsScreen: opens('ZelraDownloads', (type: string) => ({
    key: 'ZelraDownloadsScreen',
    type,
    showOnlyDownloads: true,
    showZelraOnlyDownloads: true,
  })),
  /** Downloaded special classes are listed with the other downloads. */
  gotoSpecialClassSeeAllScreen: opens('Content', (title: string) => ({
    key: 'MyLibraryContentScreen',
    type: THEME_CONSTANTS.DOWNLOADS,
    showOnlyDownloads: true,
    showZelraOnlyDownloads: false,
    title,
  })),
  gotoMyLibraryFreeCoursesScreen: opens('MyLibrarySpotifyVariation', () => ({})),
  gotoContinueWatching: opens('ContinueWatching', () => ({})),
  gotoActivityScreen: opens('Activity', () => ({})),
  gotoNotifications: opens('Notification', () => ({})),
  gotoNotificationPreferenceList: opens('NotificationPreferenceList', () => ({})),
  goToNotificationPreferences: opens(
    'NotificationPreferenceDetail',
    (title: string, preferenceIndex: number) => ({ title, notification: title, preferenceIndex }),
  ),
};
