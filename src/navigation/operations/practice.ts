import type { RouteParams } from '@kovani/app/router/types';
import type { PracticeAttempt } from '@kovani/platform/host';
import { openInHost, opens } from './opens';

const PRACTICE_PARAM_KEYS = [
  'UIDs',
  'topologyUid',
  'topologyLevel',
  'topologyName',
  'noOfQuestions',
  'language',
  'examUID',
  'pyqPractice',
  'incorrectAttemptsPractice',
  'quizUID',
  'sessionUID',
  'isDPPFlow',
  'isD7Flow',
  'isResumeFlow',
  'practiceLpss',
] as const satisfies readonly (keyof PracticeAttempt)[];

/** Practice sessions: the host's native ones and the free ones in this app. */
export const practiceOperations = {
  goToPracticeV2QuestionScreen: (options: PracticeAttempt) =>
    openInHost(
      'openPracticeAttemptScreen',
      Object.fromEntries(PRACTICE_PARAM_KEYS.map((field) => [field, options[field]])),
    ),
  gotoPracticeSetResults: (quizUID: string, sessionUID?: string) =>
    openInHost('openPracticeResultScreen', { isDPPFlow: true, quizUID, ...(sessionUID && { sessionUID }) }),
  gotoPracticeQuestionScreen: opens(
    'PracticeQuestionAttempt',
    (
      replace = false,
      timer: number | null = null,
      isDppFlow = false,
      quizUid: string | null = null,
      isReattempted = false,
      isCompleted = false,
    ) => ({
      key: 'PracticeQuestionScreen',
      replace,
      isSession: true,
      timer,
      isDppFlow,
      quizUid,
      isReattempted,
      isCompleted,
    }),
  ),
  gotoFreePracticeQuestionScreen: opens(
    'PracticeQuestionAttempt',
    (replace = false, timer: number | null = null, topologyUid = '', isD7Flow = false) => ({
      key: 'FreePracticeQuestionScreen',
      replace,
      timer,
      topologyUid,
      isD7Flow,
    }),
  ),
  gotoGtpFreePracticeQuestionScreen: opens('PracticeQuestionAttempt', (replace = false) => ({
    key: 'FreePracticeQuestionScreen',
    replace,
  })),
  gotoGtpFreePracticeQuestionResponseScreen: opens('PracticeQuestionResponse', (questionIndex: number) => ({
    replace: true,
    questionIndex,
  })),
  /** The verdict on a session's last answer; `flow` holds the question screen's parameters. */
  gotoPracticeQuestionResponseScreen: opens('PracticeQuestionResponse', (flow: RouteParams) => ({
    ...flow,
    replace: true,
  })),
  gotoFreePracticeStatsScreen: opens(
    'FreePracticeStats',
    (
      color: string,
      replace = true,
      correctCount = 0,
      incorrectCount = 0,
      conceptName = '',
      isD7Flow = false,
      timeTaken = 0,
    ) => ({ replace, color, correctCount, incorrectCount, conceptName, isD7Flow, timeTaken }),
  ),
  gotoPracticeStatsScreen: opens(
    'PracticeStats',
    (
      color: string | null = null,
      replace = true,
      status = 1,
      isDppFlow = false,
      quizUid?: string,
      isReattempted = false,
      isCompleted = false,
    ) => ({
      key: `PracticeStats_${quizUid}`,
      replace,
      color,
      status,
      isDppFlow,
      quizUid,
      isReattempted,
      isCompleted,
    }),
  ),
  gotoPracticeSessionNewRedirectionScreen: opens(
    'PracticeSessionNewRedirectionScreen',
    (
      replace = false,
      isDppFlow = false,
      quizUid: string | null = null,
      status: number | null = null,
      sessionId: string | null = null,
      goalUid: string | null = null,
      lpss: string | null = null,
    ) => ({
      key: 'PracticeSessionNewRedirectionScreen',
      replace,
      isDppFlow,
      quizUid,
      status,
      sessionId,
      goalUid,
      lpss,
    }),
  ),
  goToPracticeDeeplinkRedirectionScreen: opens(
    'PracticeSessionDeeplinkRedirectionScreen',
    (session: RouteParams, isZelra = false) => ({
      key: 'PracticeSessionDeeplinkRedirectionScreen',
      ...session,
      isZelra,
    }),
  ),
  goToPracticeFeedbackScreen: opens(
    'PracticeFeedbackScreen',
    (
      sessionId: string,
      showPositiveFeedback: boolean,
      isDppFlow = false,
      quizUid: string | null = null,
      isReattempted = false,
      isCompleted = false,
    ) => ({
      key: 'key_practice_feedback',
      sessionId,
      showPositiveFeedback,
      isDppFlow,
      quizUid,
      isReattempted,
      isCompleted,
    }),
  ),
  gotoPracticeTopicScreen: opens(
    'PracticeTopologyStart',
    (topicId: string, topicName: string, languageCode?: number, goalUid?: string) => ({
      topicId,
      topicName,
      languageCode,
      goalUid,
    }),
  ),
  gotoPracticeXpLeaderboardScreen: opens('PracticeXpLeaderboardScreen', (goalUid?: string) => ({ goalUid })),
  gotoPracticeSetDailyGoalScreen: opens('PracticeSetDailyGoal', (goalUid?: string) => ({ goalUid })),
  gotoPracticeStreakScreen: opens('PracticeStreak', (goalUid?: string) => ({ goalUid })),
};
