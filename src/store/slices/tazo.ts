import * as at from '@kovani/app/services/endpoints/onboarding';
import { readFlag, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import {
  failureOf,
  getRequest,
  type Handler,
  postRequest,
  reducerOf,
  requestFamilies,
  requestOf,
  rowsOf,
  successOf,
} from '../sliceTools';

const requests = requestFamilies('tazo', [
  'START_ONBOARDING',
  'SAVE_PREFERENCE',
  'EDIT_PREFERENCE',
  'GET_ALL_PREFERENCE',
]);

/** The selected option or options of a question. */
type ChosenOptions = string | readonly string[];

export const startOnboarding = (goalUid: string) =>
  postRequest(requests.START_ONBOARDING, at.onboardingStartPath(), { goal_uid: goalUid });
export const savePreference = (preferenceUid: string, options: ChosenOptions) =>
  postRequest(requests.SAVE_PREFERENCE, at.onboardingAnswerPath(), {
    preference_uid: preferenceUid,
    options_uid: options,
  });
/** Edits an earlier answer without changing the current question. */
export const editPreference = (preferenceUid: string, options: ChosenOptions) =>
  postRequest(requests.EDIT_PREFERENCE, at.onboardingAnswerPath(), {
    preference_uid: preferenceUid,
    options_uid: options,
    edit_preference: true,
  });
export const getAllPreferences = (goalUid: string) =>
  getRequest(requests.GET_ALL_PREFERENCE, at.onboardingQuestionsPath(goalUid));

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

interface TazoState {
  readonly loading: boolean;
  /** The question to ask now; null before the first and after the last. */
  readonly currentPreference: GoalPreference | null;
  readonly allPreference: readonly GoalPreference[];
}

const begin: Handler<TazoState> = (state) => ({ ...state, loading: true });
const fail: Handler<TazoState> = (state) => ({ ...state, loading: false });
const ask: Handler<TazoState> = (state, { result }) => {
  const question = readPreference(readRecord(result));
  return { ...state, loading: false, currentPreference: question.uid ? question : null };
};

export const tazoReducer = reducerOf<TazoState>(
  { loading: false, currentPreference: null, allPreference: [] },
  {
    [requestOf(requests.START_ONBOARDING)]: begin,
    [successOf(requests.START_ONBOARDING)]: ask,
    [failureOf(requests.START_ONBOARDING)]: fail,
    [requestOf(requests.SAVE_PREFERENCE)]: begin,
    [successOf(requests.SAVE_PREFERENCE)]: ask,
    [failureOf(requests.SAVE_PREFERENCE)]: fail,
    [requestOf(requests.GET_ALL_PREFERENCE)]: begin,
    [successOf(requests.GET_ALL_PREFERENCE)]: (state, { result }) => ({
      ...state,
      loading: false,
      allPreference: rowsOf(result).map(readPreference),
    }),
    [failureOf(requests.GET_ALL_PREFERENCE)]: fail,
  },
);
