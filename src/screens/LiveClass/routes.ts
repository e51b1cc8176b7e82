import type { FeatureRoutes } from '../../navigation/types';

export const liveClassRoutes: FeatureRoutes = {
  LiveClass: { load: () => import('./LiveScreen'), isFullScreen: true },
};
