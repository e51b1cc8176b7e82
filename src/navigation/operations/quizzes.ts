import { THEME_CONSTANTS } from '@kovani/app/theme/tokens';
import { opens } from './opens';

/** A contest's schedule, passed from screen to screen. */
type ContestTime = [contestStartDate?: unknown, contestDuration?: unknown];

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
    (
      userType: number,
      quizUid: string,
      showCountdown?: boolean,
      replace = true,
      credits?: unknown,
      quizCode?: string,
      learnersCount?: number,
      isContest?: boolean,
      contestUid?: string,
      ...[contestStartDate, contestDuration]: ContestTime
    ) => ({
      key: 'live_question',
      replace,
      userType,
      quizUid,
      showCountdown,
      credits,
      quizCode,
      learnersCount,
      isContest,
      contestUid,
      contestStartDate,
      contestDuration,
    }),
  ),
  gotoQuizGamificationResultsScreen: opens(
    'QuizGamificationResultsScreen',
    (
      userType: number,
      quizUid: string,
      replace = true,
      quizCode?: string,
      isContest?: boolean,
      contestUid?: string,
      ...[contestStartDate, contestDuration]: ContestTime
    ) => ({
      key: 'quiz_gamification_result_screen',
      replace,
      userType,
      quizUid,
      quizCode,
      isContest,
      contestUid,
      contestStartDate,
      contestDuration,
    }),
  ),
  gotoQuizGamificationSummaryScreen: opens(
    'QuizGamificationSummaryScreen',
    (
      userType: number,
      quizUid: string,
      quizTitle?: string,
      replace = true,
      fromSeeAll = false,
      quizCode?: string,
    ) => ({
      key: 'quiz_gamification_summary_screen',
      replace,
      userType,
      quizUid,
      quizTitle,
      fromSeeAll,
      quizCode,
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
      replace = false,
      ...[contestStartDate, contestDuration]: ContestTime
    ) => ({ replace, contestUid, quizTitle, quizUid, contestStartDate, contestDuration }),
  ),
  gotoRoundSummaryScreen: opens(
    'RoundSummary',
    (
      quizUid: string,
      roundScore: unknown,
      userType: number,
      replace = true,
      isContest?: boolean,
      contestUid?: string,
      ...[contestStartDate, contestDuration]: ContestTime
    ) => ({
      key: 'contest_round_summary_screen',
      replace,
      quizUid,
      roundScore,
      userType,
      isContest,
      contestUid,
      contestStartDate,
      contestDuration,
    }),
  ),
  gotToContestResultsScreen: opens(
    'ContestResultsScreen',
    (
      contestUid: string,
      quizTitle: string,
      replace = false,
      contestUidEvent?: string,
      isPastContest = false,
      rating?: unknown,
      ...[contestStartDate, contestDuration]: ContestTime
    ) => ({
      key: `contest_results_screen_${contestUid}`,
      replace,
      contestUid,
      quizTitle,
      contestUidEvent,
      isPastContest,
      rating,
      contestStartDate,
      contestDuration,
    }),
  ),
  gotToContestEndScreen: opens(
    'ContestEndScreen',
    (
      contestUid: string,
      title: string,
      replace = false,
      contestUidEvent?: string,
      ...[contestStartDate, contestDuration]: ContestTime
    ) => ({
      key: `contest_end_screen_${contestUid}`,
      replace,
      contestUid,
      title,
      contestUidEvent,
      contestStartDate,
      contestDuration,
    }),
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
