import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const goalHomeRoutes: FeatureRoutes = {
  GoalHome: {
    load: () => import('./GoalHome'),
    path: 'navigation_reset',
    page: [],
    linkParams: ['goalId'],
    navigationOptions: { header: null },
  },
};
