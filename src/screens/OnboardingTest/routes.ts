import { titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const onboardingTestRoutes: FeatureRoutes = {
  D7TestSeriesQA: {
    load: () => import('./D7FeatureTestSeriesQAScreen'),
    navigationOptions: { header: null },
  },
  D7FeatureTestSeriesResultScreen: {
    load: () => import('./D7FeatureTestSeriesResultScreen'),
    navigationOptions: titled('Results'),
  },
  D7FeatureTestResultsScreen: {
    load: () => import('./D7FeatureTestResultsScreen'),
    navigationOptions: titled('Quiz Results'),
  },
};
