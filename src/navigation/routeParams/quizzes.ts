/** A contest's schedule, passed from screen to screen. */
interface ContestTime {
  contestStartDate?: unknown;
  contestDuration?: unknown;
}

interface LiveSection extends ContestTime {
  quizUid: string;
  userType?: number;
  quizCode?: string;
  isContest?: boolean;
  contestUid?: string;
}

/** Live quizzes and contests. */
export interface QuizParams {
  LiveQuiz: { goalUid: string };
  LiveQuizSetupScreen: { quizId: string; goalUid?: string };
  LiveQuestionScreen: LiveSection & { showCountdown?: boolean; credits?: number; learnersCount?: number };
  QuizWaitingScreen: {
    quizUid: string;
    quizId: string;
    userType?: number;
    quizTitle?: string;
    quizTopic?: string;
    autoScheduled?: boolean;
    startTime?: unknown;
  };
  QuizGamificationResultsScreen: LiveSection;
  QuizGamificationSummaryScreen: LiveSection & { quizTitle?: string; fromSeeAll?: boolean };
  PostQuizGamificationEducatorScreen: LiveSection;
  SeeAllQuizStatsScreen: { quizzesAttempted?: unknown };
  ChooseTopicScreen: { goalId: string };
  ChooseQuizSubTopic: { goalId: string; topic: unknown };
  CreateQuiz: { goalId: string; subject: unknown; topics: unknown; concepts: unknown };
  PreviewQuesScreen: { quizData: unknown; quizQuestions: unknown; subject?: unknown };
  ContestScreen: { goalUid: string };
  ContestWaitingScreen: ContestTime & { contestUid: string; quizTitle?: string; quizUid: string };
  ContestResultsScreen: ContestTime & {
    contestUid: string;
    quizTitle?: string;
    contestUidEvent?: string;
    /** Without it, the goal that the running contest names. */
    goalUid?: string;
    isPastContest?: boolean;
    rating?: unknown;
  };
  ContestEndScreen: ContestTime & { contestUid: string; title?: string; contestUidEvent?: string };
  RoundSummary: LiveSection & { roundScore?: unknown };
  ContestHighlightsScreen: { goalUid: string };
  ContestLeaderboardScreen: { goalUid: string; timePeriod?: unknown };
  MyContestRatingScreen: { goalUid: string; showGoalSelection?: boolean };
  ContestSolutionScreen: {
    contestUid: string;
    contestUidEvent?: string;
    isLive?: boolean;
    segmentEventData?: unknown;
  };
  ContestSolutionFeedbackScreen: { contestUid: string; questionUid: string; segmentEventData?: unknown };
}
