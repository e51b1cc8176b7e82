import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { Dispatch, Thunk } from '../../requestAction';
import { isUnknown, type Outcome, withOutcome } from '../../withOutcome';
import { raiseError } from '../error';
import {
  AnswerQueue,
  type AnswerSender,
  type AttemptRef,
  findStoredAttempts,
  lostAnswersText,
  type SavedAnswers,
} from './AnswerQueue';
import { probeSession, readSavedAnswers, submitAnswer, submitAnswerTestSeries, submitBulk } from './answers';

/** By session uid. Each runs until its answers have arrived, whatever screen is open. */
const queues = new Map<string, AnswerQueue>();

/** For another learner. The answers stay on the phone until theirs signs in again. */
export function closeAnswerQueues(): void {
  for (const queue of queues.values()) queue.dispose();
  queues.clear();
}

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
  const reportLost = (count: number) => void dispatch(raiseError(lostAnswersText(count)));
  if (quizId !== undefined) {
    return {
      readSaved,
      reportLost,
      // The server takes 0 for a cleared answer.
      sendOne: ({ question_uid: questionUid, answer_rank: rank = 0 }) =>
        dispatch(withOutcome(submitAnswer)({ quizId, sessionUid, questionUid, rank })),
    };
  }
  return {
    readSaved,
    reportLost,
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

/** Takes over what an earlier run of the app has left on the phone, if it did. */
const restoreQueue =
  (attempt: AttemptRef): Thunk<Promise<AnswerQueue>> =>
  async (dispatch) => {
    const queue = dispatch(openAnswerQueue(attempt));
    await queue.restore();
    return queue;
  };

/** Sends what an earlier run of the app left behind. */
export const resumeAnswerQueues = (): Thunk<Promise<void>> => async (dispatch) => {
  for (const attempt of await findStoredAttempts()) (await dispatch(restoreQueue(attempt))).send();
};

/** Settles what attempts that are over have left on the phone: the server takes it, or the learner hears that it is lost. */
export const settleAnswers =
  ({ previousSessions, activeSession }: Quiz): Thunk<Promise<void>> =>
  async (dispatch) => {
    const closed = previousSessions.map(({ uid }) => uid).filter((uid) => uid !== activeSession);
    for (const attempt of await findStoredAttempts())
      if (closed.includes(attempt.sessionUid)) (await dispatch(restoreQueue(attempt))).end();
  };
