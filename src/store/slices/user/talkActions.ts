import {
  generalPreferencesPath,
  saveGeneralPreferencesPath,
  talkAnswerPath,
  talkQuestionsPath,
  talkRequestPath,
  talkStatusPath,
} from '@kovani/app/services/endpoints/user';
import type { UnknownRecord } from '@kovani/platform/read';
import { getRequest, postRequest } from '../../sliceTools';
import * as types from './actionTypes';

export const fetchTalkStatus = (goalUid: string) =>
  getRequest(types.requests.FETCH_TALK_STATUS, talkStatusPath(goalUid), { goalUid });
export const fetchTalkQuestions = (goalUid: string) =>
  getRequest(types.requests.FETCH_TALK_QUESTIONS, talkQuestionsPath(goalUid), { goalUid });
export const addTalkRequest = (request: UnknownRecord = {}) =>
  postRequest(types.requests.ADD_TALK_REQUEST, talkRequestPath(), request);

export const sendTalkQuestionAnswer = (
  questionUid: string,
  answer: string,
  goalUid: string,
  entityTitle?: string,
  entityContentType?: string | number,
) =>
  postRequest(
    types.requests.SEND_TALK_ANSWER,
    talkAnswerPath(),
    {
      question_uid: questionUid,
      answer,
      goal_uid: goalUid,
      entity_title: entityTitle,
      entity_content_type: entityContentType,
    },
    // The talk-to-us screen shows the failure itself.
    { hideGloabalErrorToast: true },
  );

export const clearTalkStausAndQuestions = () => ({ type: types.CLEAR_TALK });
/** Replaces the goal's talk status; an empty value clears it. */
export const saveTtkTalkData = (status: unknown, goalUid: string) => ({
  type: types.SAVE_TALK_STATUS,
  status,
  goalUid,
});
/** Whether the goal's sales-lead sheet is due, and the counselling time-out in seconds. */
export const saveQmvData = (isDue: boolean, goalUid: string, timeout?: number) => ({
  type: types.SAVE_SALES_LEAD,
  isDue,
  goalUid,
  timeout,
});

export const fetchGeneralOnboardingPreferences = (goalUid: string) =>
  getRequest(types.requests.FETCH_GENERAL_PREFERENCES, generalPreferencesPath(goalUid), { goalUid });

export const updateOnboardingPreference = ({
  goalUid,
  optionUids,
}: {
  readonly goalUid: string;
  readonly optionUids: readonly string[];
}) =>
  postRequest(
    types.requests.UPDATE_GENERAL_PREFERENCE,
    saveGeneralPreferencesPath(),
    { goal_uid: goalUid, options_uid: optionUids },
    // The screens show the failure themselves.
    { goalUid, hideGloabalErrorToast: true },
  );
