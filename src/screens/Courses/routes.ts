import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { enrolledListHeader } from './headers';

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
  TestFeedback: {
    load: () => import('./ZelraSubscriptionFeedback'),
    navigationOptions: showTitle('Your feedback'),
  },
  EnrolledZelraList: {
    load: () => import('./EnrolledZelraList'),
    path: 'enrolled_courses',
    navigationOptions: enrolledListHeader,
  },
  ZelraWatchHistory: {
    load: () => import('./ZelraWatchHistory'),
    path: 'tmp_watch_history',
    navigationOptions: showTitle('Watch History'),
  },
};
