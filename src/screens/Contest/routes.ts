/*
 * Registers the contest screens under their route names, each with a loader and the options for
 * its header. Header buttons hold no handlers of their own: they name a navigation param, and the
 * open screen has to supply the function under that name.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes, NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { readText } from '@kovani/platform/read';

const NO_HEADER = { header: null };

/**
 * The title comes from the `quizTitle` param, so whoever opens the waiting screen has to pass it
 * along.
 */
const lobbyHeader = ({ navigation }: OptionsContext): NavigationOptions => ({
  headerType: 'quiz',
  title: readText(navigation.state.params.quizTitle),
  headerLeft: paramIcon(navigation, 'arrow-back', 'goBack', { theme: 'dark' }),
  headerRight: paramIcon(navigation, 'info', 'openContestBS', { theme: 'dark', label: 'About the contest' }),
});

/**
 * `onShare` is the name under which ContestResultsScreen stores its share handler on mount;
 * renaming it in one place only would cut the button off from it.
 */
const resultsHeader = ({ navigation }: OptionsContext): NavigationOptions => ({
  headerType: 'contestBlue',
  title: readText(navigation.state.params.quizTitle),
  headerLeft: paramIcon(navigation, 'arrow-back', 'goBack', { theme: 'dark' }),
  headerRight: paramIcon(navigation, 'share', 'onShare', { theme: 'dark' }),
});

/**
 * `load` wraps each import in a function, so a screen's module is only fetched when the function
 * is called.
 */
export const contestRoutes: FeatureRoutes = {
  ContestScreen: {
    // The two paths match the links shared from the results screen, with the goal's name as slug
    // or, when the name is empty, without it.
    load: () => import('./home/ContestScreen'),
    path: ['vantor/:slug/:goalUid', 'vantor/:goalUid'],
    page: ['goalUid'],
    navigationOptions: NO_HEADER,
  },
  ContestHighlightsScreen: {
    load: () => import('./home/ContestHighlightsScreen'),
    navigationOptions: NO_HEADER,
  },
  MyContestRatingScreen: {
    load: () => import('./rating/MyContestRatingScreen'),
    page: ['goalUid'],
    navigationOptions: NO_HEADER,
  },
  ContestLeaderboardScreen: {
    load: () => import('./rating/ContestLeaderboardScreen'),
    page: ['goalUid'],
    navigationOptions: NO_HEADER,
  },
  ContestWaitingScreen: {
    load: () => import('./run/ContestWaitingScreen'),
    page: ['contestUid', 'quizUid'],
    navigationOptions: lobbyHeader,
  },
  RoundSummary: {
    load: () => import('./run/RoundSummaryScreen'),
    page: ['quizUid'],
    navigationOptions: NO_HEADER,
  },
  ContestEndScreen: {
    // The end story has no header, and its own `goBack` does nothing, so the way on leads through
    // its last page.
    load: () => import('./run/ContestEndScreen'),
    page: ['contestUid'],
    navigationOptions: NO_HEADER,
  },
  ContestResultsScreen: {
    // `contestUid` is the param that this screen requires, and it holds the id of the live quiz.
    load: () => import('./results/ContestResultsScreen'),
    page: ['contestUid'],
    navigationOptions: resultsHeader,
  },
  ContestSolutionScreen: {
    load: () => import('./solutions/ContestSolutionScreen'),
    page: ['contestUid'],
    navigationOptions: showTitle('Solutions'),
  },
  ContestSolutionFeedbackScreen: {
    load: () => import('./solutions/ContestSolutionFeedbackScreen'),
    page: ['contestUid', 'questionUid'],
    navigationOptions: showTitle('Feedback'),
  },
};
