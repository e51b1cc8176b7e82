import type { UnknownRecord } from '@kovani/platform/read';

interface CoursePage {
  uid: string;
  title?: string | null;
  lessonId?: string | null;
  extraEventsData?: UnknownRecord;
  lesson_highlighted?: UnknownRecord;
  isTestExperienceOptimisationExpEnabled?: boolean;
}

interface OpenedCoursePage extends CoursePage {
  refreshData?: boolean;
  isNewlyEnrolled?: boolean;
}

interface TopicCourses {
  topicId: string;
  title?: string;
  type?: string;
  extraEventsData?: UnknownRecord;
}

/** Subscription courses and classes. */
export interface CourseParams {
  // Subscription courses
  ZelraCourseLandingScreen: CoursePage & { slug?: string; isFromEducatorFreeClass?: boolean };
  ZelraSubscriptionCourseScreen: OpenedCoursePage;
  ZelraSubscriptionCourseUnenrolledScreen: OpenedCoursePage;
  ZelraCourseDetailsScreen: { uid: string };
  ZelraTopicTopology: { topicId: string; title?: string };
  ZelraTopicCourses: TopicCourses;
  ZelraTopicCourseList: TopicCourses;
  ZelraSubscriptionOnboarding: {
    goalId: string;
    goalName?: string;
    subscriptionType?: string;
    subscriptionDuration?: unknown;
  };
  ZelraOnboardingRecommendation: { goalId: string; source?: string };
  ZelraSubscriptionLanguageSelection: { goalId: string };
  ZelraSubscriptionAccountLanguage: { goalId: string };
  EnrolledZelraList: { title?: string; type?: string };
  ZelraPreviouslyPurchasedCourses: { goalId: string };
  GoalRecommendedCourses: { goalId: string };
  ZelraSubscriptionLearnMore: { title?: string; isFaq?: boolean };
  TestFeedback: { courseUid: string; currentRating?: number };

  // Classes
  LiveClass: {
    /** The class, the session with a mentor, or the URL of a solution's video. */
    sessionUid: string;
    lesson?: unknown;
    courseId?: string;
    goalId?: string;
    isDownloaded?: unknown;
    basePath?: unknown;
    isWebM?: unknown;
    metaData?: unknown;
    downloadInfo?: unknown;
    isRecordedContent?: boolean;
    liveClassClickSource?: unknown;
    slideUid?: unknown;
    jumpToSyncEventId?: unknown;
    sourceScreen?: unknown;
    analyticsData?: UnknownRecord;
    isLiveMentoring?: boolean;
    isLiveMentoringRecorded?: boolean;
    objectUid?: unknown;
    objectType?: unknown;
    lmEventData?: unknown;
    lmSessionCreditsData?: unknown;
    verticalType?: unknown;
    publisherDetails?: unknown;
    shouldReinitLayer?: boolean;
    isDoubtMode?: boolean;
    isContest?: boolean;
    isDoubtBrowse?: boolean;
    dbEventData?: unknown;
    onBackPress?: () => void;
    goToScreen?: unknown;
  };
  BookClassLanding: {
    uid: string;
    slug?: string;
    fromOnboarding?: boolean;
    isSubscribedToGoal?: boolean;
    isPracticeSession?: boolean;
  };
  BookClassDetailScreen: { courseUid: string; uid?: string; slug?: string };
  SpecialClassZelraSubscriptionScreen: { educatorUid: string; experimentHelperObject?: unknown };
  SpecialClassFeaturedEducatorsListLandingScreen: { goalId: string };
  SpecialClassFeaturedEducatorsListScreen: { goalId: string };
}
