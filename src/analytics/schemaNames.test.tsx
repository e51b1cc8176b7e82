/*
 * Opens the app's screens in a test app and checks that the paths which the host's schema reads
 * from them have values. For each row of the table, a schema is installed that copies all listed
 * paths into one event; an action with the mounted screen's props is then dispatched, and the
 * event is picked out of the recorded host calls. A second test covers `screen_state` instead, by
 * tapping a real button. A failure in the first test means that a prop was renamed or removed and
 * needs an entry in the `sources` table of `schemaNames.ts`.
 */
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import type { RouteParams } from '@kovani/app/router/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { courseRoutes } from '@kovani/app/screens/Courses/routes';
import { faqRoutes } from '@kovani/app/screens/Faq/routes';
import { homeFeedRoutes } from '@kovani/app/screens/HomeFeed/routes';
import { libraryRoutes } from '@kovani/app/screens/Library/routes';
import { milestoneRoutes } from '@kovani/app/screens/Milestones/routes';
import { paymentRoutes } from '@kovani/app/screens/Payment/routes';
import { practiceRoutes } from '@kovani/app/screens/PracticeSession/routes';
import { profileRoutes } from '@kovani/app/screens/Profile/routes';
import { syllabusRoutes } from '@kovani/app/screens/Syllabus/routes';
import { testAttemptRoutes } from '@kovani/app/screens/TestAttempt/routes';
import { testResultsRoutes } from '@kovani/app/screens/TestResults/routes';
import { testsTabRoutes } from '@kovani/app/screens/TestsTab/routes';
import { readPath, readRecord } from '@kovani/platform/read';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { tapButton } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { expect, it, vi } from 'vitest';
import { updateSchema } from './eventSchema';
import { handleEvent } from './handleEvent';

/**
 * As a route parameter, the username fills the `{username}` keys of the sources unless the screen
 * has a prop of that name.
 */
const educator = { username: 'meeraraghavan' };
/**
 * With this parameter the source `quiz.quizzes.{quizId}` becomes `quiz.quizzes.QUZ0103001`, so the
 * results and instructions screens can find their quiz in the store.
 */
const quiz = { quizId: 'QUZ0103001' };

/** The host's schema reads these of each screen, so they must not change with the screens' props. */
const screens: readonly (readonly [string, RouteParams, FeatureRoutes, string])[] = [
  [
    'TestsTabScreen',
    {},
    testsTabRoutes,
    `currentGoalUid currentGoal.name userData.uid auth.username accessControl.is_first_contest
    onboardingPreferences selectedFilterIndex testSeriesList.total goalInfo.tests_count practiceSugesstions.results
    nextQuizDetails.code nextQuizDetails.start_time timeDiffServer upcomingContest.uid myRating.current_rating
    cmsContestDetails cmsContestRatings.levels`,
  ],
  [
    'PracticeTab',
    {},
    practiceRoutes,
    `goalUid goalDetails.name goalInfo.tests_count currentGoal.name user.uid auth.uid languages.0.code
    userLanguagePreference topologies.results.0.name levelDetails.7_day_percentile activeSessionInGoal
    practiceSugesstions.results`,
  ],
  ['PracticeSetDailyGoal', {}, practiceRoutes, 'streak_threshold currentGoal.uid'],
  ['PracticeTopologyStart', { topicId: 'KSCGY3' }, practiceRoutes, 'topologies.results currentGoal.uid'],
  [
    'PracticeQuestionAttempt',
    {},
    practiceRoutes,
    'questionIndex noOfQuestions correctAnswersCount questionInfo.concept_name currentGoal.uid goalDetails.uid',
  ],
  [
    'PracticeQuestionResponse',
    {},
    practiceRoutes,
    'freePracticeQuestions totalQuestionCount correctAnswersCount previousSelectedOption currentGoal.uid',
  ],
  [
    'NewTestResults',
    quiz,
    testResultsRoutes,
    `auth.uid user.uid report.user_details.rank isLive quizDetails.title quizLeaderboardOverall.results
    testFeedbackData cashReceiptData goalDetails.uid currentGoal.uid`,
  ],
  [
    'NewQuizResults',
    quiz,
    testResultsRoutes,
    'quizResults quizFilter quizDetails.title feedbackData user.uid currentGoal.uid auth.uid',
  ],
  [
    'TestSeriesInstructions',
    quiz,
    testAttemptRoutes,
    'quizDetails.title goalDetails.uid user.uid auth.uid currentGoal.uid accessControl cashReceiptData',
  ],
  [
    'SyllabusTopicGroup',
    {},
    syllabusRoutes,
    'auth.uid user.uid selectedZelraGoalUid topicGroup pendingPaymentStatus currentRoute isSorvexAvailable',
  ],
  [
    'SyllabusTopicScreen',
    { uid: 'KSCGY3' },
    syllabusRoutes,
    'topic.name selectedZelraGoalUid currentGoal.name user.uid auth.uid pendingPaymentStatus',
  ],
  [
    'SyllabusTopicDetails',
    { uid: 'KSCGY3T4' },
    syllabusRoutes,
    `auth.uid selectedZelraGoalUid enrolledCourses coursesForYou.results notes practiceData.name
    practiceTopologies.results completedCourses.results moreCourses title pendingPaymentStatus currentRoute`,
  ],
  [
    'ZelraSubscriptionCourseScreen',
    { uid: 'CRS0000001' },
    courseRoutes,
    'data.uid data.goal.name lessons.all user.uid currentGoal.uid courseGoalId courseGoalName goalDetails.uid',
  ],
  [
    'SubscriptionPlanSelection',
    { goalUid: 'KSCGY' },
    paymentRoutes,
    `auth.uid user.uid currentGoal.uid referralData currentRoute data.result.goal.name zelraGoalPricingDataMapping
    goalData.isSorvexAvailable priceHikeData sorvexValueProps pendingPaymentStatus centrePlanData nav.index`,
  ],
  [
    'Profile',
    educator,
    profileRoutes,
    `user.uid auth.uid selectedZelraGoalUid data.first_name data.last_name isEducator isExEducator isPlatformEducator
    zelraCourses educatorProfileTabs educatorLiveClass similarEducators educatorSyllabus educatorDppCards freeCourses
    lists courses filters filtersApplied channelDetails.uid channelStories`,
  ],
  [
    'Profile',
    { myProfile: true },
    profileRoutes,
    `learnerCourses learnerZelraCourses learnerMilestones learnerAchievements milestones nextMilestone progress
    dailyTaskHistory gamificationUserStats myRank leaderboard latestStreak streakStatus contestAttemptedGoals
    levelsConfig`,
  ],
  [
    'ProfileCourses',
    educator,
    profileRoutes,
    'user.uid data.last_name courses.results filters filtersApplied',
  ],
  [
    'UserProfile',
    educator,
    profileRoutes,
    'user.username selectedZelraGoalUid data.uid lists.results freeCourses.results channelStories.results',
  ],
  [
    'DailyStreak',
    {},
    milestoneRoutes,
    'user.uid streakHistory.results latestStreak streakStatus currentGoal.uid',
  ],
  [
    'Explore',
    {},
    homeFeedRoutes,
    'currentGoal.uid auth.uid channels userFeed notifications.unseen currentRoute',
  ],
  [
    'MyLibrarySpotifyVariation',
    {},
    libraryRoutes,
    'continueWatching.results downloadedCourses library notifications.unseen user.avatar auth.user_default_goal_id',
  ],
  [
    'FaqScreen',
    {},
    faqRoutes,
    'user.uid currentGoal.uid categoryList tickets.results featuredQuestions supportChatInfo.unread_count',
  ],
  ['FaqArticleListScreen', { categoryId: '1' }, faqRoutes, 'currentGoal.uid'],
];

// The parameters belong in the title because `Profile` is listed twice, once for an educator and
// once for the learner's own profile.
it.each(screens)(
  "provides what the host's event schema reads from %s %o",
  async (route, params, routes, names) => {
    // The lists run over several lines, so they are split at any run of whitespace, line breaks
    // included. A list must not begin or end with whitespace, or an empty path would be looked
    // for.
    const paths = names.split(/\s+/);
    // Each path serves both as the place to read and as the name of the event's property.
    // `currentGoal.name` therefore comes back under that one dotted key and not as a nested
    // object.
    const data = paths.map((path) => [path, { context: 'central_state', path }]);
    // The schema is nested by screen name, UI key and action type. `Any`, `button` and `onclick`
    // must match the arguments of `handleEvent` below, or no event is sent.
    updateSchema({ Any: { button: { onclick: [{ name: 'Tapped', data: Object.fromEntries(data) }] } } });
    // The spy still runs the real method and records the instance it was called on. It must be in
    // place before the screen opens, since a mount that has already happened isn't recorded.
    const mounted = vi.spyOn(BaseScreen.prototype, 'componentDidMount').mock.contexts;
    const { store, open } = await openTestApp(routes);
    await open(route, params);

    // Each try dispatches a new action with the props of the screen mounted last, as they are at
    // that moment. The screen's own state is passed as null because the schema above reads nothing
    // but `central_state`.
    function findMissing() {
      store.dispatch(handleEvent('button', '-', 'onclick', 'Any', null, readPath(mounted.at(-1), 'props')));
      // Earlier tries leave their calls in the list, so the search runs from the end to get the
      // newest event.
      const event = readRecord(
        hostCalls.findLast(({ name }) => name === 'Activity.sendEsAnalytics')?.args[0],
      );
      // Only undefined counts as missing. Values such as null, false or 0 pass, because a screen
      // may rightly have `isLive` set to false.
      return paths.filter((path) => event[path] === undefined);
    }
    // Data may reach the store after the screen has mounted, so the check is repeated until no
    // path is missing. Comparing the list itself, and not its length, makes a failure show the
    // missing paths.
    await expect.poll(findMissing).toEqual([]);
  },
);

// Goes through the whole way from a tap to the host call, so it also covers the screen name, UI
// key and state that the screen itself reports.
it('reports the chosen edition under the name that the schema uses', async () => {
  // `sorvex` is looked up in the state that the screen reports, so it has to exist there under
  // exactly this name.
  const data = { sorvex: { context: 'screen_state', path: 'sorvex' } };
  const onclick = [{ name: 'Continued', data }];
  // Unlike the made-up names in the test above, these must be the ones that the screen uses for
  // itself and its button.
  updateSchema({ ChooseSubscriptionScreen: { continue_with_subscription: { onclick } } });
  const { open } = await openTestApp(paymentRoutes);
  await open('ChooseSubscriptionScreen', { goalUid: 'KSCGY' });
  await tapButton('Continue with ZELRA');
  // Choosing the ZELRA edition must send an explicit false. A missing `sorvex` would not match, so
  // this also catches a state field that the schema can no longer find.
  expect(hostCalls).toContainEqual(
    expect.objectContaining({
      name: 'Activity.sendEsAnalytics',
      args: [{ name: 'Continued', sorvex: false }],
    }),
  );
});
