import { createAppNavigator } from '../navigation/createAppNavigator';
import { goalHomeRoutes } from '../screens/GoalHome/routes';
import { liveClassRoutes } from '../screens/LiveClass/routes';
import { mediaRoutes } from '../screens/Media/routes';
import { redirectRoutes } from '../screens/Redirects/routes';
import { reportRoutes } from '../screens/Report/routes';
import { startRoutes } from '../screens/Start/routes';
import { updatesRoutes } from '../screens/Updates/routes';

/** Every screen of the app: a feature's routes are joined here, and nowhere else. */
export const AppNavigator = createAppNavigator({
  ...startRoutes,
  ...goalHomeRoutes,
  ...liveClassRoutes,
  ...mediaRoutes,
  ...redirectRoutes,
  ...reportRoutes,
  ...updatesRoutes,
});
