/*
 * Opens practice sessions, their answers, results and feedback, either in the host's native
 * screens or as routes of this app. Timestamps such as `begunAt` and `shownAt` are taken inside
 * the builders, so each opening gets its own; as module constants they would be frozen at load
 * time. Response screens replace the question screen, and the stats screens do so by default.
 * Where a builder spreads options last, callers can override its defaults, while
 * `gotoPracticeQuestionResponseScreen` spreads `flow` first so that `shownAt` and `replace` are
 * set anew.
 */
import { PRACTICE_PARAM_KEYS } from '@kovani/app/models/practice/practiceLaunch';
import type { PracticeAttempt } from '@kovani/platform/host';
import type { ParamsOf } from '../routeParams';
import type { Navigation } from '../types';
import { type OpenOptions, openInHost, opens } from './opens';

/** "DPP" is the daily practice: a set of questions, named by its `quizUid`. */
const SET_DEFAULTS = {
  isDppFlow: false,
  quizUid: null,
  isReattempted: false,
  isCompleted: false,
};

/**
 * Stands outside the table because `goToPracticeFeedbackScreen` calls it too; the table also
 * exposes it directly, for callers with named options.
 */
const openPracticeFeedback = opens(
  'PracticeFeedbackScreen',
  (options: ParamsOf<'PracticeFeedbackScreen'>) => ({ key: 'key_practice_feedback', ...options }),
);

/** Practice sessions: the host's native ones and the free ones in this app. */
export const practiceOperations = {
  // Copies only the fields listed in `PRACTICE_PARAM_KEYS`, so extra properties of `options` don't
  // reach the host. A listed field that is missing is still present, with the value undefined. To
  // send a new field, add it to that list.
  goToPracticeV2QuestionScreen: (options: PracticeAttempt) =>
    openInHost(
      'openPracticeAttemptScreen',
      Object.fromEntries(Object.values(PRACTICE_PARAM_KEYS).map((key) => [key, options[key]])),
    ),
  // An absent or empty `sessionUID` is falsy, and spreading it adds nothing: 'q1' alone sends {
  // isDPPFlow: true, quizUID: 'q1' }, with no `sessionUID` property at all.
  gotoPracticeSetResults: (quizUID: string, sessionUID?: string) =>
    openInHost('openPracticeResultScreen', { isDPPFlow: true, quizUID, ...(sessionUID && { sessionUID }) }),
  gotoPracticeQuestionScreen: opens(
    'PracticeQuestionAttempt',
    (options: OpenOptions<'PracticeQuestionAttempt'> = {}) => ({
      key: 'PracticeQuestionScreen',
      isSession: true,
      timer: null,
      ...SET_DEFAULTS,
      ...options,
    }),
  ),
  gotoFreePracticeQuestionScreen: opens(
    'PracticeQuestionAttempt',
    (options: OpenOptions<'PracticeQuestionAttempt'> = {}) => ({
      begunAt: Date.now(),
      timer: null,
      topologyUid: '',
      isD7Flow: false,
      ...options,
    }),
  ),
  gotoGtpFreePracticeQuestionScreen: opens('PracticeQuestionAttempt', (replace = false) => ({
    begunAt: Date.now(),
    replace,
  })),
  gotoGtpFreePracticeQuestionResponseScreen: opens('PracticeQuestionResponse', (questionIndex: number) => ({
    shownAt: Date.now(),
    replace: true,
    questionIndex,
  })),
  /** The verdict on a session's last answer; `flow` holds the question screen's parameters. */
  gotoPracticeQuestionResponseScreen: opens(
    'PracticeQuestionResponse',
    (flow: ParamsOf<'PracticeQuestionResponse'>) => ({
      ...flow,
      shownAt: Date.now(),
      replace: true,
    }),
  ),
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
  gotoPracticeStatsScreen: opens('PracticeStats', (options: OpenOptions<'PracticeStats'> = {}) => ({
    replace: true,
    color: null,
    status: 1,
    ...SET_DEFAULTS,
    ...options,
  })),
  gotoPracticeSessionNewRedirectionScreen: opens(
    'PracticeSessionNewRedirectionScreen',
    (options: OpenOptions<'PracticeSessionNewRedirectionScreen'>) => ({
      key: 'PracticeSessionNewRedirectionScreen',
      isDppFlow: false,
      sessionId: null,
      lpss: null,
      ...options,
    }),
  ),
  goToPracticeDeeplinkRedirectionScreen: opens(
    'PracticeSessionDeeplinkRedirectionScreen',
    (session: ParamsOf<'PracticeSessionDeeplinkRedirectionScreen'>, isZelra = false) => ({
      ...session,
      isZelra,
    }),
  ),
  openPracticeFeedback,
  // The positional form of `openPracticeFeedback`. Unlike the two host operations above, it needs
  // a real `navigation`, since it opens a route here.
  goToPracticeFeedbackScreen: (
    navigation: Navigation,
    sessionId: string,
    showPositiveFeedback: boolean,
    isDppFlow = false,
    quizUid: string | null = null,
    isReattempted = false,
    isCompleted = false,
  ) => {
    // These names become parameter names through the spread below, so renaming one changes what
    // the screen receives.
    const set = { isDppFlow, quizUid, isReattempted, isCompleted };
    return openPracticeFeedback(navigation, { sessionId, showPositiveFeedback, ...set });
  },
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
