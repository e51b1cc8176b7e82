/*
 * Registers the live class screen, whose code loads on demand.
 */
import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const liveClassRoutes: FeatureRoutes = {
  LiveClass: { load: () => import('./LiveScreen'), page: ['sessionUid'], isFullScreen: true },
};
