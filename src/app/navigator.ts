import { createAppNavigator } from '@kovani/app/navigation/createAppNavigator';
import { accountRoutes } from '@kovani/app/screens/Account/routes';
import { contestRoutes } from '@kovani/app/screens/Contest/routes';
import { courseRoutes } from '@kovani/app/screens/Courses/routes';
import { creditRoutes } from '@kovani/app/screens/Credits/routes';
import { faqRoutes } from '@kovani/app/screens/Faq/routes';
import { goalHomeRoutes } from '@kovani/app/screens/GoalHome/routes';
import { goalRoutes } from '@kovani/app/screens/Goals/routes';
import { homeFeedRoutes } from '@kovani/app/screens/HomeFeed/routes';
import { homeRoutes } from '@kovani/app/screens/Homes/routes';
import { leaderboardRoutes } from '@kovani/app/screens/Leaderboards/routes';
import { libraryRoutes } from '@kovani/app/screens/Library/routes';
import { listRoutes } from '@kovani/app/screens/Lists/routes';
import { liveClassRoutes } from '@kovani/app/screens/LiveClass/routes';
import { mediaRoutes } from '@kovani/app/screens/Media/routes';
import { milestoneRoutes } from '@kovani/app/screens/Milestones/routes';
import { onboardingTestRoutes } from '@kovani/app/screens/OnboardingTest/routes';
import { paymentRoutes } from '@kovani/app/screens/Payment/routes';
import { practiceRoutes } from '@kovani/app/screens/PracticeSession/routes';
import { profileRoutes } from '@kovani/app/screens/Profile/routes';
import { quizRoutes } from '@kovani/app/screens/Quiz/routes';
import { liveQuizRoutes } from '@kovani/app/screens/QuizGamification/routes';
import { redirectRoutes } from '@kovani/app/screens/Redirects/routes';
import { reportRoutes } from '@kovani/app/screens/Report/routes';
import { searchRoutes } from '@kovani/app/screens/Search/routes';
import { startRoutes } from '@kovani/app/screens/Start/routes';
import { storyRoutes } from '@kovani/app/screens/Stories/routes';
import { subjectiveTestRoutes } from '@kovani/app/screens/SubjectiveTest/routes';
import { syllabusRoutes } from '@kovani/app/screens/Syllabus/routes';
import { talkRoutes } from '@kovani/app/screens/TalkToKovani/routes';
import { testAttemptRoutes } from '@kovani/app/screens/TestAttempt/routes';
import { testLeaderboardRoutes } from '@kovani/app/screens/TestLeaderboard/routes';
import { testResultsRoutes } from '@kovani/app/screens/TestResults/routes';
import { testsTabRoutes } from '@kovani/app/screens/TestsTab/routes';
import { updatesRoutes } from '@kovani/app/screens/Updates/routes';

/** The only place where the features' routes are registered. */
export const AppNavigator = createAppNavigator({
  ...startRoutes,
  ...accountRoutes,
  ...contestRoutes,
  ...courseRoutes,
  ...faqRoutes,
  ...creditRoutes,
  ...goalHomeRoutes,
  ...goalRoutes,
  ...homeFeedRoutes,
  ...homeRoutes,
  ...libraryRoutes,
  ...listRoutes,
  ...liveClassRoutes,
  ...liveQuizRoutes,
  ...mediaRoutes,
  ...onboardingTestRoutes,
  ...paymentRoutes,
  ...practiceRoutes,
  ...leaderboardRoutes,
  ...milestoneRoutes,
  ...profileRoutes,
  ...redirectRoutes,
  ...reportRoutes,
  ...searchRoutes,
  ...storyRoutes,
  ...subjectiveTestRoutes,
  ...syllabusRoutes,
  ...talkRoutes,
  ...testAttemptRoutes,
  ...testLeaderboardRoutes,
  ...testResultsRoutes,
  ...quizRoutes,
  ...testsTabRoutes,
  ...updatesRoutes,
});
