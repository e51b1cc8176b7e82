import {
  paperTestEnrolmentPath,
  paperTestFeedbackPath,
  paperTestQuestionsPath,
} from '@kovani/app/services/endpoints/tests';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { getRequest, type Handler, postRequest, reducerOf, requestFamilies, successOf } from '../sliceTools';

/** The one test that the learner is answering on paper. */

const requests = requestFamilies('subjectiveTest', [
  'LOAD_TEST_DETAIL',
  'ENROLL_TEST',
  'GET_QUESTIONS',
  'FETCH_FEEDBACK',
]);

/** Stores details that were loaded elsewhere. */
export const setTestDetails = (test: unknown) => ({
  type: successOf(requests.LOAD_TEST_DETAIL),
  result: test,
});
export const enrollAndPopulateQuestions = (quizId: string, language?: number) =>
  postRequest(requests.ENROLL_TEST, paperTestEnrolmentPath(quizId), { language });
export const getQuestions = (quizId: string, sessionUid: string) =>
  getRequest(requests.GET_QUESTIONS, paperTestQuestionsPath(sessionUid), { quizId });
/** The form for reporting a question. */
export const fetchFeedBackDetail = () => getRequest(requests.FETCH_FEEDBACK, paperTestFeedbackPath());

interface SubjectiveTestState extends UnknownRecord {
  readonly currentSession?: UnknownRecord;
  readonly feedBack?: unknown;
}

const keepSession: Handler<SubjectiveTestState> = (state, { result }) => ({
  ...state,
  currentSession: readRecord(result),
});

export const subjectiveTestReducer = reducerOf<SubjectiveTestState>(
  {},
  {
    [successOf(requests.LOAD_TEST_DETAIL)]: (state, { result }) => ({ ...state, ...readRecord(result) }),
    [successOf(requests.ENROLL_TEST)]: keepSession,
    [successOf(requests.GET_QUESTIONS)]: keepSession,
    [successOf(requests.FETCH_FEEDBACK)]: (state, { result }) => ({ ...state, feedBack: result }),
  },
);
