import { quizTitleHeader, titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { resultsHeader, sectionHeader } from './headers';

export const testResultsRoutes: FeatureRoutes = {
  NewTestResults: {
    load: () => import('./analysis/NewTestSeriesResultsScreen'),
    path: 'test-results/:quizId',
    navigationOptions: resultsHeader,
  },
  ScholarshipTestResultScreen: {
    load: () => import('./scholarship/ScholarshipTestResultScreen'),
    path: 'scholarship-results/:quizId',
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
    navigationOptions: titled('Solutions'),
  },
  TestAttemptsList: {
    load: () => import('./TestAttemptsListScreen'),
    path: 'test-attempts/:quizId',
    navigationOptions: titled('My attempts'),
  },
  TestWait: { load: () => import('./TestWaitScreen'), navigationOptions: titled('Results') },
  Comprehension: { load: () => import('./ComprehensionScreen'), navigationOptions: titled('Comprehension') },
  TestExperienceFeedbackScreen: {
    load: () => import('./TestExperienceFeedbackScreen'),
    navigationOptions: titled('Feedback'),
  },
};
