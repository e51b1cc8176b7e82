import type { SeeAllType } from '@kovani/app/store/slices/search';
import type { UnknownRecord } from '@kovani/platform/read';
import type { RouteName } from '../routeNames';

interface LibrarySection {
  type: string;
  showOnlyDownloads?: boolean;
  showZelraOnlyDownloads?: boolean;
  title?: string;
}

/** Start, links, lists, goals and the syllabus. */
export interface LearningParams {
  // Start and links
  Main: { internalResetLink?: string };
  GoalHome: {
    goalId?: string;
    isSubscribed?: boolean;
    isPracticeSession?: boolean;
    drawerNav?: RouteName;
    tabIndex?: number;
    syllabusUrl?: string;
    isD7Flow?: boolean;
    refreshesProfile?: boolean;
  };
  NavigationResetScreen: { internalResetLink: string };
  ClassDeeplinkRedirectionScreen: { uid: string; liveClassMetaData?: unknown };
  DoubtSolutionRedirectionScreen: { lesson?: unknown; ds_event_data?: unknown };
  LiveMentoringSessionScreen: {
    session?: unknown;
    is_free_trial?: boolean;
    lm_event_data?: unknown;
    should_reinit?: boolean;
  };
  SpecialClassRedirectionScreen: { goalId?: string };
  SpecialClassDetailsLanding: {
    course: { readonly uid: string; readonly title?: string | null };
    redirectToClass?: boolean;
    extraEventsData?: UnknownRecord;
    sourceSection?: string;
    refreshData?: boolean;
    isFromEducatorFreeClass?: boolean;
  };
  FreePlatformLessonRedirection: { lessonUid: string };
  TestSeriesRedirectionScreen: { quizId: string; goalUid?: string; isScholarship?: boolean; meta?: string };
  VantorRedirectionScreen: { contestUid: string; goalUid: string; languageCode?: number };
  Report: { type: string; uid: string };
  VideoEmbed: { videoUrl: string };
  ExpandedImageView: {
    imageUrl: string;
    enablePinchToZoom?: boolean;
    isLatexImage?: boolean;
    imageFullSize?: boolean;
  };

  // Search, lists, library, notifications
  Search: { query?: string; context?: string; cid?: string; extraEventsData?: UnknownRecord };
  SearchResultsSeeAll: { query: string; filterType: SeeAllType };
  List: {
    uid: string;
    slug?: string;
    topologyListsUID?: string;
    educatorUsername?: string;
    isFromMyLibrary?: boolean;
    analyticsExtraData?: UnknownRecord;
  };
  Lists: {
    topicId: string;
    title?: string;
    isTopology?: boolean;
    educatorUid?: string;
    educatorUsername?: string;
  };
  Content: LibrarySection;
  ZelraDownloads: LibrarySection;
  SavedContent: { goalId: string };
  SavedItems: { entityType: number; goalId: string };
  NotificationPreferenceDetail: { preferenceIndex: number; title?: string; notification?: string };

  // Goals and syllabus
  RevampedNewGoal: { goalId: string; title?: string; showCross?: boolean; relativeLink?: string };
  GoalPreferences: { goalId: string };
  NewTopic: { topicId: string; relativeLink?: string };
  RecordedContentTopic: { topicGroupUid: string; topicGroupName?: string };
  RecordedContentConcept: { batchUid: string; topicGroupName?: string; title?: string };
  SyllabusTopicScreen: { uid: string; title?: string };
  SyllabusTopicDetails: { uid: string; title?: string };
}
