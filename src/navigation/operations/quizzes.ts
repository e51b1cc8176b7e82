import { THEME_CONSTANTS } from '@kovani/app/theme/tokens';
import { opens } from './opens';

/** A contest's schedule, passed from screen to screen. */
interface ContestTime {
  readonly contestStartDate?: unknown;
  readonly contestDuration?: unknown;
}

interface QuizOptions extends ContestTime {
  readonly replace?: boolean;
  readonly quizCode?: string;
  readonly isContest?: boolean;
  readonly contestUid?: string;
}

interface QuestionOptions extends QuizOptions {
  readonly showCountdown?: boolean;
  readonly credits?: number;
  readonly learnersCount?: number;
}

interface SummaryOptions {
  readonly replace?: boolean;
  readonly quizTitle?: string;
  readonly fromSeeAll?: boolean;
  readonly quizCode?: string;
}

interface ContestResultsOptions extends ContestTime {
  readonly replace?: boolean;
  readonly contestUidEvent?: string;
  readonly isPastContest?: boolean;
  readonly rating?: unknown;
}

/** Live quizzes: a learner plays or hosts them. */
const liveQuizOperations = {
  gotoLiveQuiz: opens('LiveQuiz', (goalUid: string) => ({ goalUid })),
  gotoChooseTopicScreen: opens('ChooseTopicScreen', (goalId: string) => ({ goalId })),
  gotoChooseQuizSubTopic: opens('ChooseQuizSubTopic', (goalId: string, topic: unknown) => ({
    goalId,
    topic,
  })),
  gotoCreateQuiz: opens(
    'CreateQuiz',
    (goalId: string, subject: unknown, topics: unknown, concepts: unknown) => ({
      goalId,
      subject,
      topics,
      concepts,
    }),
  ),
  gotoPreviewQuesScreen: opens(
    'PreviewQuesScreen',
    (quizData: unknown, quizQuestions: unknown, subject: unknown) => ({ quizData, quizQuestions, subject }),
  ),
  gotoSeeAllQuizStatsScreen: opens('SeeAllQuizStatsScreen', (quizzesAttempted?: unknown) => ({
    quizzesAttempted,
  })),
  gotoQuizWaitingScreen: opens(
    'QuizWaitingScreen',
    (
      quizUid: string,
      quizId: string,
      userType: number = THEME_CONSTANTS.QUIZ_GAMIFICATION_USER_TYPE_LEARNER,
      quizTitle?: string,
      quizTopic?: string,
      autoScheduled = false,
      startTime: unknown = 0,
      replace = false,
    ) => ({
      key: 'QuizWaitingScreen',
      replace,
      quizUid,
      quizId,
      userType,
      quizTitle,
      quizTopic,
      autoScheduled,
      startTime,
    }),
  ),
  gotoLiveQuestionScreen: opens(
    'LiveQuestionScreen',
    (userType: number, quizUid: string, options: QuestionOptions = {}) => ({
      key: 'live_question',
      replace: true,
      userType,
      quizUid,
      ...options,
    }),
  ),
  gotoQuizGamificationResultsScreen: opens(
    'QuizGamificationResultsScreen',
    (userType: number, quizUid: string, options: QuizOptions = {}) => ({
      key: 'quiz_gamification_result_screen',
      replace: true,
      userType,
      quizUid,
      ...options,
    }),
  ),
  gotoQuizGamificationSummaryScreen: opens(
    'QuizGamificationSummaryScreen',
    (userType: number, quizUid: string, options: SummaryOptions = {}) => ({
      key: 'quiz_gamification_summary_screen',
      replace: true,
      userType,
      quizUid,
      fromSeeAll: false,
      quizCode: undefined,
      ...options,
    }),
  ),
  gotoPostQuizGamificationEducatorScreen: opens(
    'PostQuizGamificationEducatorScreen',
    (userType: number, quizUid: string, replace = false, quizCode?: string) => ({
      replace,
      quizUid,
      userType,
      quizCode,
    }),
  ),
};

const contestOperations = {
  gotoContestScreen: opens('ContestScreen', (goalUid: string) => ({ goalUid })),
  gotoContestHighlightsScreen: opens('ContestHighlightsScreen', (goalUid: string) => ({ goalUid })),
  gotoMyContestRatingScreen: opens(
    'MyContestRatingScreen',
    (goalUid: string, showGoalSelection?: boolean) => ({ goalUid, showGoalSelection }),
  ),
  gotoContestLeaderboardScreen: opens(
    'ContestLeaderboardScreen',
    (goalUid: string, timePeriod?: unknown) => ({ goalUid, timePeriod }),
  ),
  gotoContestWaitingScreen: opens(
    'ContestWaitingScreen',
    (
      contestUid: string,
      quizTitle: string,
      quizUid: string,
      options: ContestTime & { readonly replace?: boolean } = {},
    ) => ({ contestUid, quizTitle, quizUid, ...options }),
  ),
  gotoRoundSummaryScreen: opens(
    'RoundSummary',
    (quizUid: string, roundScore: unknown, userType: number, options: QuizOptions = {}) => ({
      key: 'contest_round_summary_screen',
      replace: true,
      quizUid,
      roundScore,
      userType,
      ...options,
    }),
  ),
  gotToContestResultsScreen: opens(
    'ContestResultsScreen',
    (contestUid: string, quizTitle: string, options: ContestResultsOptions = {}) => ({
      key: `contest_results_screen_${contestUid}`,
      contestUid,
      quizTitle,
      isPastContest: false,
      ...options,
    }),
  ),
  gotToContestEndScreen: opens(
    'ContestEndScreen',
    (
      contestUid: string,
      title: string,
      options: ContestTime & { readonly replace?: boolean; readonly contestUidEvent?: string } = {},
    ) => ({ key: `contest_end_screen_${contestUid}`, contestUid, title, ...options }),
  ),
  gotToContestSolutionScreen: opens(
    'ContestSolutionScreen',
    (contestUid: string, isLive = false, segmentEventData?: unknown) => ({
      contestUid,
      isLive,
      segmentEventData,
    }),
  ),
  gotToContestSolutionFeedBackScreen: opens(
    'ContestSolutionFeedbackScreen',
    (contestUid: string, questionUid: string, segmentEventData?: unknown) => ({
      questionUid,
      contestUid,
      segmentEventData,
    }),
  ),
};

export const quizOperations = { ...liveQuizOperations, ...contestOperations };
