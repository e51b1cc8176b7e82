import * as at from '@kovani/app/services/endpoints/onboarding';
import { readFlag, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { reducerOf, rowsOf } from '../sliceTools';

/** A question about the learner, such as the class that they are in. */
export type GoalPreference = ReturnType<typeof readPreference>;
const readPreference = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  description: readText(json.description),
  options: readRecords(json.options).map((option) => ({
    uid: readText(option.uid),
    description: readText(option.description),
    is_selected: readFlag(option.is_selected),
  })),
});

/** The question to ask next; null after the last. */
function readNextQuestion(response: unknown): GoalPreference | null {
  const question = readPreference(readRecord(response));
  return question.uid ? question : null;
}

interface Answer {
  readonly preference_uid: string;
  /** The selected option or options of the question. */
  readonly options_uid: string | readonly string[];
}

export const startOnboarding = defineRequest('tazo/START_ONBOARDING', {
  url: () => at.onboardingStartPath(),
  body: (goalUid: string) => ({ goal_uid: goalUid }),
  read: readNextQuestion,
});

const saveAnswer = defineRequest('tazo/SAVE_PREFERENCE', {
  url: () => at.onboardingAnswerPath(),
  body: (answer: Answer) => answer,
  read: readNextQuestion,
});
export const savePreference = (preferenceUid: string, options: Answer['options_uid']) =>
  saveAnswer({ preference_uid: preferenceUid, options_uid: options });

const editAnswer = defineRequest('tazo/EDIT_PREFERENCE', {
  url: () => at.onboardingAnswerPath(),
  body: (answer: Answer) => ({ ...answer, edit_preference: true }),
});
/** Edits an earlier answer without changing the current question. */
export const editPreference = (preferenceUid: string, options: Answer['options_uid']) =>
  editAnswer({ preference_uid: preferenceUid, options_uid: options });

export const getAllPreferences = defineRequest('tazo/GET_ALL_PREFERENCE', {
  url: (goalUid: string) => at.onboardingQuestionsPath(goalUid),
  read: (response) => rowsOf(response).map(readPreference),
});

interface TazoState {
  readonly loading: boolean;
  /** The question to ask now; null before the first and after the last. */
  readonly currentPreference: GoalPreference | null;
  readonly allPreference: readonly GoalPreference[];
}

const begin = (state: TazoState): TazoState => ({ ...state, loading: true });
const fail = (state: TazoState): TazoState => ({ ...state, loading: false });
const ask = (state: TazoState, _params: unknown, currentPreference: GoalPreference | null): TazoState => ({
  ...state,
  loading: false,
  currentPreference,
});

export const tazoReducer = reducerOf<TazoState>(
  { loading: false, currentPreference: null, allPreference: [] },
  {
    ...startOnboarding.on({ request: begin, success: ask, failure: fail }),
    ...saveAnswer.on({ request: begin, success: ask, failure: fail }),
    ...getAllPreferences.on({
      request: begin,
      success: (state, _goalUid, allPreference) => ({ ...state, loading: false, allPreference }),
      failure: fail,
    }),
  },
);
