import { createAppNavigator } from '@kovani/app/navigation/createAppNavigator';
import { accountRoutes } from '@kovani/app/screens/Account/routes';
import { courseRoutes } from '@kovani/app/screens/Courses/routes';
import { goalHomeRoutes } from '@kovani/app/screens/GoalHome/routes';
import { goalRoutes } from '@kovani/app/screens/Goals/routes';
import { homeFeedRoutes } from '@kovani/app/screens/HomeFeed/routes';
import { libraryRoutes } from '@kovani/app/screens/Library/routes';
import { listRoutes } from '@kovani/app/screens/Lists/routes';
import { liveClassRoutes } from '@kovani/app/screens/LiveClass/routes';
import { mediaRoutes } from '@kovani/app/screens/Media/routes';
import { onboardingTestRoutes } from '@kovani/app/screens/OnboardingTest/routes';
import { redirectRoutes } from '@kovani/app/screens/Redirects/routes';
import { reportRoutes } from '@kovani/app/screens/Report/routes';
import { searchRoutes } from '@kovani/app/screens/Search/routes';
import { startRoutes } from '@kovani/app/screens/Start/routes';
import { syllabusRoutes } from '@kovani/app/screens/Syllabus/routes';
import { testAttemptRoutes } from '@kovani/app/screens/TestAttempt/routes';
import { testsTabRoutes } from '@kovani/app/screens/TestsTab/routes';
import { updatesRoutes } from '@kovani/app/screens/Updates/routes';

/** The only place where the features' routes are registered. */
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
  ...onboardingTestRoutes,
  ...redirectRoutes,
  ...reportRoutes,
  ...searchRoutes,
  ...syllabusRoutes,
  ...testAttemptRoutes,
  ...testsTabRoutes,
  ...updatesRoutes,
});
