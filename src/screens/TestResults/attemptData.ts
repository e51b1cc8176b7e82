import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { Navigation } from '@kovani/app/navigation/types';
import { selectQuiz } from '@kovani/app/store/slices/quiz';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';

const readParams = paramsReader({ quizId: required(readText), sessionId: readText });

/** The route's attempt, else the latest; empty if there is none. */
export const sessionOf = (navigation: Navigation, quiz: Quiz | undefined) =>
  readParams(navigation).sessionId || (quiz?.latestSession?.uid ?? '');

export function selectAttempt(state: RootState, navigation: Navigation) {
  const { quizId } = readParams(navigation);
  const quiz = selectQuiz(state, quizId);
  return { quizId, quiz, sessionUid: sessionOf(navigation, quiz) };
}
