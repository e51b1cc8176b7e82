import type { FeatureRoutes } from '../../navigation/types';

/** The page says itself what the course is called. */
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
  ZelraWatchHistory: {
    load: () => import('./ZelraWatchHistory'),
    path: 'tmp_watch_history',
    navigationOptions: { title: 'Watch History', headerType: 'light', isHeaderElevated: true },
  },
};
