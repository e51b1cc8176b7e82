import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { type AnswerRecord, isAnswered } from '@kovani/app/models/quiz/QuizQuestion';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import type { Dispatch, Thunk } from '../../requestAction';
import { type ByKey, entryOf } from '../../sliceTools';
import { isUnknown, type Outcome, withOutcome } from '../../withOutcome';
import { raiseError } from '../error';
import {
  AnswerQueue,
  type AnswerSender,
  type AttemptRef,
  findUnsentAttempts,
  lostAnswersText,
  type SavedAnswers,
  takeLostAnswers,
} from './AnswerQueue';
import { probeSession, readSavedAnswers, submitAnswer, submitAnswerTestSeries, submitBulk } from './answers';

/** By session uid. Each runs until its answers have arrived, whatever screen is open. */
const queues = new Map<string, AnswerQueue>();

const withoutData = ({ failure }: Outcome): Outcome<undefined> =>
  failure ? { failure } : { data: undefined };

interface Root {
  readonly quiz: { readonly userSessions: ByKey<QuizSession> };
}

/** Earlier versions stored the option without its rank. The server takes 0 for a cleared answer. */
function rankOf({ question_uid, attempt_list: [chosen], answer_rank }: AnswerRecord, session?: QuizSession) {
  const question = session?.questions.find(({ uid }) => uid === question_uid);
  return answer_rank || question?.answers.find(({ uid }) => uid === chosen)?.rank || 0;
}

function createSender(
  dispatch: Dispatch,
  getState: () => Root,
  { sessionUid, quizId }: AttemptRef,
): AnswerSender {
  const ask = () => dispatch(withOutcome(readSavedAnswers)(sessionUid));
  /** If only this request fails, nobody can tell, and the answers must go out all the same. */
  async function readSaved(): Promise<Outcome<SavedAnswers>> {
    const outcome = await ask();
    if (!outcome.failure || isUnknown((await dispatch(withOutcome(probeSession)(sessionUid))).failure))
      return outcome;
    // The connection may have returned meanwhile.
    const { data = { get: () => 'unknown' as const } } = await ask();
    return { data };
  }
  if (quizId !== undefined) {
    return {
      readSaved,
      async sendOne(answer) {
        const session = entryOf(getState().quiz.userSessions, quizId);
        const rank = rankOf(answer, session);
        // It waits until the learner opens the quiz, which loads the options. One that isn't among them is dropped, or
        // the others would wait behind it.
        if (rank === 0 && isAnswered(answer))
          return session ? { data: undefined } : { failure: { message: '', status: undefined } };
        const { question_uid: questionUid } = answer;
        return dispatch(withOutcome(submitAnswer)({ quizId, sessionUid, questionUid, rank }));
      },
    };
  }
  return {
    readSaved,
    sendOne: async (answer) =>
      withoutData(await dispatch(withOutcome(submitAnswerTestSeries)({ sessionUid, answer }))),
    sendMany: async (answers) =>
      withoutData(await dispatch(withOutcome(submitBulk)({ sessionUid, answers }))),
  };
}

/** The queue of this attempt's answers, which may still be sending those of an earlier opening. */
export const openAnswerQueue =
  (attempt: AttemptRef): Thunk<AnswerQueue, Root> =>
  (dispatch, getState) => {
    const running = queues.get(attempt.sessionUid);
    if (running?.isActive) return running;
    const queue = new AnswerQueue(attempt, createSender(dispatch, getState, attempt));
    queues.set(attempt.sessionUid, queue);
    return queue;
  };

/** Sends what an earlier run of the app left behind. */
export const resumeAnswerQueues = (): Thunk<Promise<void>, Root> => async (dispatch) => {
  for (const attempt of await findUnsentAttempts()) {
    const queue = dispatch(openAnswerQueue(attempt));
    await queue.restore();
    queue.send();
  }
};

/** Tells the learner, once, of answers that stayed on the phone because the attempt ended while nobody had it open. */
export const reportLostAnswers =
  ({ previousSessions, activeSession }: Quiz): Thunk<Promise<void>> =>
  async (dispatch) => {
    const closed = previousSessions.map(({ uid }) => uid).filter((uid) => uid !== activeSession);
    for (const uid of closed) queues.get(uid)?.dispose();
    const count = await takeLostAnswers(closed);
    if (count > 0) dispatch(raiseError(lostAnswersText(count)));
  };
