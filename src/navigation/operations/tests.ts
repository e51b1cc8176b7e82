import type { Navigation } from '../types';
import { siteAddress } from './addresses';
import { openInHost, openRoute, opens } from './opens';

/** What the experience feedback is about. */
export const FEEDBACK_TEST = 1;
export const FEEDBACK_CONTEST = 2;

interface IntroOptions {
  readonly mode?: string;
  readonly replace?: boolean;
  /** Both are for the attempt that starts there. */
  readonly isScholarshipTest?: boolean;
  readonly goalUid?: string;
}

interface ScholarshipOptions {
  readonly replace?: boolean;
  readonly lastPrimarySourceSection?: string;
  readonly isTestFinished?: boolean;
}

interface OldResultOptions {
  /** The results replace the quiz. */
  readonly comingAfterQuiz?: boolean;
  readonly sessionId?: string;
  readonly lastPrimarySourceSection?: string;
}

/** Tests, their results, and the subjective ones with uploaded answers. */
export const testOperations = {
  goToTestSeriesInstructionsScreen: opens(
    'TestSeriesInstructions',
    (quizId: string, options: IntroOptions = {}) => ({
      quizId,
      mode: '',
      ...options,
    }),
  ),
  goToTestSeriesQAScreen: opens(
    'TestSeriesQA',
    (
      quizId: string,
      timer: number | null = null,
      replace = false,
      sessionUid?: string | null,
      isScholarshipTest = false,
      goalUid: string | null = null,
    ) => ({
      key: `test_series_qa_${quizId}`,
      replace,
      quizId,
      timer,
      sessionUid,
      isScholarshipTest,
      goalUid,
    }),
  ),
  goToD7FeatureTestSeriesQAScreen: opens(
    'D7TestSeriesQA',
    (options: { readonly timer?: number; readonly replace?: boolean } = {}) => ({ timer: null, ...options }),
  ),
  gotoD7FeatureTestSeriesResultsScreen: opens(
    'D7FeatureTestSeriesResultScreen',
    (replace = false, lastPrimarySourceSection = '') => ({ replace, lastPrimarySourceSection }),
  ),
  gotoD7FeatureTestSolutionScreen: opens('D7FeatureTestResultsScreen', () => ({})),
  gotoGoalNotAvailableScreen: opens('GoalNotAvailable', (goalUid?: string) => ({ goalUid })),
  gotoTestSeriesDetailsScreen: (courseUid: string) =>
    openInHost('gotoScreen', siteAddress`/course/test-series/${courseUid}`),
  gotoGtpLandingScreen: (goalUid: string) => openInHost('gotoScreen', siteAddress`/goal/tests/${goalUid}`),
  gotoRankPredictor: (goalUid: string) =>
    openInHost('gotoScreen', siteAddress`/goal/rank-predictor/${goalUid}`),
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
    key: 'Comprehension',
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
    (quizId: string, sessionId: string, options: ScholarshipOptions = {}) => ({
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
  gotoQuizResultOldScreen: opens('QuizResultOld', (quizId: string, options: OldResultOptions = {}) => ({
    key: `QuizResultsOldScreen_${quizId}`,
    replace: options.comingAfterQuiz,
    quizId,
    comingAfterQuiz: false,
    sessionId: undefined,
    lastPrimarySourceSection: undefined,
    ...options,
  })),
  gotoNewQuizResultsScreen: opens(
    'NewQuizResults',
    (quizId: string, sessionId: string, isScholarshipTest = false, isAiMentorEnabled = false) => ({
      key: `NewQuizResults_${sessionId || quizId}`,
      quizId,
      sessionId,
      isScholarshipTest,
      isAiMentorEnabled,
    }),
  ),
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
  gotToUploadPdfScreen: (
    sessionUid: string,
    fileName: string,
    fileUri: string,
    navigation: Navigation,
    quizUid: string,
  ) => openRoute(navigation, 'UploadPdfScreen', { sessionUid, fileName, fileUri, quizUid }),
  gotToSubjectiveViewPdfScreen: (_navigation: unknown, title: string, address: string) =>
    openInHost('openPDFViewActivityWithoutEvent', address, title),
};
