/*
 * Declares the routes of the test result screens as one table, keyed by the names that navigation
 * uses. Each entry holds a function that imports its screen, so the screen's module is not loaded
 * until that function runs, along with its header options and, for some, a link path and the
 * params it accepts.
 */
import { quizTitleHeader, showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { resultsHeader, sectionHeader } from './headers';

export const testResultsRoutes: FeatureRoutes = {
  NewTestResults: {
    load: () => import('./analysis/NewTestSeriesResultsScreen'),
    path: 'test-results/:quizId',
    page: ['quizId', 'sessionId'],
    linkParams: ['sessionId', 'slug'],
    navigationOptions: resultsHeader,
  },
  ScholarshipTestResultScreen: {
    // Takes the same params and header as NewTestResults and differs in path and screen.
    load: () => import('./scholarship/ScholarshipTestResultScreen'),
    path: 'scholarship-results/:quizId',
    page: ['quizId', 'sessionId'],
    linkParams: ['sessionId', 'slug'],
    navigationOptions: resultsHeader,
  },
  TestResults: { load: () => import('./older/TestResultsScreen'), navigationOptions: resultsHeader },
  TestSectionResults: {
    // Has no path, unlike the entries that can be matched by one.
    load: () => import('./older/TestSectionResultsScreen'),
    navigationOptions: sectionHeader,
  },
  QuizResults: {
    load: () => import('./older/QuizResultsScreen'),
    page: ['quizId', 'sessionId'],
    navigationOptions: quizTitleHeader,
  },
  NewQuizResults: {
    // The quiz id comes from the path, so linkParams names only the session.
    load: () => import('./solutions/SolutionsScreen'),
    path: 'test-solutions/:quizId',
    page: ['quizId', 'sessionId'],
    linkParams: ['sessionId'],
    navigationOptions: showTitle('Solutions'),
  },
  TestAttemptsList: {
    load: () => import('./TestAttemptsListScreen'),
    path: 'test-attempts/:quizId',
    navigationOptions: showTitle('My attempts'),
  },
  TestWait: {
    load: () => import('./TestWaitScreen'),
    page: ['quizId'],
    navigationOptions: showTitle('Results'),
  },
  Comprehension: {
    load: () => import('./ComprehensionScreen'),
    navigationOptions: showTitle('Comprehension'),
  },
  TestExperienceFeedbackScreen: {
    load: () => import('./TestExperienceFeedbackScreen'),
    page: ['quizId', 'type'],
    navigationOptions: showTitle('Feedback'),
  },
};
