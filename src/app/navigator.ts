import { createAppNavigator } from '../navigation/createAppNavigator';
import { accountRoutes } from '../screens/Account/routes';
import { courseRoutes } from '../screens/Courses/routes';
import { goalHomeRoutes } from '../screens/GoalHome/routes';
import { goalRoutes } from '../screens/Goals/routes';
import { homeFeedRoutes } from '../screens/HomeFeed/routes';
import { libraryRoutes } from '../screens/Library/routes';
import { listRoutes } from '../screens/Lists/routes';
import { liveClassRoutes } from '../screens/LiveClass/routes';
import { mediaRoutes } from '../screens/Media/routes';
import { redirectRoutes } from '../screens/Redirects/routes';
import { reportRoutes } from '../screens/Report/routes';
import { searchRoutes } from '../screens/Search/routes';
import { startRoutes } from '../screens/Start/routes';
import { syllabusRoutes } from '../screens/Syllabus/routes';
import { updatesRoutes } from '../screens/Updates/routes';

/** Every screen of the app: a feature's routes are joined here, and nowhere else. */
export const AppNavigator = createAppNavigator({
  ...startRoutes,
  ...accountRoutes,
  ...courseRoutes,
  ...goalHomeRoutes,
  ...goalRoutes,
  ...homeFeedRoutes,
  ...libraryRoutes,
  ...listRoutes,
  ...liveClassRoutes,
  ...mediaRoutes,
  ...redirectRoutes,
  ...reportRoutes,
  ...searchRoutes,
  ...syllabusRoutes,
  ...updatesRoutes,
});
