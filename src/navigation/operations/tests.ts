import { openInHost, opens } from './opens';

/** The feedback is about a test; 2 stands for a contest. */
const FEEDBACK_TEST = 1;

/** Tests, their results, and the subjective ones with uploaded answers. */
export const testOperations = {
  goToTestSeriesInstructionsScreen: opens(
    'TestSeriesInstructions',
    (quizId: string, mode = '', replace = false) => ({ replace, quizId, mode }),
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
    ) => ({ replace, quizId, timer, sessionUid, isScholarshipTest, goalUid }),
    ({ quizId }) => `test_series_qa_${quizId}`,
  ),
  goToD7FeatureTestSeriesQAScreen: opens(
    'D7TestSeriesQA',
    (timer: number | null = null, replace = false) => ({
      replace,
      timer,
    }),
  ),
  gotoD7FeatureTestSeriesResultsScreen: opens(
    'D7FeatureTestSeriesResultScreen',
    (replace = false, lastPrimarySourceSection = '') => ({ replace, lastPrimarySourceSection }),
  ),
  gotoD7FeatureTestSolutionScreen: opens('D7FeatureTestResultsScreen', () => ({})),
  gotoGoalNotAvailableScreen: opens('GoalNotAvailable', (goalUid?: string) => ({ goalUid })),
  gotoGtpTestsHomeScreen: () => openInHost('openTestV2Screen'),
  gotoTestsTab: opens('TestsTabScreen', (goalId: string, isSubscribed = false) => ({ goalId, isSubscribed })),
  goToComprehensionScreen: opens(
    'Comprehension',
    (comprehensionHtml: string) => ({ comprehensionHtml }),
    () => 'Comprehension',
  ),

  goToWaitScreen: opens('TestWait', (quizId: string, _isReportDue?: boolean, comingAfterQuiz = false) => ({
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
      replace = false,
      lastPrimarySourceSection = '',
      isTestFinished = false,
    ) => ({ replace, quizId, sessionId, lastPrimarySourceSection, isTestFinished }),
    () => 'ScholarshipTestResultScreen',
  ),
  gotoQuizResultScreen: opens(
    'QuizResults',
    (quizId: string, comingAfterQuiz = false, sessionId?: string) => ({ quizId, comingAfterQuiz, sessionId }),
  ),
  gotoQuizResultOldScreen: opens(
    'QuizResultOld',
    (quizId: string, comingAfterQuiz = false, sessionId?: string, lastPrimarySourceSection?: string) => ({
      replace: comingAfterQuiz,
      quizId,
      comingAfterQuiz,
      sessionId,
      lastPrimarySourceSection,
    }),
    ({ quizId }) => `QuizResultsOldScreen_${quizId}`,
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
    'TestFeedback',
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
  gotToTestUploadScreen: opens('TestUploadScreen', (sessionUid: string) => ({ sessionUid })),
  gotToImageUploadScreen: opens('UploadImageScreen', (sessionUid: string, quizUid: string) => ({
    sessionUid,
    quizUid,
  })),
  gotToSubjectiveViewPdfScreen: (_navigation: unknown, title: string, address: string) =>
    openInHost('openPDFViewActivityWithoutEvent', address, title),
};
