import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const goalHomeRoutes: FeatureRoutes = {
  GoalHome: {
    load: () => import('./GoalHome'),
    path: 'navigation_reset',
    linkParams: ['goalId'],
    navigationOptions: { header: null },
  },
  // The only page of its home, which couldn't be opened without it. Its feature takes the name over.
  SpecialClasses: { load: () => import('./HomeToCome'), navigationOptions: { header: null } },
};
