/*
 * Opens the screens of live quizzes and contests, from choosing a topic to the results, as routes
 * of this app. Builders for the steps of a running game set `replace: true` before spreading the
 * options, so each step takes the place of the calling screen unless the caller passes `replace:
 * false`. Required ids are separate arguments and are omitted from the option types, because
 * options are spread last and would otherwise override them. The two groups are written apart and
 * merged at the end into one table.
 */
import { THEME_CONSTANTS } from '@kovani/app/theme/tokens';
import type { Navigation } from '../types';
import { type OpenOptions, opens } from './opens';

/**
 * Kept outside the table so that `gotoQuizWaitingScreen` can share it. The key comes first, so a
 * caller may supply another one in the options; without that, lobbies of different quizzes have
 * the same key.
 */
const openQuizLobby = opens('QuizWaitingScreen', (options: OpenOptions<'QuizWaitingScreen'>) => ({
  key: 'QuizWaitingScreen',
  ...options,
}));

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
  openQuizLobby,
  // The positional form of `openQuizLobby`. Defaults apply to omitted or undefined arguments, so a
  // caller who needs just `replace` can pass undefined for those before it. With 'q1' and '7'
  // alone, the user is a learner, `autoScheduled` is false, `startTime` is 0 and the lobby opens
  // on top of the calling screen.
  gotoQuizWaitingScreen: (
    navigation: Navigation,
    quizUid: string,
    quizId: string,
    userType: number = THEME_CONSTANTS.QUIZ_GAMIFICATION_USER_TYPE_LEARNER,
    quizTitle?: string,
    quizTopic?: string,
    autoScheduled = false,
    startTime: unknown = 0,
    replace = false,
  ) => {
    // Property names must match the route's parameters, since the object is spread into the
    // options unchanged.
    const quiz = { quizUid, quizId, userType, quizTitle, quizTopic, autoScheduled, startTime };
    // `replace` is not a screen parameter: `openRoute` removes it and uses it to choose between
    // `navigate` and `replace`.
    return openQuizLobby(navigation, { ...quiz, replace });
  },
  gotoLiveQuestionScreen: opens(
    'LiveQuestionScreen',
    (
      userType: number,
      quizUid: string,
      options: Omit<OpenOptions<'LiveQuestionScreen'>, 'userType' | 'quizUid'> = {},
    ) => ({
      key: 'live_question',
      replace: true,
      userType,
      quizUid,
      ...options,
    }),
  ),
  gotoQuizGamificationResultsScreen: opens(
    'QuizGamificationResultsScreen',
    (
      userType: number,
      quizUid: string,
      options: Omit<OpenOptions<'QuizGamificationResultsScreen'>, 'userType' | 'quizUid'> = {},
    ) => ({
      key: 'quiz_gamification_result_screen',
      replace: true,
      userType,
      quizUid,
      ...options,
    }),
  ),
  gotoQuizGamificationSummaryScreen: opens(
    'QuizGamificationSummaryScreen',
    (
      userType: number,
      quizUid: string,
      options: Omit<OpenOptions<'QuizGamificationSummaryScreen'>, 'userType' | 'quizUid'> = {},
    ) => ({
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

/**
 * Contests: their lists, lobby, rounds, results and solutions. The results and end screens put the
 * contest's uid into the key, so contest 'c1' gets 'contest_results_screen_c1' and another contest
 * gets a different key. The round summary has one fixed key and replaces the calling screen by
 * default, so successive rounds share that key.
 */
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
      options: Omit<OpenOptions<'ContestWaitingScreen'>, 'contestUid' | 'quizTitle' | 'quizUid'> = {},
    ) => ({ contestUid, quizTitle, quizUid, ...options }),
  ),
  gotoRoundSummaryScreen: opens(
    'RoundSummary',
    (
      quizUid: string,
      roundScore: unknown,
      userType: number,
      options: Omit<OpenOptions<'RoundSummary'>, 'quizUid' | 'roundScore' | 'userType'> = {},
    ) => ({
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
    (
      contestUid: string,
      quizTitle: string,
      options: Omit<OpenOptions<'ContestResultsScreen'>, 'contestUid' | 'quizTitle'> = {},
    ) => ({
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
      options: Omit<OpenOptions<'ContestEndScreen'>, 'contestUid' | 'title'> = {},
    ) => ({ key: `contest_end_screen_${contestUid}`, contestUid, title, ...options }),
  ),
  gotToContestSolutionScreen: opens(
    'ContestSolutionScreen',
    (contestUid: string, contestUidEvent: string, isLive = false, segmentEventData?: unknown) => ({
      contestUid,
      contestUidEvent,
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

/**
 * On a name used in both groups, the contest version would silently win, so names must stay
 * distinct across them. The operations can be copied like this because none of them relies on
 * `this`.
 */
export const quizOperations = { ...liveQuizOperations, ...contestOperations };
