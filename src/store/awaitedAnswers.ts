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

/** JSON: the latest test whose written answers the app has asked for, until they are handed in or declined. */
const AWAITED_ANSWERS = learnerKey('awaited_answers');
const REMINDER = 'Your test is waiting for your written answers.';
/** Late answers may still be accepted. */
const GRACE = 10 * 60_000;
/** How long to remind while the server doesn't tell the time left. */
const MAX_AGE = 24 * 60 * 60_000;

interface Root extends LearnerRootState, NavRootState {
  readonly error: ErrorState;
}

/** The page that asks for the answers is open. */
export const awaitAnswers =
  (sessionUid: string, quizUid?: string): Thunk<void, Root> =>
  (dispatch, getState) => {
    storage.set(AWAITED_ANSWERS, JSON.stringify({ sessionUid, quizUid, askedAt: Date.now() }));
    if (getState().error.notice?.message === REMINDER) dispatch(setNotice());
  };

export const forgetAwaitedAnswers = (sessionUid: string) =>
  storage.change(AWAITED_ANSWERS, (stored) =>
    readRecord(parseJson(stored)).sessionUid === sessionUid ? '' : (stored ?? ''),
  );

/** Android may have ended the app behind the camera, and the time for the answers goes on. */
export const remindOfAwaitedAnswers = (): Thunk<Promise<void>, Root> => async (dispatch, getState) => {
  const before = getState();
  const stored = readRecord(parseJson(await storage.get(AWAITED_ANSWERS)));
  const sessionUid = readText(stored.sessionUid);
  if (!sessionUid) return;
  const session = (await dispatch(quietly(fetchSessionDetails(sessionUid))))?.data;
  const isOver =
    session?.uploadDeadline === undefined
      ? readNumber(stored.askedAt) + MAX_AGE < Date.now()
      : session.uploadDeadline + GRACE < steadyNow();
  if (isOver || (session && session.uploadState !== UPLOAD_STATUS_PENDING)) {
    forgetAwaitedAnswers(sessionUid);
    return;
  }
  const isAsking = getState().nav.routes.some(({ routeName }) => routeName === 'TestUploadScreen');
  if (isAsking || isOtherLearner(before, getState())) return;
  const params = { sessionUid, quizUid: readText(stored.quizUid) };
  const action = navigate({ routeName: 'TestUploadScreen', params });
  dispatch(setNotice({ message: REMINDER, button: { label: 'Upload', action } }));
};
