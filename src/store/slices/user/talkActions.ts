import * as api from '@kovani/app/services/endpoints/user';
import type { UnknownRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { readPreferenceQuestions, readTalkQuestions, readTalkStatus } from './records';
import type { GoalPreference } from './types';

export const fetchTalkStatus = defineRequest('user/FETCH_TALK_STATUS', {
  url: (goalUid: string) => api.talkStatusPath(goalUid),
  read: readTalkStatus,
});
export const fetchTalkQuestions = defineRequest('user/FETCH_TALK_QUESTIONS', {
  url: (goalUid: string) => api.talkQuestionsPath(goalUid),
  read: readTalkQuestions,
});

export const sendTalkRequest = defineRequest('user/ADD_TALK_REQUEST', {
  url: () => api.talkRequestPath(),
  body: (request: UnknownRecord) => request,
  // Asks for a second call. No read lists the requests.
  confirm: 'impossible',
});
export const addTalkRequest = (request: UnknownRecord = {}) => sendTalkRequest(request);

interface TalkAnswer {
  readonly question_uid: string;
  readonly answer: string;
  readonly goal_uid: string;
  readonly entity_title?: string;
  readonly entity_content_type?: string | number;
  /** Whether it books the learner's first call. */
  readonly isFirstCall: boolean;
}

export const sendTalkAnswer = defineRequest('user/SEND_TALK_ANSWER', {
  url: () => api.talkAnswerPath(),
  body: ({ isFirstCall: _, ...answer }: TalkAnswer) => answer,
  // The first call makes the learner a repeat user. Nothing tells of a later call, or of another answer.
  confirm: async (get, { goal_uid, isFirstCall }) =>
    isFirstCall && readTalkStatus(await get(api.talkStatusPath(goal_uid))).is_repeat_user ? {} : undefined,
});
export const sendTalkQuestionAnswer = (
  question_uid: string,
  answer: string,
  goal_uid: string,
  entity_title?: string,
  entity_content_type?: string | number,
  isFirstCall = false,
) => sendTalkAnswer({ question_uid, answer, goal_uid, entity_title, entity_content_type, isFirstCall });

export const clearTalkStausAndQuestions = defineAction('user/CLEAR_TALK');

export const saveTalkStatus = defineAction<{ readonly goalUid: string; readonly status: unknown }>(
  'user/SAVE_TALK_STATUS',
);
/** Replaces the goal's talk status; an empty value clears it. */
export const saveTtkTalkData = (status: unknown, goalUid: string) => saveTalkStatus({ goalUid, status });

interface SalesLeadChange {
  readonly goalUid: string;
  readonly isDue: boolean;
  readonly timeout?: number;
}

export const saveSalesLead = defineAction<SalesLeadChange>('user/SAVE_SALES_LEAD');
/** Whether the goal's sales-lead sheet is due, and the counselling time-out in seconds. */
export const saveQmvData = (isDue: boolean, goalUid: string, timeout?: number) =>
  saveSalesLead({ goalUid, isDue, timeout });

export const fetchGeneralOnboardingPreferences = defineRequest('user/FETCH_GENERAL_PREFERENCES', {
  url: (goalUid: string) => api.generalPreferencesPath(goalUid),
  read: readPreferenceQuestions,
});

interface PreferenceChoice {
  readonly goalUid: string;
  readonly optionUids: readonly string[];
  /** All that the learner prefers in the goal, with these options and without them. */
  readonly preferences: readonly GoalPreference[];
  readonly previous: readonly GoalPreference[] | undefined;
}

export const updateOnboardingPreference = defineRequest('user/UPDATE_GENERAL_PREFERENCE', {
  url: () => api.saveGeneralPreferencesPath(),
  body: ({ goalUid, optionUids }: PreferenceChoice) => ({ goal_uid: goalUid, options_uid: optionUids }),
  confirm: 'unnecessary',
  optimistic: ({ goalUid, preferences, previous }) => ({
    subject: goalUid,
    value: preferences,
    previous,
  }),
});
