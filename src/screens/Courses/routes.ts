/*
 * Maps the names of the course screens to modules that are imported on demand, so listing a route
 * here doesn't load its screen. Some entries also have URL patterns; where an entry has both page
 * and path, each name in page is a placeholder in the path, so the two must be renamed together.
 * Headers and the list skeleton are imported statically and are at hand before a screen's module
 * has arrived. The onboarding tests spread this object into their test app and open its routes by
 * name.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { EnrolledListSkeleton } from './enrolledListParts';
import { enrolledListHeader, topicCoursesHeader, topicHeader, topicSectionHeader } from './headers';
import { onboardingHeader, recommendationHeader } from './onboarding/headers';

/** The page renders its own title. */
const coursePage = { title: '', headerType: 'light' } as const;

export const courseRoutes: FeatureRoutes = {
  ZelraCourseLandingScreen: {
    // The longer pattern also takes in the host's test series URLs: course/test-series/abc gives
    // the slug "test-series" and the uid "abc". For that slug pageOf never answers 'testSeries',
    // which keeps such a link from going back to the host.
    load: () => import('./ZelraCourseLandingScreen'),
    path: ['course/:slug/:uid', 'course/:uid'],
    page: ['uid'],
    linkParams: ['lessonId', 'isTestExperienceOptimisationExpEnabled'],
    navigationOptions: coursePage,
  },
  ZelraSubscriptionCourseScreen: {
    load: () => import('./ZelraSubscriptionCourseScreen'),
    page: ['uid'],
    navigationOptions: coursePage,
  },
  ZelraSubscriptionCourseUnenrolledScreen: {
    load: () => import('./ZelraSubscriptionCourseUnenrolledScreen'),
    page: ['uid'],
    navigationOptions: coursePage,
  },
  ZelraCourseDetailsScreen: {
    load: () => import('./ZelraCourseDetailsScreen'),
    navigationOptions: showTitle('Details'),
  },
  ZelraCourseUpdates: {
    load: () => import('./ZelraCourseUpdates'),
    page: ['uid'],
    navigationOptions: showTitle('Updates'),
  },
  BatchesUpdatesScreen: {
    load: () => import('./BatchesUpdatesScreen'),
    path: 'batch/:slug/:uid/updates',
    page: ['uid'],
    navigationOptions: showTitle('Updates'),
  },
  ZelraTopicTopology: {
    load: () => import('./topic/ZelraTopicTopology'),
    path: 'topic/:slug/:topicId/courses',
    page: ['topicId'],
    linkParams: ['title'],
    navigationOptions: topicHeader,
  },
  ZelraTopicCourses: {
    load: () => import('./topic/ZelraTopicCourses'),
    path: 'topic/:slug/:topicId/all-courses',
    page: ['topicId'],
    linkParams: ['title'],
    navigationOptions: topicCoursesHeader,
  },
  ZelraTopicCourseList: {
    // Shares its module with ZelraTopicCourses, but takes a type besides the topic and has no URL,
    // so it is opened from within the app.
    load: () => import('./topic/ZelraTopicCourses'),
    page: ['topicId', 'type'],
    navigationOptions: topicSectionHeader,
  },
  ZelraSubscriptionOnboarding: {
    load: () => import('./onboarding/ZelraSubscriptionOnboarding'),
    path: 'goal/:goalSlug/:goalId/first-courses',
    page: ['goalId'],
    linkParams: ['goalName', 'subscriptionType', 'subscriptionDuration'],
    navigationOptions: onboardingHeader,
  },
  ZelraOnboardingRecommendation: {
    load: () => import('./onboarding/ZelraOnboardingRecommendation'),
    path: 'goal/:goalSlug/:goalId/recommended',
    page: ['goalId'],
    linkParams: ['source'],
    navigationOptions: recommendationHeader,
  },
  ZelraSubscriptionLanguageSelection: {
    // One module serves both language routes. They differ in their button and in where they lead:
    // this one continues to GoalHome, the account one saves and goes to Main.
    load: () => import('./onboarding/ZelraSubscriptionLanguage'),
    path: 'goal/:goalSlug/:goalId/choose-language',
    page: ['goalId'],
    navigationOptions: showTitle('Language'),
  },
  ZelraSubscriptionAccountLanguage: {
    load: () => import('./onboarding/ZelraSubscriptionLanguage'),
    path: 'goal/:goalSlug/:goalId/language',
    page: ['goalId'],
    navigationOptions: showTitle('Language'),
  },
  TestFeedback: {
    // The param is courseUid here, not uid as on the other course routes.
    load: () => import('./ZelraSubscriptionFeedback'),
    page: ['courseUid'],
    navigationOptions: showTitle('Your feedback'),
  },
  EnrolledZelraList: {
    load: () => import('./EnrolledZelraList'),
    // Returns the component itself, not an element.
    getPlaceholder: () => EnrolledListSkeleton,
    path: 'enrolled_courses',
    page: [],
    navigationOptions: enrolledListHeader,
  },
  ZelraPreviouslyPurchasedCourses: {
    load: () => import('./ZelraPreviouslyPurchasedCourses'),
    path: 'goal/:goalSlug/:goalId/purchased-courses',
    page: ['goalId'],
    navigationOptions: showTitle('Purchased courses'),
  },
  ZelraWatchHistory: {
    load: () => import('./ZelraWatchHistory'),
    path: 'tmp_watch_history',
    navigationOptions: showTitle('Watch History'),
  },
};
