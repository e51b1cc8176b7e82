import type { RouteParams } from '../../router/types';
import { openInHost, opens } from './opens';

/** Goals, syllabus, lists, search and the library. */
export const learningOperations = {
  gotoRevampedGoal: opens('RevampedNewGoal', (goalId: string, relativeLink?: string) => ({
    goalId,
    relativeLink,
  })),
  gotoGoalRecommendedCourses: opens('GoalRecommendedCourses', (goalId: string) => ({ goalId })),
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

  gotoList: opens(
    'List',
    (
      uid: string,
      topologyListsUID = '',
      educatorUsername = '',
      isFromMyLibrary = false,
      _slug?: unknown,
      analyticsExtraData: RouteParams = {},
    ) => ({ slug: '', uid, topologyListsUID, educatorUsername, isFromMyLibrary, analyticsExtraData }),
    ({ uid }) => `list_${uid}`,
  ),
  gotoLists: opens(
    'Lists',
    (topicId: string, title: string, isTopology = true, educatorUid = '', educatorUsername = '') => ({
      topicId,
      title,
      isTopology,
      educatorUid,
      educatorUsername,
    }),
    () => 'ListsScreen',
  ),
  gotoMyLists: opens('MyLists', () => ({})),

  goToNewSearchScreen: (goalUid: string) => openInHost('goToSearchHomeScreen', goalUid, ''),
  gotoSearchResults: opens('SearchResultsSeeAll', (query: string) => ({ query })),

  gotoMyLibraryContentScreen: opens(
    'Content',
    (type: string, showOnlyDownloads = false) => ({ type, showOnlyDownloads, showZelraOnlyDownloads: false }),
    () => 'MyLibraryContentScreen',
  ),
  gotoZelraDownloadsScreen: opens(
    'ZelraDownloads',
    (type: string) => ({ type, showOnlyDownloads: true, showZelraOnlyDownloads: true }),
    () => 'ZelraDownloadsScreen',
  ),
  gotoSpecialClassSeeAllScreen: opens('SpecialClassDownloads', (title: string) => ({ title })),
  gotoMyLibraryFreeCoursesScreen: opens('MyLibrarySpotifyVariation', () => ({})),
  gotoActivityScreen: opens('Activity', () => ({})),
  goToNotificationPreferences: opens(
    'NotificationPreferenceDetail',
    (title: string, preferenceIndex: number) => ({ title, notification: title, preferenceIndex }),
  ),
};
