import type { FeatureRoutes, ScreenRoute } from '../../navigation/types';

const firstTab: ScreenRoute = { load: () => import('./FirstTab'), navigationOptions: { header: null } };

export const goalHomeRoutes: FeatureRoutes = {
  GoalHome: {
    load: () => import('./GoalHome'),
    path: 'navigation_reset',
    linkParams: ['goalId'],
    navigationOptions: { header: null },
  },
  // A feature that brings one of these screens takes its name over.
  Schedule: firstTab,
  ZelraUnsubscribedHome: firstTab,
  SpecialClasses: firstTab,
};
