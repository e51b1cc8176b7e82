import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { Dispatch, Thunk } from '../../requestAction';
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

function createSender(dispatch: Dispatch, { sessionUid, quizId }: AttemptRef): AnswerSender {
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
      // The server takes 0 for a cleared answer.
      sendOne: ({ question_uid: questionUid, answer_rank: rank = 0 }) =>
        dispatch(withOutcome(submitAnswer)({ quizId, sessionUid, questionUid, rank })),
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
  (attempt: AttemptRef): Thunk<AnswerQueue> =>
  (dispatch) => {
    const running = queues.get(attempt.sessionUid);
    if (running?.isActive) return running;
    const queue = new AnswerQueue(attempt, createSender(dispatch, attempt));
    queues.set(attempt.sessionUid, queue);
    return queue;
  };

/** Sends what an earlier run of the app left behind. */
export const resumeAnswerQueues = (): Thunk<Promise<void>> => async (dispatch) => {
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
