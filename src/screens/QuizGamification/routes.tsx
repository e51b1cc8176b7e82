/*
 * Maps the route names of the live quiz to their screens, with a path, page params and header
 * options where a route has them. A screen's module is imported inside `load`, so it is fetched
 * when that function is called and not when this table is read. Header options are either a fixed
 * object or a function of `navigation`, the latter where the title depends on params that are
 * known only once the screen is opened.
 */
import { callParam } from '@kovani/app/navigation/callParam';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { LanguageDropdownTrigger } from '@kovani/app/ui-components/controls/LanguageDropdownTrigger';
import { readText } from '@kovani/platform/read';

/**
 * Shared by the question screen and the two reveal screens.
 */
const NO_HEADER = { header: null };

export const liveQuizRoutes: FeatureRoutes = {
  LiveQuiz: {
    load: () => import('./home/LiveQuizScreen'),
    path: 'live-quiz/:goalSlug/:goalUid',
    page: ['goalUid'],
    navigationOptions: showTitle('Live Quiz'),
  },
  LiveQuizSetupScreen: {
    // The path is that of `LiveQuiz` with one more segment: live-quiz/bank-exams/G1/Q7 gives a
    // `quizId` of Q7. `inviteLink` in shareLinks.ts builds links of this shape, so the two must
    // change together.
    load: () => import('./home/LiveQuizSetupScreen'),
    path: 'live-quiz/:goalSlug/:goalUid/:quizId',
    page: ['quizId'],
    navigationOptions: showTitle('Live Quiz'),
  },
  SeeAllQuizStatsScreen: {
    load: () => import('./home/SeeAllQuizStatsScreen'),
    page: [],
    navigationOptions: showTitle('Your quizzes'),
  },
  ChooseTopicScreen: {
    load: () => import('./hosting/ChooseTopicScreen'),
    navigationOptions: showTitle('Choose a topic'),
  },
  ChooseQuizSubTopic: {
    load: () => import('./hosting/ChooseQuizSubTopic'),
    navigationOptions: showTitle('Choose sub topics'),
  },
  CreateQuiz: {
    load: () => import('./hosting/CreateQuiz'),
    navigationOptions: { headerType: 'quiz', title: 'Create a quiz' },
  },
  PreviewQuesScreen: {
    load: () => import('./hosting/PreviewQuesScreen'),
    navigationOptions: showTitle('Preview questions'),
  },
  QuizWaitingScreen: {
    load: () => import('./lobby/QuizWaitingScreen'),
    page: ['quizUid'],
    // A function, because the title is the quiz's own and arrives in the `quizTitle` param.
    navigationOptions: ({ navigation }) => ({
      headerType: 'quiz',
      title: readText(navigation.state.params.quizTitle),
    }),
  },
  LiveQuestionScreen: {
    load: () => import('./question/LiveQuestionScreen'),
    page: ['quizUid'],
    navigationOptions: NO_HEADER,
  },
  QuizGamificationResultsScreen: {
    load: () => import('./reveal/QuizGamificationResultsScreen'),
    page: ['quizUid'],
    navigationOptions: NO_HEADER,
  },
  PostQuizGamificationEducatorScreen: {
    load: () => import('./reveal/PostQuizGamificationEducatorScreen'),
    page: ['quizUid'],
    navigationOptions: NO_HEADER,
  },
  QuizGamificationSummaryScreen: {
    load: () => import('./summary/QuizGamificationSummaryScreen'),
    page: ['quizUid'],
    // The summary screen sets `selectedLanguage` and `onLanguageClick` with `setParams`, and does
    // so only for a quiz in two or more languages. The handler is looked up at the press, so the
    // trigger can be drawn before the param exists.
    navigationOptions: ({ navigation }) => ({
      headerType: 'quiz',
      title: (
        <LanguageDropdownTrigger
          title={readText(navigation.state.params.quizTitle)}
          languageTitle={readText(navigation.state.params.selectedLanguage)}
          onLanguageClick={() => callParam(navigation, 'onLanguageClick')}
        />
      ),
    }),
  },
};
