import { type Quiz, SUBJECTIVE_TEST } from '@kovani/app/models/quiz/Quiz';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { Navigation } from '@kovani/app/navigation/types';
import { selectQuiz } from '@kovani/app/store/slices/quiz';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';

const readParams = paramsReader(
  [
    'NewTestResults',
    'ScholarshipTestResultScreen',
    'TestResults',
    'TestSectionResults',
    'QuizResults',
    'NewQuizResults',
    'TestAttemptsList',
  ],
  { quizId: required(readText), sessionId: readText },
);

/** The route's attempt, else the latest; empty if there is none. */
export const sessionOf = (navigation: Navigation, quiz: Quiz | undefined) =>
  readParams(navigation).sessionId || (quiz?.latestSession?.uid ?? '');

/** Whether the phone holds the test of the route's attempt, which then shows while the test is loaded again. */
export const hasCachedAttempt = (navigation: Navigation, quiz: Quiz | undefined) =>
  // The results of a test on paper have a screen of their own.
  quiz !== undefined && quiz.quizType !== SUBJECTIVE_TEST && readParams(navigation).sessionId !== '';

export function selectAttempt(state: RootState, navigation: Navigation) {
  const { quizId } = readParams(navigation);
  const quiz = selectQuiz(state, quizId);
  return { quizId, quiz, sessionUid: sessionOf(navigation, quiz) };
}
