import { Quiz, readQuizDetails } from '@kovani/app/models/quiz/Quiz';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import {
  type PaperAttempt,
  type PaperReport,
  type PaperSession,
  readPaperAttempt,
  readPaperReport,
  readPaperSession,
  UPLOAD_STATUS_DONE,
  UPLOAD_STATUS_PENDING,
} from '@kovani/app/models/quiz/subjective';
import * as api from '@kovani/app/services/endpoints/subjectiveTests';
import { testDetailsPath } from '@kovani/app/services/endpoints/tests';
import { feedbackAnswerPath } from '@kovani/app/services/endpoints/zelra';
import { readSignedUrl } from '@kovani/app/services/signedUpload';
import { readOptionalNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { ReadForCheck } from '../confirmedWrite';
import { defineAction, defineRequest } from '../defineRequest';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../sliceTools';
import { readActiveSession } from './quiz';
import type { FeedbackAnswer } from './zelra';
import { type FeedbackForm, readFeedbackForm } from './zelra/feedback';

const FAILURE = 'Something Went Wrong';
export const UPLOAD_FAILURE = 'Something went wrong';

export const actionFetchTestDetails = defineRequest('subjectiveTest/LOAD_TEST_DETAIL', {
  url: (quizId: string) => testDetailsPath(quizId),
  read: readQuizDetails,
});

const keepTest = defineAction<Quiz>('subjectiveTest/SET_TEST_DETAIL');

/** Stores details that were loaded elsewhere. */
export const setTestDetails = (test: UnknownRecord) => keepTest(new Quiz(test));

const enrol = defineRequest('subjectiveTest/ENROLL_TEST', {
  url: ({ quizId }: { quizId: string; language?: number }) => api.paperTestEnrolmentPath(quizId),
  body: ({ language }) => ({ language }),
  isOneTime: true,
  async confirm(get, { quizId }) {
    const sessionUid = await readActiveSession(get, quizId);
    return sessionUid ? get(api.paperTestQuestionsPath(sessionUid)) : undefined;
  },
  read: readPaperAttempt,
});
const resume = defineRequest('subjectiveTest/GET_QUESTIONS', {
  url: ({ sessionUid }: { quizId: string; sessionUid: string }) => api.paperTestQuestionsPath(sessionUid),
  read: readPaperAttempt,
});

/** Updates only the remaining time, so that pending marks aren't overwritten. */
export const syncDeadline = defineRequest('subjectiveTest/SYNC_DEADLINE', {
  url: ({ sessionUid }: { quizId: string; sessionUid: string }) => api.paperTestQuestionsPath(sessionUid),
  latest: true,
  quiet: true,
  read(response, params, servedAt) {
    // Without the time left, the test would be over.
    if (readOptionalNumber(readRecord(response).time_remaining) === undefined)
      throw new Error('The response has no time');
    return readPaperAttempt(response, params, servedAt).deadline;
  },
});

export const enrollAndPopulateQuestions = (quizId: string, language?: number) => enrol({ quizId, language });
export const getQuestions = (quizId: string, sessionUid: string) => resume({ quizId, sessionUid });

export interface Flip {
  readonly quizId: string;
  readonly sessionUid: string;
  readonly questionUid: string;
  readonly isOn: boolean;
  /** Of a section that limits its answers. */
  readonly limitedSection?: string;
}

/** Longer than a working network takes: a finish waits for the marks. */
const MARK_TIME_LIMIT = 8000;

/** Reads the question again and compares it with what was sent. */
const confirmFlip =
  (isSet: (question: QuizQuestion) => boolean) =>
  async (get: ReadForCheck, { quizId, sessionUid, questionUid, isOn }: Flip) => {
    const { questions } = readPaperAttempt(await get(api.paperTestQuestionsPath(sessionUid)), { quizId });
    const question = questions.find(({ uid }) => uid === questionUid);
    return question && isSet(question) === isOn ? question : undefined;
  };

const toggleChange =
  (kind: string) =>
  ({ sessionUid, questionUid, isOn }: Flip) => ({
    subject: `${kind} ${sessionUid} ${questionUid}`,
    value: isOn,
    previous: !isOn,
  });

export const markQuestionAttempted = defineRequest('subjectiveTest/ATTEMPT_QUESTION', {
  url: ({ sessionUid }: Flip) => api.markAttemptedPath(sessionUid),
  body: ({ questionUid, isOn }) => ({ question_uid: questionUid, attempt_list: [isOn ? '1' : '0'] }),
  options: { timeLimit: MARK_TIME_LIMIT },
  confirm: confirmFlip(({ userAttemptList }) => userAttemptList[0] === '1'),
  optimistic: (flip) => ({
    ...toggleChange('attempt')(flip),
    // The server must hear of an unmarked question before the one that takes its place.
    queue: flip.limitedSection && `attempts ${flip.sessionUid} ${flip.limitedSection}`,
  }),
  failureText: FAILURE,
});

export const bookmarkQuestion = defineRequest('subjectiveTest/BOOKMARK_QUESTION', {
  url: ({ sessionUid }: Flip) => api.bookmarkQuestionPath(sessionUid),
  body: ({ questionUid, isOn }) => ({ q_uid: questionUid, is_marked: isOn ? 1 : 0 }),
  options: { timeLimit: MARK_TIME_LIMIT },
  confirm: confirmFlip(({ isMarked }) => isMarked),
  optimistic: toggleChange('bookmark'),
  failureText: FAILURE,
});

/** Changes only the language in which one question is shown. */
export const actionLanguageChange = defineAction<{
  quizId: string;
  questionUid: string;
  languageCode: number;
}>('subjectiveTest/CHANGE_LANGUAGE');

export const finishQuiz = defineRequest('subjectiveTest/FINISH_QUIZ', {
  url: ({ sessionUid }: { quizId: string; sessionUid: string }) => api.finishPaperTestPath(sessionUid),
  method: 'post',
  // The server may have ended the attempt by itself, and then refuse. A failed read doesn't stop the finish.
  confirm: async (get, { quizId, sessionUid }) =>
    (await readActiveSession(get, quizId).catch(() => sessionUid)) === sessionUid ? undefined : {},
  confirmsFirst: true,
  failureText: FAILURE,
});

export const getFileSignedUrl = defineRequest('subjectiveTest/UPLOAD_FILE', {
  url: ({ name, type, sessionUid }: { name: string; type: string; sessionUid: string }) =>
    api.signAnswerFilePath(name, type, sessionUid),
  failureText: UPLOAD_FAILURE,
  read: readSignedUrl,
});

/** Resolves to the session's record if this accepts its upload state. */
const confirmUpload =
  (isExpected: (uploadState: number) => boolean) => async (get: ReadForCheck, sessionUid: string) => {
    const response = await get(api.paperSessionPath(sessionUid));
    return isExpected(readPaperSession(response).uploadState) ? response : undefined;
  };

export const uploadAnswers = defineRequest('subjectiveTest/UPLOAD_ANSWER', {
  url: ({ sessionUid }: { sessionUid: string; urls: readonly string[] }) => api.uploadAnswersPath(sessionUid),
  // Commas separate the URLs.
  body: ({ urls }) => ({ s3url_list: urls.map((url) => url.replaceAll(',', '%2C')).join() }),
  confirm: (get, { sessionUid }) => confirmUpload((state) => state === UPLOAD_STATUS_DONE)(get, sessionUid),
  failureText: UPLOAD_FAILURE,
});

/** Declines the upload, unless answers have arrived: a hand-in whose response was lost must not be rejected. */
export const skipUpload = defineRequest('subjectiveTest/SKIP_UPLOAD', {
  url: (sessionUid: string) => api.rejectUploadPath(sessionUid),
  method: 'post',
  confirm: confirmUpload((state) => state !== UPLOAD_STATUS_PENDING),
  confirmsFirst: true,
  failureText: 'Something Went Wrong!',
});

export const fetchSessionDetails = defineRequest('subjectiveTest/FETCH_SESSION_DATA', {
  url: (sessionUid: string) => api.paperSessionPath(sessionUid),
  read: readPaperSession,
});

export const getTestResultsData = defineRequest('subjectiveTest/FETCH_RESULTS_DATA', {
  url: (sessionUid: string) => api.paperReportPath(sessionUid),
  read: readPaperReport,
});

const keepReport = defineAction<{ sessionUid: string; report: PaperReport }>(
  'subjectiveTest/SET_RESULTS_DATA',
);

/** Stores a report that was loaded elsewhere. */
export const fetchResultData = (sessionUid: string, report: unknown) =>
  keepReport({ sessionUid, report: readPaperReport(report) });

/** Resolves to the evaluated sheet's URL, which is empty if nothing was handed in. */
export const getSolutionPdf = defineRequest('subjectiveTest/FETCH_SOLUTION_PDF', {
  url: (sessionUid: string) => api.evaluatedSheetPath(sessionUid),
  quiet: true,
  read: (response) => readText(readRecord(response).message),
});

/** Resolves to the attempt's sections. */
export const getQuizFilters = defineRequest('subjectiveTest/QUIZ_FILTER', {
  url: (sessionUid: string) => api.paperFiltersPath(sessionUid),
  quiet: true,
  read: (response) =>
    rowsOf(response)
      .filter(({ type }) => type === 'section')
      .map(({ uid, title }) => ({ uid: readText(uid), title: readText(title) })),
});

/** The form for reporting a question. */
export const fetchFeedBackDetail = defineRequest('subjectiveTest/FETCH_FEEDBACK', {
  url: () => api.paperTestFeedbackPath(),
  read: readFeedbackForm,
  failureText: FAILURE,
});

export const reportQuestion = defineRequest('subjectiveTest/REPORT_QUESTION', {
  url: (_report: FeedbackAnswer) => feedbackAnswerPath('CU5W4GSM'),
  body: (report) => report,
  // The form keeps the latest answer.
  confirm: 'unnecessary',
  failureText: FAILURE,
});

interface SubjectiveTestState {
  /** Both by test uid. */
  readonly tests: ByKey<Quiz>;
  readonly attempts: ByKey<PaperAttempt>;
  /** Both by session uid. */
  readonly sessions: ByKey<PaperSession>;
  readonly reports: ByKey<PaperReport>;
  readonly feedBack?: FeedbackForm;
}

type State = SubjectiveTestState;

const withTest = (state: State, quiz: Quiz): State => ({
  ...state,
  tests: withEntry(state.tests, quiz.uid, quiz),
});

const withAttempt = (state: State, _params: unknown, attempt: PaperAttempt): State => ({
  ...state,
  attempts: withEntry(state.attempts, attempt.quizUid, attempt),
});

const withReport = (state: State, sessionUid: string, report: PaperReport): State => ({
  ...state,
  reports: withEntry(state.reports, sessionUid, report),
});

/** The server's confirmation repeats the value that is shown, and must not render the card again. */
function withQuestion(state: State, { quizId, sessionUid, questionUid }: Flip, fields: UnknownRecord): State {
  const attempt = entryOf(state.attempts, quizId);
  const stored = attempt?.uid === sessionUid && attempt.questions.find(({ uid }) => uid === questionUid);
  if (!stored) return state;
  const changed = stored.with(fields);
  if (changed.isMarked === stored.isMarked && changed.userAttemptList[0] === stored.userAttemptList[0])
    return state;
  const questions = attempt.questions.map((question) => (question === stored ? changed : question));
  return withAttempt(state, null, { ...attempt, questions });
}

export const subjectiveTestReducer = reducerOf<State>(
  { tests: {}, attempts: {}, sessions: {}, reports: {} },
  {
    ...keepTest.on(withTest),
    ...actionFetchTestDetails.on({ success: (state, _quizId, quiz) => withTest(state, quiz) }),
    ...enrol.on({ success: withAttempt }),
    ...resume.on({ success: withAttempt }),
    ...syncDeadline.on({
      success(state, { quizId, sessionUid }, deadline) {
        const attempt = entryOf(state.attempts, quizId);
        return attempt?.uid === sessionUid ? withAttempt(state, null, { ...attempt, deadline }) : state;
      },
    }),
    ...markQuestionAttempted.on({
      optimistic: (state, flip, isOn) => withQuestion(state, flip, { user_attempt_list: [isOn ? '1' : '0'] }),
    }),
    ...bookmarkQuestion.on({
      optimistic: (state, flip, isOn) => withQuestion(state, flip, { is_marked: isOn }),
    }),
    ...actionLanguageChange.on((state: State, { quizId, questionUid, languageCode }) => {
      const attempt = entryOf(state.attempts, quizId);
      if (!attempt) return state;
      const chosenLanguages = { ...attempt.chosenLanguages, [questionUid]: languageCode };
      return withAttempt(state, null, { ...attempt, chosenLanguages });
    }),
    ...fetchSessionDetails.on({
      success: (state, uid, session) => ({ ...state, sessions: withEntry(state.sessions, uid, session) }),
    }),
    ...getTestResultsData.on({ success: withReport }),
    ...keepReport.on((state: State, { sessionUid, report }) => withReport(state, sessionUid, report)),
    ...fetchFeedBackDetail.on({ success: (state, _params, feedBack) => ({ ...state, feedBack }) }),
  },
);

interface Root {
  readonly subjectiveTestReducers: State;
}

export const selectPaperTest = (state: Root, quizId: string) =>
  entryOf(state.subjectiveTestReducers.tests, quizId);
export const selectPaperAttempt = (state: Root, quizId: string) =>
  entryOf(state.subjectiveTestReducers.attempts, quizId);
export const selectPaperSession = (state: Root, uid: string) =>
  entryOf(state.subjectiveTestReducers.sessions, uid);
export const selectPaperReport = (state: Root, uid: string) =>
  entryOf(state.subjectiveTestReducers.reports, uid);
export const selectPaperFeedbackForm = (state: Root) => state.subjectiveTestReducers.feedBack;
