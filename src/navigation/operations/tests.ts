/*
 * Opens the screens of tests and quizzes, from instructions and attempts to results, solutions,
 * leaderboards and uploads. Most entries come from `opens`, given a route name and a function that
 * turns arguments into route parameters and fills in defaults. Others call the host with a site
 * URL or plain values and don't use a navigation object. Operations that open a route take
 * `navigation` first, except the PDF upload, where it comes fourth. Many parameters are
 * neighbouring strings, such as a quiz and a session id, so the compiler won't notice if a caller
 * swaps them.
 */
import type { Navigation } from '../types';
import { type OpenOptions, openInHost, openRoute, opens } from './opens';
import { siteUrl } from './urls';

/** What the experience feedback is about. */
export const FEEDBACK_TEST = 1;
/**
 * `switchToTestFeedbackScreen` falls back to `FEEDBACK_TEST`, so a caller that wants this value
 * must pass it as `type`, after `rating` and `replace`.
 */
export const FEEDBACK_CONTEST = 2;

/**
 * Derives the key from the quiz, so "Q1" gives "test_series_qa_Q1" and different quizzes get
 * different keys. The options are spread after it, so a key among them would win.
 */
const openTestAttempt = opens('TestSeriesQA', (options: OpenOptions<'TestSeriesQA'>) => ({
  key: `test_series_qa_${options.quizId}`,
  ...options,
}));

/**
 * Passes on a shallow copy of the options and adds neither a key nor defaults, so whatever the
 * caller leaves out stays absent from the parameters.
 */
const openTestSolutions = opens('NewQuizResults', (options: OpenOptions<'NewQuizResults'>) => ({
  ...options,
}));

/** Tests, their results, and the subjective ones with uploaded answers. */
export const testOperations = {
  goToTestSeriesInstructionsScreen: opens(
    'TestSeriesInstructions',
    (quizId: string, options: Omit<OpenOptions<'TestSeriesInstructions'>, 'quizId'> = {}) => ({
      quizId,
      mode: '',
      ...options,
    }),
  ),
  openTestAttempt,
  // The positional form of `openTestAttempt`, which adds the key. With only a quiz id, it passes
  // `timer: null`, `replace: false`, `sessionUid: undefined`, `isScholarshipTest: false` and
  // `goalUid: null`, whereas a direct call of `openTestAttempt` leaves out what isn't given.
  goToTestSeriesQAScreen: (
    navigation: Navigation,
    quizId: string,
    timer: number | null = null,
    replace = false,
    sessionUid?: string | null,
    isScholarshipTest = false,
    goalUid: string | null = null,
  ) => openTestAttempt(navigation, { quizId, timer, replace, sessionUid, isScholarshipTest, goalUid }),
  goToD7FeatureTestSeriesQAScreen: opens(
    'D7TestSeriesQA',
    (goalUid: string, options: { readonly timer?: number; readonly replace?: boolean } = {}) => ({
      goalUid,
      timer: null,
      ...options,
    }),
  ),
  gotoD7FeatureTestSeriesResultsScreen: opens(
    'D7FeatureTestSeriesResultScreen',
    (replace = false, lastPrimarySourceSection = '') => ({ replace, lastPrimarySourceSection }),
  ),
  gotoD7FeatureTestSolutionScreen: opens('D7FeatureTestResultsScreen', () => ({})),
  gotoGoalNotAvailableScreen: opens('GoalNotAvailable', (goalUid?: string) => ({ goalUid })),
  // `siteUrl` must stay the tag of this template: it puts the site's origin in front and encodes
  // the uid. An ordinary template string would send the host a bare path. The uid "C1" gives
  // `BASE_URL` followed by "/course/test-series/C1".
  gotoTestSeriesDetailsScreen: (courseUid: string) =>
    openInHost('gotoScreen', siteUrl`/course/test-series/${courseUid}`),
  // The goal's uid is the first argument, since the host opens the page and no `navigation` is
  // needed.
  gotoGtpLandingScreen: (goalUid: string) => openInHost('gotoScreen', siteUrl`/goal/tests/${goalUid}`),
  // Uses the same host method as the two operations above; only the path tells the host which page
  // to open.
  gotoRankPredictor: (goalUid: string) => openInHost('gotoScreen', siteUrl`/goal/rank-predictor/${goalUid}`),
  // Calls a host method of its own without arguments, so unlike the URL-based operations it can't
  // tell the host which goal is meant.
  gotoGtpTestsHomeScreen: () => openInHost('openTestV2Screen'),
  gotoTestsTab: opens('TestsTabScreen', (goalId: string, isSubscribed = false, replace = false) => ({
    replace,
    goalId,
    isSubscribed,
  })),
  gotoZelraTestSeriesList: opens(
    'ZelraTestSeriesList',
    (goalId: string, isTestExperienceOptimisationExpEnabled = false) => ({
      goalId,
      isTestExperienceOptimisationExpEnabled,
    }),
  ),
  goToComprehensionScreen: opens('Comprehension', (comprehensionHtml: string) => ({
    comprehensionHtml,
  })),

  goToWaitScreen: opens('TestWait', (quizId: string, comingAfterQuiz = false) => ({
    quizId,
    comingAfterQuiz,
  })),
  gotoTestResultsScreen: opens('TestResults', (quizId: string, sessionId: string, replace = false) => ({
    replace,
    quizId,
    sessionId,
  })),
  gotoNewTestResultsScreen: opens(
    'NewTestResults',
    (quizId: string, sessionId: string, replace = false, lastPrimarySourceSection = '') => ({
      replace,
      quizId,
      sessionId,
      lastPrimarySourceSection,
    }),
  ),
  gotoScholarshipTestResultsScreen: opens(
    'ScholarshipTestResultScreen',
    (
      quizId: string,
      sessionId: string,
      options: Omit<OpenOptions<'ScholarshipTestResultScreen'>, 'quizId' | 'sessionId'> = {},
    ) => ({
      key: 'ScholarshipTestResultScreen',
      quizId,
      sessionId,
      lastPrimarySourceSection: '',
      isTestFinished: false,
      ...options,
    }),
  ),
  gotoQuizResultScreen: opens(
    'QuizResults',
    (quizId: string, comingAfterQuiz = false, sessionId?: string) => ({ quizId, comingAfterQuiz, sessionId }),
  ),
  gotoQuizResultOldScreen: opens(
    'QuizResultOld',
    (quizId: string, options: Omit<OpenOptions<'QuizResultOld'>, 'quizId'> = {}) => ({
      key: `QuizResultsOldScreen_${quizId}`,
      // The results replace the quiz.
      replace: options.comingAfterQuiz,
      quizId,
      comingAfterQuiz: false,
      sessionId: undefined,
      lastPrimarySourceSection: undefined,
      ...options,
    }),
  ),
  openTestSolutions,
  gotoTestLeaderboardScreen: opens(
    'TestLeaderboardScreen',
    (quizId: string, isLive = false, isGTP = false) => ({ quizId, isLive, isGTP }),
  ),
  goToTestResultsSectionScreen: opens(
    'TestSectionResults',
    (sessionId: string, sectionId: string, quizId: string) => ({ sessionId, sectionId, quizId }),
  ),
  gotoAttemptsListScreen: opens('TestAttemptsList', (quizId: string) => ({ quizId })),
  gotoQuizLeaderboardScreen: opens('QuizLeaderboard', (quizId: string) => ({ quizId })),
  gotToTestLeaderboardV2: opens(
    'TestLeaderboardScreenV2',
    (quizId: string, isLive = false, showRankNA = false) => ({ quizId, isLive, showRankNA }),
  ),
  switchToTestFeedbackScreen: opens(
    'TestExperienceFeedbackScreen',
    (quizId: string, rating?: number, replace = true, type = FEEDBACK_TEST) => ({
      replace,
      quizId,
      rating,
      type,
    }),
  ),

  goToSubjectiveTestScreen: opens('SubjectiveTestQuestionScreen', (quizId: string, replace = false) => ({
    replace,
    quizId,
  })),
  goToSubjectiveTestResultsScreen: opens(
    'SubjectiveResultScreen',
    (quizId: string, sessionId: string, replace = false, lastPrimarySourceSection?: string) => ({
      replace,
      quizId,
      sessionId,
      lastPrimarySourceSection,
    }),
  ),
  gotToSubjectiveSolutionScreen: opens(
    'SubjectiveTestSolutionScreen',
    (sessionId: string, openSolution = false, showOnlySolution = false, hideMarks = false) => ({
      sessionId,
      openSolution,
      showOnlySolution,
      hideMarks,
    }),
  ),
  gotToTestUploadScreen: opens('TestUploadScreen', (sessionUid: string, quizUid?: string) => ({
    replace: true,
    sessionUid,
    quizUid,
  })),
  gotToImageUploadScreen: opens('UploadImageScreen', (sessionUid: string, quizUid: string) => ({
    sessionUid,
    quizUid,
  })),
  // Calls `openRoute` itself because `navigation` comes fourth here, while operations made by
  // `opens` take it first. The other four arguments are all strings, so a swapped `fileName` and
  // `fileUri` would still compile. It passes neither a key nor `replace`.
  gotToUploadPdfScreen: (
    sessionUid: string,
    fileName: string,
    fileUri: string,
    navigation: Navigation,
    quizUid: string,
  ) => openRoute(navigation, 'UploadPdfScreen', { sessionUid, fileName, fileUri, quizUid }),
  // The host takes the URL before the title, the reverse of this operation's own order. Both are
  // strings, so the compiler wouldn't catch a mix-up. The first argument is ignored, and its type
  // `unknown` lets callers pass anything there.
  gotToSubjectiveViewPdfScreen: (_navigation: unknown, title: string, url: string) =>
    openInHost('openPDFViewActivityWithoutEvent', url, title),
};
