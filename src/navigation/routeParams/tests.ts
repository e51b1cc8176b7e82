interface TestSeriesList {
  goalId?: string;
  isTestExperienceOptimisationExpEnabled?: boolean;
}

interface TestAttempt {
  quizId: string;
  /** The latest attempt by default. */
  sessionId?: string;
}

interface TestResults extends TestAttempt {
  lastPrimarySourceSection?: string;
  slug?: string;
}

interface HandIn {
  sessionUid: string;
  quizUid?: string;
}

/** Tests, their results, and those answered on paper. */
export interface TestParams {
  // Tests
  TestsTabScreen: { goalId?: string; isSubscribed?: boolean; isD7Flow?: boolean };
  ZelraTestSeriesList: TestSeriesList;
  ZelraTestSeriesListTestsTab: TestSeriesList;
  TestSeriesStatsScreen: { uid: string };
  TestSeriesInstructions: { quizId: string; mode?: string; isScholarshipTest?: boolean; goalUid?: string };
  TestSeriesQA: {
    quizId: string;
    timer?: number | null;
    sessionUid?: string | null;
    isScholarshipTest?: boolean;
    goalUid?: string | null;
  };
  D7TestSeriesQA: { goalUid: string; timer?: number | null };
  D7FeatureTestSeriesResultScreen: { lastPrimarySourceSection?: string; slug?: string };
  GoalNotAvailable: { goalUid?: string };
  Comprehension: { comprehensionHtml: string };
  NewTestResults: TestResults;
  TestResults: TestAttempt;
  ScholarshipTestResultScreen: TestResults & { isTestFinished?: boolean };
  TestAttemptsList: { quizId: string };
  TestSectionResults: TestAttempt & { sectionId: string };
  TestWait: { quizId: string; comingAfterQuiz?: boolean };
  TestExperienceFeedbackScreen: { quizId: string; rating?: number; type?: number };
  TestLeaderboardScreen: { quizId: string; isLive?: boolean; isGTP?: boolean };
  TestLeaderboardScreenV2: { quizId: string; isLive?: boolean; showRankNA?: boolean };
  QuizAttempt: { quizId: string };
  QuizResults: TestAttempt & { comingAfterQuiz?: boolean };
  QuizResultOld: TestResults & { comingAfterQuiz?: boolean };
  NewQuizResults: TestAttempt & { isScholarshipTest?: boolean; isAiMentorEnabled?: boolean };
  QuizLeaderboard: { quizId: string };

  // Subjective tests
  SubjectiveTestQuestionScreen: { quizId: string };
  SubjectiveTestSolutionScreen: {
    sessionId: string;
    quizId?: string;
    openSolution?: boolean;
    showOnlySolution?: boolean;
    hideMarks?: boolean;
  };
  SubjectiveResultSelectionScreen: TestAttempt & { slug?: string; isLive?: boolean; quizName?: string };
  SubjectiveResultScreen: TestResults;
  TestUploadScreen: HandIn;
  UploadPdfScreen: HandIn & { fileName: string; fileUri: string };
  UploadImageScreen: HandIn;
}
