import { type Quiz, readQuiz, readQuizDetails } from '@kovani/app/models/quiz/Quiz';
import { readQuestions } from '@kovani/app/models/quiz/QuizQuestion';
import {
  type OngoingSection,
  type QuizSession,
  readOngoingSection,
  readSession,
} from '@kovani/app/models/quiz/QuizSession';
import * as api from '@kovani/app/services/endpoints/tests';
import { readRecord } from '@kovani/platform/read';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import type { ReadForCheck } from '../../confirmedWrite';
import { defineRequest } from '../../defineRequest';
import type { Thunk } from '../../requestAction';
import { quietly } from '../../storeHelpers';
import { settleAnswers } from './answerDelivery';

export const fetchQuizDetails = defineRequest('quiz/FETCH_QUIZ_DETAILS', {
  url: (quizId: string) => api.testDetailsPath(quizId),
  read: readQuizDetails,
});

/** Completes the details of an invite-only test. */
export const fetchMyAttempts = defineRequest('quiz/FETCH_MY_ATTEMPTS', {
  url: (details: Quiz) => api.testAttemptsPath(details.uid),
  read: (response, details, servedAt) => details.setAttemptsData(readRecord(response), servedAt),
});

/** Loads a quiz with the learner's attempts, which takes a second request for an invite-only test. */
export const loadQuiz =
  (quizId: string): Thunk<Promise<Quiz | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const details = (await dispatch({ ...fetchQuizDetails(quizId), screenKey }))?.data;
    const quiz = details?.isWhiteListed
      ? (await dispatch({ ...fetchMyAttempts(details), screenKey }))?.data
      : details;
    if (quiz) dispatch(settleAnswers(quiz));
    return quiz;
  };

/** Reports an invite-only test that lists no attempts although one was finished. */
export function logBugSnagErrorForAttemptIfRequired(
  loaded: Quiz | undefined,
  stored: Quiz | undefined,
  screen: string,
): void {
  if (loaded?.previousSessions.length && stored?.previousSessions.length) return;
  reportProblem(new Error('Empty attempts'), {
    apiRes: loaded ? 'success' : 'failed',
    quizDataInReducer: stored ? 'success' : 'failed',
    prevSessionFromApi: loaded?.previousSessions,
    prevSessionFromReducer: stored?.previousSessions,
    screen,
  });
}

export const fetchScholarshipQuizDetails = defineRequest('quiz/FETCH_SCHOLARSHIP_QUIZ_DETAILS', {
  url: (goalUid: string) => api.scholarshipTestPath(goalUid),
  read: readQuiz,
  quiet: true,
});

export const createScholarShipTest = defineRequest('quiz/CREATE_SCHOLARSHIP_TEST', {
  url: (_goalUid: string) => api.createScholarshipTestPath(),
  body: (goalUid) => ({ goal_uid: goalUid }),
  // A goal has only one.
  confirm: 'unnecessary',
  read: readQuiz,
});

/** Reads the uid of the learner's running attempt; empty without one. */
export async function readActiveSession(get: ReadForCheck, quizId: string): Promise<string> {
  const details = readQuiz(await get(api.testDetailsPath(quizId)));
  const quiz = details.isWhiteListed
    ? details.setAttemptsData(readRecord(await get(api.testAttemptsPath(quizId))))
    : details;
  return quiz.activeSession;
}

export const enrollForQuiz = defineRequest('quiz/ENROLL_FOR_QUIZ', {
  url: ({ quizId }: { quizId: string; language?: number }) => api.testEnrolmentPath(quizId),
  body: ({ language }) => ({ language }),
  isOneTime: true,
  confirm: async (get, { quizId }) =>
    (await readActiveSession(get, quizId)) ? get(api.testQuestionsPath(quizId)) : undefined,
  read: readSession,
});

/** Loads the running attempt with its questions. */
export const fetchQuizQuestions = defineRequest('quiz/FETCH_QUIZ_QUESTIONS', {
  url: (quizId: string) => api.testQuestionsPath(quizId),
  read: readSession,
});

/** Reads a running attempt again without showing errors. Resolves to "closed" if the server has ended it. */
export const rereadSession =
  ({ quizId, sessionUid }: OfQuiz): Thunk<Promise<QuizSession | 'closed' | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const session = (await dispatch({ ...quietly(fetchQuizQuestions(quizId)), screenKey }))?.data;
    if (session?.uid === sessionUid && session.questions.length > 0) return session;
    const details = (await dispatch({ ...quietly(fetchQuizDetails(quizId)), screenKey }))?.data;
    const quiz = details?.isWhiteListed
      ? (await dispatch({ ...quietly(fetchMyAttempts(details)), screenKey }))?.data
      : details;
    // Another network's login page can respond, too.
    return quiz?.uid === quizId && quiz.activeSession !== sessionUid ? 'closed' : undefined;
  };

interface InSession {
  readonly sessionUid: string;
}

interface OfQuiz extends InSession {
  readonly quizId: string;
}

export const getQuestions = defineRequest('quiz/GET_QUESTIONS', {
  url: ({ sessionUid }: OfQuiz) => api.sessionQuestionsPath(sessionUid),
  read: readQuestions,
});

/** Merged into the stored questions, so load those first. */
export const getSubmissions = defineRequest('quiz/GET_SUBMISSIONS', {
  url: ({ sessionUid }: OfQuiz) => api.submissionsPath(sessionUid),
  read: readSession,
});

export const markQuestion = defineRequest('quiz/MARK_QUESTION', {
  url: ({ sessionUid }: InSession & { questionUid: string; isMarked: boolean }) =>
    api.markQuestionPath(sessionUid),
  body: ({ questionUid, isMarked }) => ({ q_uid: questionUid, is_marked: Number(isMarked) }),
  confirm: 'unnecessary',
  quiet: true,
});

export const sendViewQuestion = defineRequest('quiz/VIEW_QUESTION', {
  url: ({ sessionUid }: InSession & { questionUid: string }) => api.viewQuestionPath(sessionUid),
  body: ({ questionUid }) => ({ question_uid: questionUid }),
  confirm: 'unnecessary',
  quiet: true,
});

/** The learner can't go on with the test meanwhile. A finish that takes longer shows at the next read of the session. */
const FINISH_TIME_LIMIT = 10_000;

const FINISH_FAILED = 'Something went wrong. Please try again.';

function readNextSection(response: unknown, _params: unknown, servedAt: number): OngoingSection {
  const next = readOngoingSection(response, servedAt);
  if (!next) throw new Error('The response names no section');
  return next;
}

/** Resolves to the next section. */
export const finishSection = defineRequest('quiz/FINISH_SECTION', {
  url: ({ sessionUid }: InSession & { sectionUid: string }) => api.finishSectionPath(sessionUid),
  body: ({ sectionUid }) => ({ section_uid: sectionUid }),
  // If the server refuses a repeat, `Attempt` reads the session again.
  confirm: 'unnecessary',
  read: readNextSection,
  quiet: true,
  failureText: FINISH_FAILED,
});

const defineFinishRequest = (type: string, url: (sessionUid: string) => string) =>
  defineRequest(type, {
    url,
    body: () => ({}),
    confirm: 'unnecessary',
    options: { timeLimit: FINISH_TIME_LIMIT },
    read: readSession,
    failureText: FINISH_FAILED,
  });

export const finishQuiz = defineFinishRequest('quiz/FINISH_QUIZ', api.finishQuizPath);
export const finishScholarshipTest = defineFinishRequest(
  'quiz/FINISH_SCHOLARSHIP_TEST',
  api.finishScholarshipPath,
);
