import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { EnrolledListSkeleton } from './enrolledListParts';
import { enrolledListHeader, topicCoursesHeader, topicHeader, topicSectionHeader } from './headers';
import { onboardingHeader, recommendationHeader } from './onboarding/headers';

/** The page renders its own title. */
const coursePage = { title: '', headerType: 'light' } as const;

export const courseRoutes: FeatureRoutes = {
  ZelraCourseLandingScreen: {
    load: () => import('./ZelraCourseLandingScreen'),
    path: ['course/:slug/:uid', 'course/:uid'],
    linkParams: ['lessonId', 'isTestExperienceOptimisationExpEnabled'],
    navigationOptions: coursePage,
  },
  ZelraSubscriptionCourseScreen: {
    load: () => import('./ZelraSubscriptionCourseScreen'),
    navigationOptions: coursePage,
  },
  ZelraSubscriptionCourseUnenrolledScreen: {
    load: () => import('./ZelraSubscriptionCourseUnenrolledScreen'),
    navigationOptions: coursePage,
  },
  ZelraCourseDetailsScreen: {
    load: () => import('./ZelraCourseDetailsScreen'),
    navigationOptions: showTitle('Details'),
  },
  ZelraCourseUpdates: {
    load: () => import('./ZelraCourseUpdates'),
    navigationOptions: showTitle('Updates'),
  },
  BatchesUpdatesScreen: {
    load: () => import('./BatchesUpdatesScreen'),
    path: 'batch/:slug/:uid/updates',
    navigationOptions: showTitle('Updates'),
  },
  ZelraTopicTopology: {
    load: () => import('./topic/ZelraTopicTopology'),
    path: 'topic/:slug/:topicId/courses',
    linkParams: ['title'],
    navigationOptions: topicHeader,
  },
  ZelraTopicCourses: {
    load: () => import('./topic/ZelraTopicCourses'),
    path: 'topic/:slug/:topicId/all-courses',
    linkParams: ['title'],
    navigationOptions: topicCoursesHeader,
  },
  ZelraTopicCourseList: {
    load: () => import('./topic/ZelraTopicCourses'),
    navigationOptions: topicSectionHeader,
  },
  ZelraSubscriptionOnboarding: {
    load: () => import('./onboarding/ZelraSubscriptionOnboarding'),
    path: 'goal/:goalSlug/:goalId/first-courses',
    linkParams: ['goalName', 'subscriptionType', 'subscriptionDuration'],
    navigationOptions: onboardingHeader,
  },
  ZelraOnboardingRecommendation: {
    load: () => import('./onboarding/ZelraOnboardingRecommendation'),
    path: 'goal/:goalSlug/:goalId/recommended',
    linkParams: ['source'],
    navigationOptions: recommendationHeader,
  },
  ZelraSubscriptionLanguageSelection: {
    load: () => import('./onboarding/ZelraSubscriptionLanguage'),
    path: 'goal/:goalSlug/:goalId/choose-language',
    navigationOptions: showTitle('Language'),
  },
  ZelraSubscriptionAccountLanguage: {
    load: () => import('./onboarding/ZelraSubscriptionLanguage'),
    path: 'goal/:goalSlug/:goalId/language',
    navigationOptions: showTitle('Language'),
  },
  TestFeedback: {
    load: () => import('./ZelraSubscriptionFeedback'),
    navigationOptions: showTitle('Your feedback'),
  },
  EnrolledZelraList: {
    load: () => import('./EnrolledZelraList'),
    getPlaceholder: () => EnrolledListSkeleton,
    path: 'enrolled_courses',
    navigationOptions: enrolledListHeader,
  },
  ZelraPreviouslyPurchasedCourses: {
    load: () => import('./ZelraPreviouslyPurchasedCourses'),
    path: 'goal/:goalSlug/:goalId/purchased-courses',
    navigationOptions: showTitle('Purchased courses'),
  },
  ZelraWatchHistory: {
    load: () => import('./ZelraWatchHistory'),
    path: 'tmp_watch_history',
    navigationOptions: showTitle('Watch History'),
  },
};
