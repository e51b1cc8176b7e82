import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const goalRoutes: FeatureRoutes = {
  // Addresses that name a goal's slug, too, lead to its home.
  RevampedNewGoal: {
    load: () => import('./GoalScreen'),
    path: 'goal/:goalId',
    linkParams: ['title', 'showCross'],
  },
  NewTopic: { load: () => import('./TopicScreen'), path: ['topic/:slug/:topicId', 'topic/:topicId'] },
  GoalRecommendedCourses: {
    load: () => import('./RecommendedCoursesScreen'),
    navigationOptions: { headerType: 'light', isHeaderElevated: true },
  },
};
