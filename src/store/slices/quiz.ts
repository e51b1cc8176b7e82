import {
  firstWeekTestPath,
  scholarshipTestPath,
  testAttemptsPath,
  testDetailsPath,
  testEnrolmentPath,
  testQuestionsPath,
} from '@kovani/app/services/endpoints/tests';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import {
  type ByKey,
  getRequest,
  type Handler,
  postRequest,
  reducerOf,
  requestFamilies,
  successOf,
  withEntry,
} from '../sliceTools';

const requests = requestFamilies('quiz', [
  'FETCH_QUIZ_DETAILS',
  'FETCH_MY_ATTEMPTS',
  'FETCH_QUIZ_QUESTIONS',
  'ENROLL_FOR_QUIZ',
  'FETCH_SCHOLARSHIP_QUIZ_DETAILS',
  'FETCH_D7_TEST_SERIES_QUESTIONS',
]);
const CLEAR_D7_ANSWERS = 'quiz/CLEAR_D7_ANSWERS';
const SAVE_D7_START_DATE = 'quiz/SAVE_D7_START_DATE';

export const fetchQuizDetails = (quizId: string) =>
  getRequest(requests.FETCH_QUIZ_DETAILS, testDetailsPath(quizId), { quizId });
export const fetchMyAttempts = (quizId: string) =>
  getRequest(requests.FETCH_MY_ATTEMPTS, testAttemptsPath(quizId), { quizId });
/** Loads the running attempt with its questions. */
export const fetchQuizQuestions = (quizId: string) =>
  getRequest(requests.FETCH_QUIZ_QUESTIONS, testQuestionsPath(quizId), { quizId });
export const enrollForQuiz = (quizId: string, language?: number) =>
  postRequest(requests.ENROLL_FOR_QUIZ, testEnrolmentPath(quizId), { language }, { quizId });
export const fetchScholarshipQuizDetails = (goalUid: string) =>
  getRequest(requests.FETCH_SCHOLARSHIP_QUIZ_DETAILS, scholarshipTestPath(goalUid), { goalUid });

/** The test of a learner's first week with a goal. */
export const fetchD7TestSeriesQuestions = (goalUid: string) =>
  getRequest(requests.FETCH_D7_TEST_SERIES_QUESTIONS, firstWeekTestPath(goalUid), { goalUid });
export const clearAttemptedAnswersForD7Feature = () => ({ type: CLEAR_D7_ANSWERS });
export const saveStartTestDateForD7Feature = (goalUid: string, date: Date) => ({
  type: SAVE_D7_START_DATE,
  goalUid,
  date,
});

interface QuizState {
  /** The running attempt of each test, with its questions. */
  readonly userSessions: ByKey<UnknownRecord>;
  readonly d7TestSeriesDetails: ByKey<UnknownRecord>;
  readonly attemptedAnswersForD7TestSeries: ByKey<unknown>;
  readonly startTestDate: ByKey<unknown>;
}

const initialState: QuizState = {
  userSessions: {},
  d7TestSeriesDetails: {},
  attemptedAnswersForD7TestSeries: {},
  startTestDate: {},
};

const keepSession: Handler<QuizState> = (state, { quizId, result }) => ({
  ...state,
  userSessions: withEntry(state.userSessions, quizId, readRecord(result)),
});

export const quizReducer = reducerOf<QuizState>(initialState, {
  [successOf(requests.ENROLL_FOR_QUIZ)]: keepSession,
  [successOf(requests.FETCH_QUIZ_QUESTIONS)]: keepSession,
  [successOf(requests.FETCH_D7_TEST_SERIES_QUESTIONS)]: (state, { goalUid, result }) => ({
    ...state,
    d7TestSeriesDetails: withEntry(state.d7TestSeriesDetails, goalUid, readRecord(result)),
  }),
  [CLEAR_D7_ANSWERS]: (state) => ({ ...state, attemptedAnswersForD7TestSeries: {} }),
  [SAVE_D7_START_DATE]: (state, { goalUid, date }) => ({
    ...state,
    startTestDate: withEntry(state.startTestDate, goalUid, date),
  }),
});
