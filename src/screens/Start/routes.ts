/*
 * Registers the launch and reset routes, both without a header. `NavigationResetScreen` resets to
 * `Main` by name, so that key must stay in step with it.
 */
import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const startRoutes: FeatureRoutes = {
  Main: { load: () => import('./SplashScreen'), navigationOptions: { header: null } },
  NavigationResetScreen: {
    load: () => import('./NavigationResetScreen'),
    navigationOptions: { header: null },
  },
};
