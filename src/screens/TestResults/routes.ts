import { quizTitleHeader, showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { resultsHeader, sectionHeader } from './headers';

export const testResultsRoutes: FeatureRoutes = {
  NewTestResults: {
    load: () => import('./analysis/NewTestSeriesResultsScreen'),
    path: 'test-results/:quizId',
    linkParams: ['sessionId', 'slug'],
    navigationOptions: resultsHeader,
  },
  ScholarshipTestResultScreen: {
    load: () => import('./scholarship/ScholarshipTestResultScreen'),
    path: 'scholarship-results/:quizId',
    linkParams: ['sessionId', 'slug'],
    navigationOptions: resultsHeader,
  },
  TestResults: { load: () => import('./older/TestResultsScreen'), navigationOptions: resultsHeader },
  TestSectionResults: {
    load: () => import('./older/TestSectionResultsScreen'),
    navigationOptions: sectionHeader,
  },
  QuizResults: { load: () => import('./older/QuizResultsScreen'), navigationOptions: quizTitleHeader },
  NewQuizResults: {
    load: () => import('./solutions/SolutionsScreen'),
    path: 'test-solutions/:quizId',
    linkParams: ['sessionId'],
    navigationOptions: showTitle('Solutions'),
  },
  TestAttemptsList: {
    load: () => import('./TestAttemptsListScreen'),
    path: 'test-attempts/:quizId',
    navigationOptions: showTitle('My attempts'),
  },
  TestWait: { load: () => import('./TestWaitScreen'), navigationOptions: showTitle('Results') },
  Comprehension: {
    load: () => import('./ComprehensionScreen'),
    navigationOptions: showTitle('Comprehension'),
  },
  TestExperienceFeedbackScreen: {
    load: () => import('./TestExperienceFeedbackScreen'),
    navigationOptions: showTitle('Feedback'),
  },
};
