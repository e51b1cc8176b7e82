/*
 * Maps the names of the home and special class routes to their screens and headers. Each screen is
 * imported when its load function is called. The three tabs share a header that is given the
 * route's own name and a heading for when there is no goal; the other pages have a fixed title,
 * except the class landing, which takes its title from its params.
 */
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { homeTabHeader } from '@kovani/app/screen-frame/headers/homeTabHeader';
import { readText } from '@kovani/platform/read';

/**
 * Reads the slug that the landing page is opened with, for use in its title.
 */
const readGoal = paramsReader('BookClassLanding', { slug: readText });

export const homeRoutes: FeatureRoutes = {
  Schedule: {
    load: () => import('./ScheduleScreen'),
    navigationOptions: homeTabHeader('Schedule', { headingWithoutGoal: 'Schedule' }),
  },
  ZelraUnsubscribedHome: {
    load: () => import('./BrowseScreen'),
    navigationOptions: homeTabHeader('ZelraUnsubscribedHome', { headingWithoutGoal: 'Browse' }),
  },
  SpecialClasses: {
    load: () => import('./special/SpecialClassesScreen'),
    navigationOptions: homeTabHeader('SpecialClasses', { headingWithoutGoal: 'Special classes' }),
  },
  BookClassLanding: {
    load: () => import('./special/BookClassLandingScreen'),
    page: ['uid'],
    // A function, since the title depends on the params and the header on the theme. An absent or
    // empty slug gives 'Book a class'.
    navigationOptions: ({ navigation, theme }) => ({
      title: readGoal(navigation).slug || 'Book a class',
      // The booking header has light colours only.
      headerType: theme.dark ? 'light' : 'bookClass',
    }),
  },
  BookClassDetailScreen: {
    load: () => import('./special/BookClassDetailScreen'),
    page: ['courseUid'],
    navigationOptions: showTitle('Special class'),
  },
  SpecialClassZelraSubscriptionScreen: {
    load: () => import('./special/SpecialClassZelraSubscriptionScreen'),
    navigationOptions: showTitle('Keep learning'),
  },
  SpecialClassFeaturedEducatorsListLandingScreen: {
    load: () => import('./special/SpecialClassFeaturedEducatorsListLandingScreen'),
    navigationOptions: showTitle('Featured educators'),
  },
  SpecialClassFeaturedEducatorsListScreen: {
    load: () => import('./special/SpecialClassFeaturedEducatorsListScreen'),
    navigationOptions: showTitle('Featured educators'),
  },
};
