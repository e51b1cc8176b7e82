import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const goalHomeRoutes: FeatureRoutes = {
  GoalHome: {
    load: () => import('./GoalHome'),
    path: 'navigation_reset',
    linkParams: ['goalId'],
    navigationOptions: { header: null },
  },
  // A placeholder: this home can't open without its only page. Its feature will replace the route.
  SpecialClasses: { load: () => import('./HomeToCome'), navigationOptions: { header: null } },
};
