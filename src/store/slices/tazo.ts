/*
 * Runs the onboarding questions, in which the server decides what to ask next. Starting and saving
 * an answer both return the next question, which `ask` stores as `currentPreference`; on a failure
 * `fail` leaves the question in place, so it can be answered again. The full list of questions is
 * loaded separately.
 */
import * as api from '@kovani/app/services/endpoints/onboarding';
import { readRecord, readRecords, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { reducerOf, rowsOf } from '../sliceTools';

interface Answer {
  readonly preference_uid: string;
  /** The selected option or options of the question. */
  readonly options_uid: string | readonly string[];
}

export const startOnboarding = defineRequest('tazo/START_ONBOARDING', {
  url: () => api.onboardingStartPath(),
  body: (goalUid: string) => ({ goal_uid: goalUid }),
  confirm: 'unnecessary',
  read: readRecord,
});

/**
 * Kept private because the reducer needs the request itself for its handlers, while callers use
 * `savePreference` with plain arguments.
 */
const saveAnswer = defineRequest('tazo/SAVE_PREFERENCE', {
  url: () => api.onboardingAnswerPath(),
  body: (answer: Answer) => answer,
  confirm: 'unnecessary',
  read: readRecord,
});
export const savePreference = (preferenceUid: string, options: Answer['options_uid']) =>
  saveAnswer({ preference_uid: preferenceUid, options_uid: options });

/**
 * Posts to the same path as `saveAnswer`; `edit_preference` marks the difference. The reducer has
 * no handlers for this request, so its response reaches the caller alone, and neither `loading`
 * nor the current question changes.
 */
const editAnswer = defineRequest('tazo/EDIT_PREFERENCE', {
  url: () => api.onboardingAnswerPath(),
  body: (answer: Answer) => ({ ...answer, edit_preference: true }),
  confirm: 'unnecessary',
  read: readRecord,
});
/** Edits an earlier answer without changing the current question. */
export const editPreference = (preferenceUid: string, options: Answer['options_uid']) =>
  editAnswer({ preference_uid: preferenceUid, options_uid: options });

export const getAllPreferences = defineRequest('tazo/GET_ALL_PREFERENCE', {
  url: (goalUid: string) => api.onboardingQuestionsPath(goalUid),
  read: (response) => readRecords(rowsOf(response)),
});

interface TazoState {
  /**
   * One flag for three requests: if two overlap, the first to end sets it to false.
   */
  readonly loading: boolean;
  /** The question to ask now, as the server sent it; empty after the last. */
  readonly currentPreference: UnknownRecord | null;
  readonly allPreference: readonly UnknownRecord[];
}

/**
 * The current question stays in the state while loading, so it can still be shown.
 */
const begin = (state: TazoState): TazoState => ({ ...state, loading: true });
const fail = (state: TazoState): TazoState => ({ ...state, loading: false });
/**
 * Stores the response as it came, replacing the previous question entirely.
 */
const ask = (state: TazoState, _params: unknown, currentPreference: UnknownRecord): TazoState => ({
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
      // Replaces the list and leaves `currentPreference` alone, so it can be loaded in the middle
      // of the questions.
      success: (state, _goalUid, allPreference) => ({ ...state, loading: false, allPreference }),
      failure: fail,
    }),
  },
);
