import { type PracticeQuestion, readPracticeQuestion } from '@kovani/app/models/practice/session';
import { freeQuestionsPath, quickQuestionsPath } from '@kovani/app/services/endpoints/practice';
import { readList, readRecord, readText } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { responsesOf } from '../../responsesOf';
import { reducerOf } from '../../sliceTools';

interface FreeQuestions {
  readonly questions_data: readonly PracticeQuestion[];
  readonly concept_name: string;
}

function read(response: unknown): FreeQuestions {
  const { questions_data, concept_name } = readRecord(response);
  return {
    questions_data: readList(questions_data).flatMap((question) => readPracticeQuestion(question) ?? []),
    concept_name: readText(concept_name),
  };
}

export const fetchGtpFreePracticeQuestions = defineRequest('practiceSet/FETCH_GTP_FREE_PRACTICE_QUESTIONS', {
  url: ({ topologyUid, goalUid }: { goalUid: string; topologyUid: string }) =>
    freeQuestionsPath(topologyUid, goalUid),
  latest: true,
  read,
});

export const fetchFreePracticeQuestions = defineRequest('practiceSet/FETCH_FREE_PRACTICE_QUESTIONS', {
  url: (topologyUid: string) => freeQuestionsPath(topologyUid),
  latest: true,
  read,
});

export const fetchQuickPracticeQuestions = defineRequest('practiceSet/FETCH_QUICK_PRACTICE_QUESTIONS', {
  url: (goalUid: string) => quickQuestionsPath(goalUid),
  latest: true,
  read,
});

export const incrementAnswerInfoForFreeGTP = defineAction<{
  isCorrect: boolean;
  selection: readonly string[];
  seconds: number;
}>('practiceSet/INCREMENT_ANSWER_INFO');

export const resetGtpFreePractice = defineAction('practiceSet/RESET_FREE_PRACTICE');

/** A list of questions that the app judges itself: a topic's free questions, or the quick practice. */
interface FreePractice {
  readonly info: FreeQuestions;
  readonly isD7Flow: boolean;
  /** Also the number of questions answered. */
  readonly questionIndex: number;
  readonly correctAnswersCount: number;
  readonly previousSelectedOption: readonly string[];
  /** Seconds spent on the answered questions. */
  readonly timeTaken: number;
}

const START = { questionIndex: 0, correctAnswersCount: 0, previousSelectedOption: [], timeTaken: 0 };

const begin = (info: FreeQuestions, isD7Flow = false): FreePractice => ({ ...START, info, isD7Flow });

export const freePracticeReducer = reducerOf<FreePractice>(begin({ questions_data: [], concept_name: '' }), {
  ...fetchGtpFreePracticeQuestions.on({ success: (_state, _params, info) => begin(info) }),
  ...fetchFreePracticeQuestions.on({ success: (_state, _params, info) => begin(info) }),
  ...fetchQuickPracticeQuestions.on({ success: (_state, _params, info) => begin(info, true) }),
  ...incrementAnswerInfoForFreeGTP.on((state, { isCorrect, selection, seconds }) => ({
    ...state,
    questionIndex: state.questionIndex + 1,
    correctAnswersCount: state.correctAnswersCount + (isCorrect ? 1 : 0),
    previousSelectedOption: selection,
    timeTaken: state.timeTaken + seconds,
  })),
  ...resetGtpFreePractice.on((state) => ({ ...state, ...START })),
});

/** By topic uid. */
export const freeQuestionsReducer = responsesOf(fetchFreePracticeQuestions);
/** By goal uid. */
export const quickQuestionsReducer = responsesOf(fetchQuickPracticeQuestions);

export const selectFreePractice = (state: {
  readonly practiceSet: { readonly gtpFreePractice: FreePractice };
}) => state.practiceSet.gtpFreePractice;
