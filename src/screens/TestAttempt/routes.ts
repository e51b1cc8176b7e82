/*
 * Declares the routes for a test's introduction, the test itself and the notice that a goal isn't
 * available. Each screen sits behind a dynamic import, so its code is fetched only when its load
 * function is called.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';

export const testAttemptRoutes: FeatureRoutes = {
  TestSeriesInstructions: {
    load: () => import('./intro/TestIntroScreen'),
    path: 'test/:slug/:quizId',
    page: ['quizId'],
    // A function rather than a plain object, because the header depends on the theme and its share
    // button needs the navigation.
    navigationOptions: ({ navigation, theme }) => ({
      headerType: theme.dark ? 'light' : 'newIntro',
      headerStyle: { backgroundColor: theme.colors.testIntroYellowLight2 },
      title: '',
      headerRight: paramIcon(navigation, 'share', 'onShare'),
    }),
  },
  TestSeriesQA: {
    load: () => import('./TestSeriesQAScreen'),
    page: ['quizId'],
    navigationOptions: { header: null },
  },
  GoalNotAvailable: { load: () => import('./GoalNotAvailableScreen'), navigationOptions: showTitle('') },
};
