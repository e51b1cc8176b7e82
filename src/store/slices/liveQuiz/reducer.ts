import type * as records from '@kovani/app/models/liveQuiz';
import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { serverOffset } from '@kovani/app/utils/serverTime';
import type { RequestFailure, TypedRequest } from '../../defineRequest';
import type { Thunk } from '../../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';
import { isRefusal } from '../../withOutcome';
import { raiseError } from '../error';
import * as hosting from './hosting';
import * as requests from './requests';

/** The latest responses about one quiz. A field is undefined until its request has succeeded. */
export interface QuizResults {
  readonly currentQuestionData?: ReturnType<typeof records.readCurrentQuestion>;
  /** The uid of the question to which the learner last sent an answer, whether or not it arrived in time. */
  readonly answeredQuestion?: string;
  readonly submittedAnswerData?: unknown;
  readonly userCurrentAnswerStats?: records.UserAnswerStats;
  readonly quizCurrentAnswerStats?: records.QuizAnswerStats;
  readonly leaderboardData?: ReturnType<typeof records.readLeaderboard>;
  readonly userRank?: ReturnType<typeof records.readRank>;
  readonly quizSummary?: ReturnType<typeof records.readUserSummary>;
  readonly quizSolutions?: readonly records.QuizSolution[];
  readonly userAnswers?: records.UserAnswers;
  readonly endedQuizDetails?: ReturnType<typeof records.readEndedQuiz>;
}

interface LiveQuizState {
  /** Server time minus device time, in milliseconds; undefined until it has been measured. */
  readonly timeDiffServer?: number;
  /** Whether the server has let the learner in, by the code that players type. */
  readonly joins: ByKey<boolean>;
  /** By quiz uid. */
  readonly quizScreenPollData: ByKey<records.ScreenPollResult>;
  /** By quiz uid. */
  readonly results: ByKey<QuizResults>;
  /** By goal uid. */
  readonly nextQuizDetails: ByKey<records.NextQuiz | null>;
  readonly nextQuizDetailsLoading: boolean;
  /** By quiz uid. */
  readonly quizLanguageData: ByKey<records.QuizLanguageData>;
  readonly quizStats?: { readonly creditsEarned?: number; readonly quizzesAttempted?: number };
  readonly quizConfig?: hosting.QuizConfig;
  /** Pending quizzes, by uid. */
  readonly quizQuestions: ByKey<hosting.PendingQuiz>;
  /** Of the latest join, poll, creation or start that failed; read it right after that request. */
  readonly error?: RequestFailure;
  /** Of the latest answer that failed. */
  readonly submissionError?: RequestFailure;
}

type State = LiveQuizState;

const failure = (state: State, _params: unknown, error: RequestFailure): State => ({ ...state, error });

const withResult = <Field extends keyof QuizResults>(
  state: State,
  quizUid: string,
  field: Field,
  data: QuizResults[Field],
): State => ({
  ...state,
  results: withEntry(state.results, quizUid, { ...entryOf(state.results, quizUid), [field]: data }),
});

const storeResult = <Field extends keyof QuizResults>(
  field: Field,
  request: TypedRequest<string, NonNullable<QuizResults[Field]>>,
) => request.on<State>({ success: (state, quizUid, data) => withResult(state, quizUid, field, data) });

const withPending = (state: State, quiz: hosting.PendingQuiz): State => ({
  ...state,
  quizQuestions: withEntry(state.quizQuestions, quiz.uid, quiz),
});

export const liveQuizReducer = reducerOf<State>(
  {
    joins: {},
    quizScreenPollData: {},
    results: {},
    nextQuizDetails: {},
    nextQuizDetailsLoading: false,
    quizLanguageData: {},
    quizQuestions: {},
  },
  {
    ...requests.clockRequest.on({
      success: (state, _params, timeDiffServer = state.timeDiffServer) =>
        timeDiffServer === state.timeDiffServer ? state : { ...state, timeDiffServer },
    }),
    ...requests.pollRequest.on({
      success: (state, { quizUid }, poll) => ({
        ...state,
        quizScreenPollData: withEntry(state.quizScreenPollData, quizUid, poll),
      }),
      failure,
    }),
    ...requests.joinRequest.on({
      request: (state, { code }) => ({ ...state, joins: withEntry(state.joins, code, undefined) }),
      success(state, { code, language }, joined) {
        // Until a language is chosen, the learner isn't in.
        const isIn = joined.availableLanguages.length === 0 || (language ?? joined.language) !== undefined;
        return isIn ? { ...state, joins: withEntry(state.joins, code, true) } : state;
      },
      failure: (state, { code }, error) => ({
        ...state,
        error,
        joins: isRefusal(error.status) ? withEntry(state.joins, code, false) : state.joins,
      }),
    }),
    ...requests.submitAnswer.on({
      request: (state, { quizUid, questionUid }) =>
        withResult(state, quizUid, 'answeredQuestion', questionUid),
      success: (state, { quizUid }, data) => withResult(state, quizUid, 'submittedAnswerData', data),
      failure: (state, _params, submissionError) => ({ ...state, submissionError }),
    }),
    ...requests.setLanguageData.on((state, { quizUid, ...languages }) => ({
      ...state,
      quizLanguageData: withEntry(state.quizLanguageData, quizUid, languages),
    })),
    ...requests.fetchQuizStats.on({ success: (state, _params, quizStats) => ({ ...state, quizStats }) }),
    ...requests.fetchNextQuizDetails.on({
      request: (state) => ({ ...state, nextQuizDetailsLoading: true }),
      success: (state, goalUid, quiz) => ({
        ...state,
        nextQuizDetails: withEntry(state.nextQuizDetails, goalUid, quiz),
        nextQuizDetailsLoading: false,
      }),
      failure: (state) => ({ ...state, nextQuizDetailsLoading: false }),
    }),
    ...storeResult('currentQuestionData', requests.getCurrentQuestion),
    ...storeResult('userCurrentAnswerStats', requests.getUserCurrentAnswerStats),
    ...storeResult('quizCurrentAnswerStats', requests.getQuizCurrentAnswerStats),
    ...storeResult('leaderboardData', requests.getTopLeaderboard),
    ...storeResult('userRank', requests.getMyRank),
    ...storeResult('quizSummary', requests.getUserQuizSummary),
    ...storeResult('quizSolutions', requests.getQuizSolutions),
    ...storeResult('userAnswers', requests.getUserAnswers),
    ...storeResult('endedQuizDetails', requests.fetchEndedQuizDetails),

    ...hosting.fetchQuizConfig.on({ success: (state, _params, quizConfig) => ({ ...state, quizConfig }) }),
    ...hosting.createLiveQuiz.on({ success: (state, _params, quiz) => withPending(state, quiz), failure }),
    ...hosting.startLiveQuiz.on({ failure }),
    ...hosting.changeLiveQuizQuestion.on({
      success(state, { quizUid, question }, replacement) {
        const quiz = entryOf(state.quizQuestions, quizUid);
        if (!quiz) return state;
        const questions = quiz.questions.map((each) => (each.uid === question.uid ? replacement : each));
        return withPending(state, { ...quiz, questions });
      },
    }),
  },
);

export interface LiveQuizRootState {
  readonly liveQuiz: LiveQuizState;
}

type Root = LiveQuizRootState;

const NO_RESULTS: QuizResults = {};

export const selectTimeDiffServer = ({ liveQuiz }: Root) => liveQuiz.timeDiffServer ?? serverOffset();
export const selectScreenPoll = ({ liveQuiz }: Root, quizUid: string) =>
  entryOf(liveQuiz.quizScreenPollData, quizUid);
export const selectQuizResults = ({ liveQuiz }: Root, quizUid: string) =>
  entryOf(liveQuiz.results, quizUid) ?? NO_RESULTS;
export const selectNextQuiz = ({ liveQuiz }: Root, goalUid: string) =>
  entryOf(liveQuiz.nextQuizDetails, goalUid);
const NO_LANGUAGES: records.QuizLanguageData = { availableLanguages: [] };
export const selectQuizLanguageData = ({ liveQuiz }: Root, quizUid: string) =>
  entryOf(liveQuiz.quizLanguageData, quizUid) ?? NO_LANGUAGES;
export const selectQuizStats = ({ liveQuiz }: Root) => liveQuiz.quizStats;
export const selectQuizConfig = ({ liveQuiz }: Root) => liveQuiz.quizConfig;
export const selectPendingQuiz = ({ liveQuiz }: Root, quizUid: string) =>
  entryOf(liveQuiz.quizQuestions, quizUid);
export const selectLiveQuizError = ({ liveQuiz }: Root) => liveQuiz.error;

/** The status with which the server refuses polls of a quiz that has long been over. */
const QUIZ_GONE = 422;

/** Read it right after the poll that failed. */
export const selectIsQuizGone = (state: Root) => selectLiveQuizError(state)?.body.statusCode === QUIZ_GONE;

/** Why the server refuses a poll, unless the poll has failed for another reason. Read it right after the poll. */
export const selectPollRefusal = ({ liveQuiz: { error } }: Root) =>
  isRefusal(error?.status) ? error?.message : undefined;

export const selectLiveQuizErrorMessage = ({ liveQuiz }: Root) => liveQuiz.error?.message ?? DEFAULT_FAILURE;

/** Shows why the latest join or poll failed. */
export const raiseLiveQuizError = (): Thunk<void, Root> => (dispatch, getState) => {
  dispatch(raiseError(selectLiveQuizErrorMessage(getState())));
};

/**
 * Lets a learner who hosts a quiz play in it: without the join, their answers would be refused. Call it again until the
 * server has accepted or refused; from then on, it does nothing. A new visit to the lobby tries again after a refusal.
 */
export const joinOwnQuiz =
  (code: string, isNewVisit = false): Thunk<Promise<void>, Root> =>
  async (dispatch, getState) => {
    const hasJoined = () => entryOf(getState().liveQuiz.joins, code);
    if (hasJoined() || (hasJoined() === false && !isNewVisit)) return;
    const joined = (await dispatch(requests.joinQuiz(code)))?.data;
    const [first] = joined?.availableLanguages ?? [];
    if (first && hasJoined() === undefined) await dispatch(requests.joinQuiz(code, first.code));
    if (hasJoined() === false) dispatch(raiseLiveQuizError());
  };

/** Shows why the latest answer failed. */
export const raiseSubmissionError = (): Thunk<void, Root> => (dispatch, getState) => {
  dispatch(raiseError(getState().liveQuiz.submissionError?.message ?? DEFAULT_FAILURE));
};
