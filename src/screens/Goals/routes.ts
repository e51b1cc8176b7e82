/*
 * Maps the route names of the goal pages to their screens, URL patterns and header options. Each
 * screen is behind a dynamic import, so its module is fetched only when load is called.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { goalHeader, topicHeader } from './headers';

export const goalRoutes: FeatureRoutes = {
  // URLs that include a goal's slug also open its home.
  RevampedNewGoal: {
    load: () => import('./GoalScreen'),
    path: 'goal/:goalId',
    page: ['goalId'],
    linkParams: ['title', 'showCross'],
    navigationOptions: goalHeader,
  },
  GoalPreferences: {
    load: () => import('./GoalPreferencesScreen'),
    navigationOptions: showTitle('Your preferences'),
  },
  NewTopic: {
    // Both patterns supply topicId, the one parameter that TopicScreen reads. The slug only makes
    // the URL readable and doesn't help to find the node.
    load: () => import('./TopicScreen'),
    path: ['topic/:slug/:topicId', 'topic/:topicId'],
    page: ['topicId'],
    navigationOptions: topicHeader,
  },
  GoalRecommendedCourses: {
    load: () => import('./RecommendedCoursesScreen'),
    navigationOptions: { headerType: 'light', isHeaderElevated: true },
  },
};
