import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { Thunk } from '../../requestAction';
import { loadQuiz } from './attempts';
import { type QuizRootState, selectQuiz } from './reducer';

/** Like `loadQuiz`, but if that fails, it resolves to the quiz that the phone holds. */
export const loadOrKeepQuiz =
  (quizId: string): Thunk<Promise<Quiz | undefined>, QuizRootState> =>
  async (dispatch, getState, screenKey) => {
    const loaded = await loadQuiz(quizId)(dispatch, getState, screenKey);
    const stored = selectQuiz(getState(), quizId);
    return loaded ?? (stored?.hasAttemptsData ? stored : undefined);
  };
