import { PRACTICE_PARAM_KEYS } from '@kovani/app/models/practice/practiceLaunch';
import type { RouteParams } from '@kovani/app/router/types';
import type { PracticeAttempt } from '@kovani/platform/host';
import { openInHost, opens } from './opens';

/** "DPP" is the daily practice: a set of questions, named by its `quizUid`. */
interface SetOptions {
  readonly replace?: boolean;
  readonly isDppFlow?: boolean;
  readonly quizUid?: string | null;
  readonly isReattempted?: boolean;
  readonly isCompleted?: boolean;
}

const SET_DEFAULTS: SetOptions = {
  isDppFlow: false,
  quizUid: null,
  isReattempted: false,
  isCompleted: false,
};

interface FreePracticeOptions {
  readonly replace?: boolean;
  readonly timer?: number;
  readonly topologyUid?: string;
  readonly isD7Flow?: boolean;
}

interface SetLaunch {
  readonly replace?: boolean;
  readonly isDppFlow?: boolean;
  readonly quizUid: string;
  readonly status: number;
  readonly sessionId?: string | null;
  readonly goalUid: string;
  readonly lpss?: string;
}

/** Practice sessions: the host's native ones and the free ones in this app. */
export const practiceOperations = {
  goToPracticeV2QuestionScreen: (options: PracticeAttempt) =>
    openInHost(
      'openPracticeAttemptScreen',
      Object.fromEntries(Object.values(PRACTICE_PARAM_KEYS).map((key) => [key, options[key]])),
    ),
  gotoPracticeSetResults: (quizUID: string, sessionUID?: string) =>
    openInHost('openPracticeResultScreen', { isDPPFlow: true, quizUID, ...(sessionUID && { sessionUID }) }),
  gotoPracticeQuestionScreen: opens(
    'PracticeQuestionAttempt',
    (options: SetOptions & { readonly timer?: number } = {}) => ({
      key: 'PracticeQuestionScreen',
      isSession: true,
      timer: null,
      ...SET_DEFAULTS,
      ...options,
    }),
  ),
  gotoFreePracticeQuestionScreen: opens('PracticeQuestionAttempt', (options: FreePracticeOptions = {}) => ({
    key: 'FreePracticeQuestionScreen',
    timer: null,
    topologyUid: '',
    isD7Flow: false,
    ...options,
  })),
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
    (options: SetOptions & { readonly color?: string; readonly status?: number } = {}) => ({
      key: `PracticeStats_${options.quizUid}`,
      replace: true,
      color: null,
      status: 1,
      ...SET_DEFAULTS,
      ...options,
    }),
  ),
  gotoPracticeSessionNewRedirectionScreen: opens(
    'PracticeSessionNewRedirectionScreen',
    (options: SetLaunch) => ({
      key: 'PracticeSessionNewRedirectionScreen',
      isDppFlow: false,
      sessionId: null,
      lpss: null,
      ...options,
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
