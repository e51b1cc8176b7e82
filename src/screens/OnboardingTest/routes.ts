/*
 * Declares the routes of the first-week test. Each screen is imported when its route is first
 * loaded, which keeps it out of the initial bundle where the bundler splits code.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const onboardingTestRoutes: FeatureRoutes = {
  D7TestSeriesQA: {
    load: () => import('./D7FeatureTestSeriesQAScreen'),
    page: ['goalUid'],
    navigationOptions: { header: null },
  },
  D7FeatureTestSeriesResultScreen: {
    load: () => import('./D7FeatureTestSeriesResultScreen'),
    page: [],
    navigationOptions: showTitle('Results'),
  },
  D7FeatureTestResultsScreen: {
    load: () => import('./D7FeatureTestResultsScreen'),
    navigationOptions: showTitle('Quiz Results'),
  },
};
