import { UPLOAD_STATUS_PENDING } from '@kovani/app/models/quiz/subjective';
import { navigate } from '@kovani/app/router/actions';
import { learnerKey, storage } from '@kovani/app/services/storage';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { parseJson, readNumber, readRecord, readText } from '@kovani/platform/read';
import type { Thunk } from './requestAction';
import { type ErrorState, setNotice } from './slices/error';
import type { NavRootState } from './slices/nav';
import { fetchSessionDetails } from './slices/subjectiveTest';
import { isOtherLearner, type LearnerRootState } from './slices/user/learner';
import { quietly } from './storeHelpers';

/** JSON: the latest test that is written on paper, until its answers are handed in or declined. */
const AWAITED_ANSWERS = learnerKey('awaited_answers');
const REMINDER = 'Your test is waiting for your written answers.';
/** These lead to the answers by themselves. */
const PAGES: readonly string[] = ['SubjectiveTestQuestionScreen', 'TestUploadScreen'];
/** How long to remind of answers whose time is over, or isn't known. The server may still accept them. */
const MAX_AGE = 24 * 60 * 60_000;

interface Root extends LearnerRootState, NavRootState {
  readonly error: ErrorState;
}

/** The test's page, or the one that asks for the answers, is open. `endsIn` is the time left to write, in milliseconds. */
export const awaitAnswers =
  (sessionUid: string, quizUid?: string, endsIn = 0): Thunk<void, Root> =>
  (dispatch, getState) => {
    storage.set(AWAITED_ANSWERS, JSON.stringify({ sessionUid, quizUid, askedAt: Date.now() + endsIn }));
    if (getState().error.notice?.message === REMINDER) dispatch(setNotice());
  };

export const forgetAwaitedAnswers = (sessionUid: string) =>
  storage.change(AWAITED_ANSWERS, (stored) =>
    readRecord(parseJson(stored)).sessionUid === sessionUid ? '' : (stored ?? ''),
  );

/** Android may have ended the app during the test or behind the camera, and the time for the answers goes on. */
export const remindOfAwaitedAnswers = (): Thunk<Promise<void>, Root> => async (dispatch, getState) => {
  const before = getState();
  const stored = readRecord(parseJson(await storage.get(AWAITED_ANSWERS)));
  const sessionUid = readText(stored.sessionUid);
  if (!sessionUid) return;
  const session = (await dispatch(quietly(fetchSessionDetails(sessionUid))))?.data;
  const isPending = !session || session.uploadState === UPLOAD_STATUS_PENDING;
  const writingTime = readNumber(stored.askedAt) - Date.now();
  if (isPending && session?.uploadDeadline === undefined && writingTime > 0) {
    setTimeout(() => dispatch(remindOfAwaitedAnswers()), Math.min(writingTime, MAX_AGE));
    return;
  }
  const isInTime = (session?.uploadDeadline ?? 0) > steadyNow();
  const isOver = !isInTime && readNumber(stored.askedAt) + MAX_AGE < Date.now();
  if (isOver || !isPending) {
    forgetAwaitedAnswers(sessionUid);
    return;
  }
  const isAsking = getState().nav.routes.some(({ routeName }) => PAGES.includes(routeName));
  if (isAsking || isOtherLearner(before, getState())) return;
  const quizId = session?.quizUid || readText(stored.quizUid);
  // The test's own way in finishes the test first, if need be. A link to the answers may not have named the test.
  const action = quizId
    ? navigate({ routeName: 'TestSeriesRedirectionScreen', params: { quizId } })
    : navigate({ routeName: 'TestUploadScreen', params: { sessionUid } });
  dispatch(setNotice({ message: REMINDER, button: { label: 'Upload', action } }));
};
