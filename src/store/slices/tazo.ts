import * as at from '@kovani/app/services/endpoints/onboarding';
import {
  failureOf,
  getRequest,
  type Handler,
  postRequest,
  reducerOf,
  requestFamilies,
  requestOf,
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

interface TazoState {
  readonly loading: boolean;
  /** The question to ask now, as the server sent it; null before the first. */
  readonly currentPreference: unknown;
  readonly allPreference: unknown;
}

const begin: Handler<TazoState> = (state) => ({ ...state, loading: true });
const fail: Handler<TazoState> = (state) => ({ ...state, loading: false });
const ask: Handler<TazoState> = (state, { result }) => ({
  ...state,
  loading: false,
  currentPreference: result,
});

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
      allPreference: result,
    }),
    [failureOf(requests.GET_ALL_PREFERENCE)]: fail,
  },
);
