/** The app has no screen for these and nothing opens them; their operations return false. */
export const ROUTES_WITHOUT_SCREEN = [
  'ZelraPreviouslyPurchasedCourses',
  'ZelraTopicTopology',
  'ZelraTopicCourses',
  'ZelraTopicCourseList',
  'SpecialClassFeaturedEducatorsListScreen',
  'SpecialClassFeaturedEducatorsListLandingScreen',
  'ZelraSubscriptionOnboarding',
  'ZelraSubscriptionLanguageSelection',
  'ZelraSubscriptionAccountLanguage',
  'ZelraOnboardingRecommendation',
  'PlanSelectionRedirectionScreen',
  'FreeTrialThankYou',
  'SpecialClassZelraSubscriptionScreen',
  'Replies',
  'ScheduledPosts',
  'BatchesUpdatesScreen',
] as const;

/** All route names, with those of navigators and of routes without a screen. */
export const ROUTE_NAMES = [
  // Start and links
  'Main',
  'GoalHome',
  'NavigationResetScreen',
  'ClassDeeplinkRedirectionScreen',
  'DoubtSolutionRedirectionScreen',
  'LiveMentoringSessionScreen',
  'SpecialClassRedirectionScreen',
  'SpecialClassDetailsLanding',
  'FreePlatformLessonRedirection',
  'TestSeriesRedirectionScreen',
  'VantorRedirectionScreen',
  'Report',
  'VideoEmbed',
  'ExpandedImageView',

  // Homes and the tabs in them
  'FreeDrawer',
  'ZelraDrawer',
  'ZelraMain',
  'ZelraDrawerNonExam',
  'ZelraMainNonExam',
  'NoZelra',
  'SpecialHome',
  'FeedHome',
  'LibraryHome',
  'AccountHome',
  'ScheduleHome',
  'SyllabusHome',
  'TestsHome',
  'PracticeHome',
  'UpdatesHome',
  'SpecialClassesHome',
  'ZelraBrowseUnsubscribed',
  'SyllabusUnsubscribed',
  'TestsUnsubscribed',
  'Subscription',
  'Explore',
  'Account',
  'Schedule',
  'Updates',
  'SpecialClasses',
  'ZelraUnsubscribedHome',

  // Search, lists, library, notifications
  'Search',
  'SearchResultsSeeAll',
  'List',
  'Lists',
  'MyLists',
  'Content',
  'ZelraDownloads',
  'MyLibrarySpotifyVariation',
  'ContinueWatching',
  'Activity',
  'Notification',
  'NotificationPreferenceList',
  'NotificationPreferenceDetail',

  // Goals and syllabus
  'RevampedNewGoal',
  'GoalPreferences',
  'NewTopic',
  'RecordedContentTopic',
  'RecordedContentConcept',
  'SyllabusTopicGroup',
  'SyllabusTopicScreen',
  'SyllabusTopicDetails',

  // Subscription courses
  'ZelraCourseLandingScreen',
  'ZelraSubscriptionCourseScreen',
  'ZelraSubscriptionCourseUnenrolledScreen',
  'ZelraCourseDetailsScreen',
  'EnrolledZelraList',
  'ZelraWatchHistory',
  'GoalRecommendedCourses',
  'ZelraSubscriptionLearnMore',
  'TestFeedback',

  // Plans and payment
  'SubscriptionPricingLandingScreen',
  'SubscriptionPricingTab',
  'SubscriptionPlanSelection',
  'SubscriptionBSScreen',
  'ChooseSubscriptionScreen',
  'BundlePlansSelectionScreen',
  'ProfileDetails',
  'PaymentSelection',
  'CashPaymentStatusScreen',
  'CompletePartPaymentScreen',
  'PartPaymentRefundScreen',
  'SorvexSubscriptionDetailsScreen',
  'PhoneUpdateScreen',
  'EMIFAQScreen',
  'InviteScreen',
  'CreditsHistory',

  // Tests
  'TestsTabScreen',
  'ZelraTestSeriesList',
  'ZelraTestSeriesListTestsTab',
  'TestSeriesStatsScreen',
  'TestSeriesInstructions',
  'TestSeriesQA',
  'D7TestSeriesQA',
  'D7FeatureTestSeriesResultScreen',
  'D7FeatureTestResultsScreen',
  'GoalNotAvailable',
  'Comprehension',
  'NewTestResults',
  'TestResults',
  'ScholarshipTestResultScreen',
  'TestAttemptsList',
  'TestSectionResults',
  'TestWait',
  'TestExperienceFeedbackScreen',
  'TestLeaderboardScreen',
  'TestLeaderboardScreenV2',
  'QuizAttempt',
  'QuizResults',
  'QuizResultOld',
  'NewQuizResults',
  'QuizLeaderboard',

  // Practice
  'PracticeTab',
  'PracticeTopologyStart',
  'PracticeQuestionAttempt',
  'PracticeQuestionResponse',
  'PracticeStats',
  'FreePracticeStats',
  'PracticeSessionNewRedirectionScreen',
  'PracticeSessionDeeplinkRedirectionScreen',
  'PracticeFeedbackScreen',
  'PracticeSetDailyGoal',
  'PracticeStreak',
  'PracticeXpLeaderboardScreen',

  // Live quizzes and contests
  'LiveQuiz',
  'LiveQuizSetupScreen',
  'LiveQuestionScreen',
  'QuizWaitingScreen',
  'QuizGamificationResultsScreen',
  'QuizGamificationSummaryScreen',
  'PostQuizGamificationEducatorScreen',
  'SeeAllQuizStatsScreen',
  'ChooseTopicScreen',
  'ChooseQuizSubTopic',
  'CreateQuiz',
  'PreviewQuesScreen',
  'ContestScreen',
  'ContestWaitingScreen',
  'ContestResultsScreen',
  'ContestEndScreen',
  'RoundSummary',
  'ContestHighlightsScreen',
  'ContestLeaderboardScreen',
  'MyContestRatingScreen',
  'ContestSolutionScreen',
  'ContestSolutionFeedbackScreen',

  // Classes
  'LiveClass',
  'BookClassLanding',
  'BookClassDetailScreen',

  // Feeds and course updates
  'UserHomeFeed',
  'UserHomeFeedV2',
  'StoryComments',
  'UpdatesStoryComments',
  'ZelraCourseUpdates',
  'EducatorFeed',
  'CreatePost',

  // Profiles
  'Profile',
  'ZelraEducatorProfile',
  'UserProfile',
  'ProfileCourses',
  'LearnerCourses',
  'Followers',
  'LeaderBoard',
  'EducatorLeaderboard',
  'LearnerMilestoneScreen',
  'PickEducator',
  'WriteDedication',
  'GamificationInfoScreen',
  'DailyStreak',

  // Subjective tests
  'SubjectiveTestQuestionScreen',
  'SubjectiveTestSolutionScreen',
  'SubjectiveResultSelectionScreen',
  'SubjectiveResultScreen',
  'MyAnswers',
  'TestUploadScreen',
  'UploadPdfScreen',
  'UploadImageScreen',

  // Help
  'TalkToKovani',
  'FaqScreen',
  'SorvexFaqScreen',
  'FaqArticleListScreen',
  'FaqArticleScreen',
  'InboxSeeAllScreen',
  'WriteToUsScreen',
  'CountrySelectScreen',
  'SupportWebViewScreen',

  ...ROUTES_WITHOUT_SCREEN,
] as const;

/**
 * A union of the literal names, derived from the array, so a name added there is accepted here at
 * once and a misspelt one doesn't compile. This depends on `as const` on both arrays; without it
 * the type would widen to `string`. The names in `ROUTES_WITHOUT_SCREEN` are included, so a value
 * of this type, such as "Replies", doesn't prove that the app has a screen for it.
 */
export type RouteName = (typeof ROUTE_NAMES)[number];

/**
 * Typed as a set of `unknown` because `has` on a set of route names would accept only values
 * already known to be route names. The match is exact and case-sensitive: "GoalHome" passes, while
 * "goalhome", null and undefined don't. Routes without a screen pass too, so `isRouteName`
 * confirms the name and not that something can be shown.
 */
const names: ReadonlySet<unknown> = new Set(ROUTE_NAMES);

/** For names that the compiler can't check, such as the route that a URL resolves to. */
export const isRouteName = (name: unknown): name is RouteName => names.has(name);

/**
 * `findHome` picks this drawer first, when the path contains "feed" or "library" outside the
 * goal's name, or when the home's route is "FreeTab". It returns no goal in that case, so
 * `goalHomeParams` uses the user's own goal instead. Declared with `const`, the name keeps its
 * literal type, which `HomeDestination` needs for its `drawer` union.
 */
export const FREE_DRAWER = 'FreeDrawer';
/**
 * The drawer that `findHome` gives to each home that is neither free nor "SpecialTab".
 * `goalHomeParams` keeps it only if the user has a plan for the goal, compared without regard to
 * case: a plan for "ABC" also counts for a link with "abc".
 */
export const ZELRA_DRAWER = 'ZelraDrawer';
/**
 * Takes the place of `ZELRA_DRAWER` in `goalHomeParams` when the user has no plan for the goal,
 * which includes a null user. `HomeDestination` doesn't allow it as a drawer, since a URL alone
 * can't tell whether the user has subscribed.
 */
export const ZELRA_MAIN = 'ZelraMain';
/**
 * Repeats an entry of `ROUTE_NAMES`, as the other constants here do. It isn't declared as a
 * `RouteName`, so renaming the entry causes no error on this line; both must change together.
 */
export const ZELRA_DRAWER_NON_EXAM = 'ZelraDrawerNonExam';
/**
 * `goalHomeParams` doesn't produce either of the two non-exam names: it swaps `ZELRA_DRAWER` for
 * `ZELRA_MAIN` whatever the goal is.
 */
export const ZELRA_MAIN_NON_EXAM = 'ZelraMainNonExam';
/**
 * Not a drawer that a URL can resolve to, as `HomeDestination` leaves it out.
 */
export const NO_ZELRA = 'NoZelra';
/**
 * Chosen by `findHome` for the route "SpecialTab". `goalHomeParams` passes it on unchanged, with
 * or without a plan, because only `ZELRA_DRAWER` depends on one.
 */
export const SPECIAL_HOME = 'SpecialHome';
