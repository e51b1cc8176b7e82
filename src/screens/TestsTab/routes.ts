import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes, ScreenRoute } from '@kovani/app/navigation/types';
import { searchIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { homeTabHeader } from '@kovani/app/screen-frame/headers/homeTabHeader';
import { TestsSkeleton } from './TestsSkeleton';

const seriesList: ScreenRoute<'goalId'> = {
  load: () => import('./ZelraTestSeriesList'),
  page: ['goalId'],
  navigationOptions: ({ navigation }) => ({
    ...showTitle('Test Series'),
    isHeaderElevated: false,
    headerRight: searchIcon(navigation, 'Test Series List', 'test_series'),
  }),
};

export const testsTabRoutes: FeatureRoutes = {
  TestsTabScreen: {
    load: () => import('./TestsTabScreen'),
    page: ['goalId'],
    getPlaceholder: () => TestsSkeleton,
    navigationOptions: homeTabHeader('TestsTabScreen', { headingWithoutGoal: 'Tests' }),
  },
  ZelraTestSeriesList: seriesList,
  ZelraTestSeriesListTestsTab: seriesList,
  TestSeriesStatsScreen: {
    load: () => import('./TestSeriesStatsScreen'),
    navigationOptions: showTitle('Stats'),
  },
};
