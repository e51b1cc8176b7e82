import { type LevelDetails, readLevelDetails } from '@kovani/app/models/practice/level';
import {
  type PracticeQuestion,
  type PracticeSession,
  readPracticeQuestion,
  readSession,
  readSessionReport,
  type SessionReport,
} from '@kovani/app/models/practice/session';
import * as api from '@kovani/app/services/endpoints/practice';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { readRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction, defineRequest, type RequestFailure } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';
import { resetLevelDetails } from './level';

interface NewSession {
  /** Comma-separated topic uids. */
  readonly topologyUid: string;
  readonly topologyName?: string;
  readonly noOfQuestions: number;
  readonly language: number;
  /** Further fields of the body, such as the exam of previous-year questions. */
  readonly options?: object;
}

/** Every later request needs the uid, so no retry could mend a session without one. */
function readNewSession(response: unknown) {
  const session = readSession(response);
  if (!session.uid) throw new Error('The response names no session');
  return session;
}

export const createPracticeSession = defineRequest('practiceSet/CREATE_PRACTICE_SESSION', {
  failureText: 'Something went wrong, please try again',
  url: (_session: NewSession) => api.practiceSessionsPath(),
  body: ({ topologyUid, noOfQuestions, language, options }) => ({
    ...options,
    uid: topologyUid,
    no_of_questions: noOfQuestions,
    language,
  }),
  // Begins a second session. No read tells the first from an older one that the learner left.
  confirm: 'impossible',
  latest: true,
  read: readNewSession,
});
export const [, CREATE_PRACTICE_SESSION_SUCCESS] = createPracticeSession.types;

export const createPracticeSessionWithQuizUid = defineRequest('practiceSet/CREATE_SESSION_WITH_QUIZ_UID', {
  url: (_quizUid: string) => api.dppSessionPath(),
  body: (quiz_uid) => ({ quiz_uid }),
  // A set has only one session.
  confirm: 'unnecessary',
  latest: true,
  read: readNewSession,
});

/** Makes an existing session the running one. */
export const setSessionDetails = defineAction<{
  uid: string;
  no_of_questions?: number;
  available_language?: unknown;
}>('practiceSet/SET_SESSION_DETAILS');

/** Null after the last question. One that lacks its content is a failure, and must not end the session. */
function readNextQuestion(value: unknown) {
  const question = readPracticeQuestion(value);
  const hasContent = question !== null && textIn(question.content, undefined) !== '';
  if (!hasContent && readRecord(value).uid) throw new Error('The next question has no content');
  return question;
}

export const getNextQuestion = defineRequest('practiceSet/GET_NEXT_QUESTION', {
  url: (sessionUid: string) => api.nextQuestionPath(sessionUid),
  read: readNextQuestion,
});

/** Makes a session's next question current, unless the current one is still unanswered. */
export const moveToNextQuestion = defineAction<string>('practiceSet/MOVE_TO_NEXT_QUESTION');

interface SessionAnswer {
  readonly sessionUid: string;
  readonly questionUid: string;
  readonly selection: readonly string[];
  readonly seconds: number;
}

/** The learner's XP and level after an answer or a finished session, if the server sends them. */
function readXpDetails(response: unknown) {
  const { xp_level_details } = optional(readRecord(response));
  return xp_level_details ? readLevelDetails(xp_level_details) : null;
}

export const submitQuestionResponse = defineRequest('practiceSet/SUBMIT_QUESTION_RESPONSE', {
  url: ({ sessionUid }: SessionAnswer) => api.practiceAnswerPath(sessionUid),
  body: ({ questionUid, selection, seconds }) => ({
    question_uid: questionUid,
    attempt_list: selection,
    time_taken: seconds,
  }),
  // The server refuses a second answer, and no read has the verdict. The screen then loads the next question.
  confirm: 'impossible',
  quiet: true,
  read(response) {
    const { present_question_data, next_question, session_report } = readRecord(response);
    const answered = readPracticeQuestion(present_question_data);
    if (!answered) throw new Error('The response lacks the answered question');
    return {
      answered,
      next: readNextQuestion(next_question),
      report: readSessionReport(session_report),
      xpDetails: readXpDetails(response),
    };
  },
});

export const finishSessionResponse = defineRequest('practiceSet/FINISH_SESSION', {
  url: (sessionUid: string) => api.finishPracticePath(sessionUid),
  body: () => ({}),
  confirm: 'unnecessary',
  read: (response) => ({
    ...readSessionReport(readRecord(response).session_report),
    xpDetails: readXpDetails(response),
  }),
});

export const fetchActiveSessionInGoal = defineRequest('practiceSet/FETCH_ACTIVE_SESSION_IN_GOAL', {
  url: (goalUid: string) => api.activeSessionPath(goalUid),
  quiet: true,
  read: readSession,
});
export const [, FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS] = fetchActiveSessionInGoal.types;

export const clearActiveSessionInGoal = defineAction('practiceSet/CLEAR_ACTIVE_SESSION_IN_GOAL');
export const setXpDetailsFromQuestion = defineAction<LevelDetails>('practiceSet/SET_XP_DETAILS');

/** The goal of the practice that is being started. */
export const setcurrentPracticeSessionGoalId = defineAction<string>('practiceSet/SET_SESSION_GOAL');
export const setSelectedLanguage = defineAction<{ sessionUid: string; language: number }>(
  'practiceSet/SET_SELECTED_LANGUAGE',
);
export const setFeedbackSubmitted = defineAction<string>('practiceSet/SET_FEEDBACK_SUBMITTED');

/** The syllabus topic from which a practice is started, and to which it returns. */
export const updateTopologySource = defineAction<{ uid: string } | null>(
  'practiceSet/UPDATE_TOPOLOGY_SOURCE',
);

/** How far the learner has got in a session. */
interface PracticeRun {
  readonly practiceSession: PracticeSession | null;
  readonly currentQuestion: PracticeQuestion | null;
  readonly nextQuestion: PracticeQuestion | null;
  /** The question answered last, with its solution and verdict. */
  readonly currentQuestionResponse: PracticeQuestion | null;
  readonly sessionReport: SessionReport | null;
  readonly xpDetailsFromQuestion: LevelDetails | null;
  readonly goalUid: string;
}

interface SessionState {
  readonly creatingPracticeSession: boolean;
  /** Why the last session could not be created; empty after a success. */
  readonly error: string;
  /** Why the last failed answer was refused. */
  readonly submissionError: RequestFailure | null;
  /** The session that was begun last. */
  readonly practiceSession: PracticeSession | null;
  /** By session uid: several can be open at once. */
  readonly runs: ByKey<PracticeRun>;
  readonly currentPracticeSessionGoalId: string;
  readonly topologySource: { readonly uid: string } | null;
  /** By goal uid. */
  readonly activeSessionInGoal: ByKey<PracticeSession>;
  /** Both by session uid. */
  readonly selectedLanguage: ByKey<number>;
  readonly practiceFeedbackSubmitted: ByKey<true>;
}

const NO_RUN: PracticeRun = {
  practiceSession: null,
  currentQuestion: null,
  nextQuestion: null,
  currentQuestionResponse: null,
  sessionReport: null,
  xpDetailsFromQuestion: null,
  goalUid: '',
};

const begin = (state: SessionState, practiceSession: PracticeSession): SessionState => ({
  ...state,
  creatingPracticeSession: false,
  error: '',
  practiceSession,
  runs: withEntry(state.runs, practiceSession.uid, {
    ...NO_RUN,
    practiceSession,
    goalUid: state.currentPracticeSessionGoalId,
  }),
});

const CREATION = {
  request: (state: SessionState): SessionState => ({ ...state, creatingPracticeSession: true }),
  failure: (state: SessionState, _params: unknown, { message }: RequestFailure): SessionState => ({
    ...state,
    creatingPracticeSession: false,
    error: message,
  }),
};

/** If the server has moved on, the current question's answer has arrived, though its response was lost. */
const withNextQuestion = (
  { currentQuestion: current }: PracticeRun,
  nextQuestion: PracticeQuestion | null,
) =>
  current && current.uid === nextQuestion?.uid
    ? {}
    : { nextQuestion, currentQuestion: null, currentQuestionResponse: null };

function update(
  state: SessionState,
  sessionUid: string,
  change: (run: PracticeRun) => Partial<PracticeRun>,
): SessionState {
  const run = entryOf(state.runs, sessionUid);
  return run ? { ...state, runs: withEntry(state.runs, sessionUid, { ...run, ...change(run) }) } : state;
}

export const sessionReducer = reducerOf<SessionState>(
  {
    creatingPracticeSession: false,
    error: '',
    submissionError: null,
    practiceSession: null,
    runs: {},
    currentPracticeSessionGoalId: '',
    topologySource: null,
    activeSessionInGoal: {},
    selectedLanguage: {},
    practiceFeedbackSubmitted: {},
  },
  {
    ...createPracticeSession.on({
      ...CREATION,
      success: (state, { language }, session) => ({
        ...begin(state, session),
        selectedLanguage: withEntry(state.selectedLanguage, session.uid, language),
      }),
    }),
    ...createPracticeSessionWithQuizUid.on({
      ...CREATION,
      success: (state, _quizUid, session) => begin(state, session),
    }),
    ...setSessionDetails.on((state, session) => begin(state, readSession(session))),
    ...getNextQuestion.on({
      success: (state, uid, next) => update(state, uid, (run) => withNextQuestion(run, next)),
    }),
    ...moveToNextQuestion.on((state, uid) =>
      update(state, uid, ({ currentQuestion, nextQuestion }) =>
        currentQuestion ? {} : { currentQuestion: nextQuestion, nextQuestion: null },
      ),
    ),
    ...submitQuestionResponse.on({
      success: (state, { sessionUid, questionUid }, { answered, next, report, xpDetails }) =>
        update(state, sessionUid, ({ nextQuestion }) => ({
          currentQuestionResponse: answered,
          // A session that is resumed while its question is open has that one as the next.
          currentQuestion: nextQuestion?.uid === questionUid ? null : nextQuestion,
          nextQuestion: next,
          sessionReport: report,
          xpDetailsFromQuestion: xpDetails,
        })),
      failure: (state, _answer, submissionError) => ({ ...state, submissionError }),
    }),
    ...finishSessionResponse.on({
      success: (state, uid, { xpDetails, ...sessionReport }) =>
        update(state, uid, () => ({
          sessionReport,
          xpDetailsFromQuestion: xpDetails,
          currentQuestion: null,
          nextQuestion: null,
        })),
    }),
    ...fetchActiveSessionInGoal.on({
      success: (state, goalUid, session) => ({
        ...state,
        activeSessionInGoal: withEntry(state.activeSessionInGoal, goalUid, session.uid ? session : undefined),
        // A late response must not take the place of a session that the learner has begun meanwhile.
        practiceSession: state.practiceSession ?? (session.uid ? session : null),
      }),
    }),
    ...clearActiveSessionInGoal.on((state) => ({ ...state, activeSessionInGoal: {} })),
    ...resetLevelDetails.on((state) => ({ ...state, activeSessionInGoal: {}, practiceSession: null })),
    ...setXpDetailsFromQuestion.on((state, xpDetailsFromQuestion) =>
      update(state, state.practiceSession?.uid ?? '', () => ({ xpDetailsFromQuestion })),
    ),
    ...setcurrentPracticeSessionGoalId.on((state, goalUid) => ({
      ...state,
      currentPracticeSessionGoalId: goalUid,
    })),
    ...setSelectedLanguage.on((state, { sessionUid, language }) => ({
      ...state,
      selectedLanguage: withEntry(state.selectedLanguage, sessionUid, language),
    })),
    ...setFeedbackSubmitted.on((state, uid) => ({
      ...state,
      practiceFeedbackSubmitted: withEntry(state.practiceFeedbackSubmitted, uid, true),
    })),
    ...updateTopologySource.on((state, topologySource) => ({ ...state, topologySource })),
  },
);

interface Root {
  readonly practiceSet: { readonly session: SessionState };
}

export const selectSessionState = ({ practiceSet }: Root) => practiceSet.session;
/** A session as far as it has got; by default, the one that was begun last. */
export const selectPracticeRun = ({ practiceSet }: Root, sessionUid?: string): PracticeRun => {
  const { runs, practiceSession } = practiceSet.session;
  return entryOf(runs, sessionUid || practiceSession?.uid || '') ?? NO_RUN;
};
export const selectActiveSession = ({ practiceSet }: Root, goalUid: string) =>
  entryOf(practiceSet.session.activeSessionInGoal, goalUid);
