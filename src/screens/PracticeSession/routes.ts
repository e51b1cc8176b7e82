/*
 * Maps route names to the practice screens, with the paths, parameter names and header options
 * that go with them. Each load wraps a dynamic import in a function, so a screen's module is
 * imported when that function is called and not when this table is evaluated. Header options are
 * plain objects where they are fixed, and functions where they depend on the route's parameters.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';

/**
 * Without a header a screen has to offer its own way back, as PracticeRedirectScreen does with an
 * arrow when a step has failed.
 */
const NO_HEADER = { header: null };

export const practiceRoutes: FeatureRoutes = {
  PracticeTab: {
    load: () => import('./home/PracticeTabScreen'),
    path: 'practice',
    page: ['goalUid'],
    linkParams: ['isD7flow'],
    // A function, because the icon depends on a parameter that can change while the screen is
    // open. Boolean turns a missing flag into false; params itself has to be an object, as reading
    // a flag from undefined would throw.
    navigationOptions: ({ navigation }) => ({
      title: 'Practice',
      headerType: 'light',
      headerRight:
        Boolean(navigation.state.params.showRightButton) &&
        paramIcon(navigation, 'language', 'rightButtonAction'),
    }),
  },
  PracticeTopologyStart: {
    load: () => import('./start/PracticeTopicScreen'),
    page: ['topicId', 'goalUid'],
    navigationOptions: NO_HEADER,
  },
  PracticeSessionDeeplinkRedirectionScreen: {
    // The screen also reads isZelra, which has to stay out of linkParams: it counts as a
    // subscription there, and links are not meant to set it.
    load: () => import('./start/PracticeSessionDeeplinkRedirectionScreen'),
    path: 'practice/start',
    page: ['topology_id'],
    linkParams: [
      'topology_id',
      'question_count',
      'goal_uid',
      'is_personalised',
      'language_code',
      'lpss',
      'topology_color',
    ],
    navigationOptions: NO_HEADER,
  },
  PracticeSessionNewRedirectionScreen: {
    // The quizUid is part of the path, so practice/set/abc opens the screen with quizUid "abc",
    // while the linkParams travel beside it.
    load: () => import('./start/PracticeSessionNewRedirectionScreen'),
    path: 'practice/set/:quizUid',
    page: ['quizUid'],
    linkParams: ['status', 'sessionId', 'goalUid', 'lpss', 'topology_color'],
    navigationOptions: NO_HEADER,
  },
  PracticeQuestionAttempt: {
    load: () => import('./question/PracticeQuestionAttempt'),
    page: ['sessionUid', 'begunAt'],
    navigationOptions: NO_HEADER,
  },
  PracticeQuestionResponse: {
    load: () => import('./question/PracticeQuestionResponse'),
    page: ['shownAt'],
    navigationOptions: NO_HEADER,
  },
  FreePracticeStats: { load: () => import('./question/FreePracticeStats'), navigationOptions: NO_HEADER },
  PracticeStats: {
    load: () => import('./question/PracticeStats'),
    page: ['sessionUid'],
    navigationOptions: NO_HEADER,
  },
  PracticeFeedbackScreen: {
    load: () => import('./question/PracticeFeedbackScreen'),
    page: ['sessionId'],
    navigationOptions: { title: 'Feedback', headerType: 'practiceFeedback' },
  },
  PracticeStreak: {
    load: () => import('./progress/PracticeStreak'),
    // The spread comes first, so the headerRight below wins over one that showTitle might return.
    navigationOptions: ({ navigation }) => ({
      ...showTitle('Practice streak'),
      headerRight:
        Boolean(navigation.state.params.isHeaderRightVisible) &&
        paramIcon(navigation, 'settings', 'onSettingsPress'),
    }),
  },
  PracticeXpLeaderboardScreen: {
    load: () => import('./progress/PracticeXpLeaderboardScreen'),
    navigationOptions: { title: 'Leaderboard', headerType: 'light' },
  },
  PracticeSetDailyGoal: {
    load: () => import('./progress/PracticeSetDailyGoal'),
    navigationOptions: showTitle('Daily goal'),
  },
};
