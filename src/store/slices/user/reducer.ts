import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readText,
} from '@kovani/platform/read';
import { selectLearnerUid } from '../../learner';
import type { PlainAction } from '../../requestAction';
import {
  entryOf,
  failureOf,
  failureText,
  type Handlers,
  type RequestFamily,
  reducerOf,
  requestOf,
  successOf,
  withEntry,
} from '../../sliceTools';
import * as types from './actionTypes';
import { initialState } from './initialState';
import { readLaunchProperties } from './launchProperties';
import {
  readAccessControl,
  readExperimentThresholds,
  readPreferenceQuestions,
  readTalkQuestions,
  readTalkStatus,
} from './records';
import { withLaunch, withProfile } from './signIn';
import { type DisplayState, displayFlags, type UserState } from './types';

const { requests } = types;

const withUser = (state: UserState, changes: (user: User) => Partial<User>): UserState =>
  state.data ? { ...state, data: withChanges(state.data, changes(state.data)) } : state;

const withUnlockedPlatform = (state: UserState, action: PlainAction) =>
  withUser(state, () => ({
    platform_unlock: { is_platform_unlocked: true, referral_code: readText(action.referralCode) },
  }));

const withLaunchProperties = (state: UserState, changes: unknown): UserState => ({
  ...state,
  auth: { ...state.auth, ...readLaunchProperties(readRecord(changes)) },
});

function withVariation(state: UserState, action: PlainAction): UserState {
  // The experiment server sends an object; the host app sends just the variation.
  const variation = readOptionalText(readRecord(action.result).variation ?? action.result);
  if (!variation) return state;
  const key = readText(action.experiment_key);
  const userUid = readOptionalText(action.user_uid);
  return {
    ...state,
    experiments: { ...state.experiments, [key]: variation },
    experimentsUserId: { ...state.experimentsUserId, [key]: userUid },
    globalExpUserId: selectLearnerUid({ user: state }),
  };
}

const isDisplayFlag = (name: unknown): name is keyof DisplayState =>
  displayFlags.some((flag) => flag === name);

/** Stores each request's last error message; a new attempt clears it. */
const failuresIn = (
  field: 'talkError' | 'verifyPhoneError' | 'ttkAnswerSubmitError',
  families: readonly RequestFamily[],
): Handlers<UserState> =>
  Object.fromEntries(
    families.flatMap(([request, , failure]) => [
      [request, (state: UserState) => (state[field] ? { ...state, [field]: '' } : state)],
      [failure, (state: UserState, action: PlainAction) => ({ ...state, [field]: failureText(action) })],
    ]),
  );

/** A goal that could not be loaded has no uid. */
const isCurrentGoal = (goal: unknown): goal is CurrentGoal =>
  isRecord(goal) && readOptionalText(goal.uid) !== undefined;

const withPreferenceError = (state: UserState, action: PlainAction, message?: string): UserState => ({
  ...state,
  onboardingPreferencesUpdationError: withEntry(
    state.onboardingPreferencesUpdationError,
    action.goalUid,
    message ? { message } : undefined,
  ),
});

export const userReducer = reducerOf<UserState>(initialState, {
  [types.SET_LAUNCH_PROPERTIES]: (state, action) => withLaunch(state, action.properties),
  [types.UPDATE_LAUNCH_PROPERTIES]: (state, action) => withLaunchProperties(state, action.changes),
  [types.SET_LAUNCH_ACCESS_CONTROL]: (state, action) => ({
    ...state,
    accessControl: withEntry(state.accessControl, action.goalUid, readAccessControl(action.accessControl)),
    isDarkModeOptionVisible: true,
    isFreshDeskFaqVisible: true,
  }),

  [types.ME_SUCCESS]: (state, action) => withProfile(state, action.result),
  [types.UPDATE_ME_FROM_HOST]: (state, action) => withProfile(state, action.result),
  [types.SET_CONTACT_DATA]: (state, action) =>
    withUser(state, () => ({ phone: readText(action.phone), state: readText(action.state) })),
  [types.SET_IS_ANONYMOUS]: (state, action) => {
    const isAnonymous = readFlag(action.isAnonymous);
    const changed = withLaunchProperties(state, { is_anonymous: isAnonymous });
    return withUser(changed, () => ({ isAnonymous }));
  },
  [types.ADD_CREDITS]: (state, action) =>
    withUser(state, ({ credits }) => ({ credits: Math.max(0, credits + readNumber(action.credits)) })),
  [types.UNLOCK_PLATFORM]: withUnlockedPlatform,
  [successOf(requests.UNLOCK_FREE_PLAN)]: withUnlockedPlatform,

  [types.SET_CURRENT_GOAL]: (state, { goal }) =>
    isCurrentGoal(goal) ? { ...state, currentGoal: goal } : state,
  [types.SET_FEED_GOAL]: (state, action) => withLaunchProperties(state, { user_feed_goal_id: action.goalId }),

  [successOf(requests.CHECK_ACCESS_CONTROL)]: (state, action) => ({
    ...state,
    accessControl: withEntry(state.accessControl, action.goalUid, readAccessControl(action.result)),
  }),
  [types.CHANGE_ACCESS_CONTROL]: (state, action) => {
    const held = entryOf(state.accessControl, readText(action.goalUid));
    if (!held) return state;
    const changed = readAccessControl({ ...held, ...readRecord(action.changes) });
    return { ...state, accessControl: withEntry(state.accessControl, action.goalUid, changed) };
  },
  [successOf(requests.GET_SPECIAL_CLASS_LIMIT)]: (state, action) => ({
    ...state,
    specialClassLimit: withEntry(state.specialClassLimit, action.goalUid, readRecord(action.result)),
  }),
  [types.SET_DISPLAY_FLAG]: (state, { flag, value }) =>
    isDisplayFlag(flag) ? { ...state, [flag]: readFlag(value) } : state,
  [types.REFRESH_SCHEDULE]: (state) => ({ ...state, scheduleVersion: state.scheduleVersion + 1 }),

  [successOf(requests.ACTIVATE_EXPERIMENT)]: withVariation,
  [types.SET_EXP_TIME_STAMPS]: (state, action) => ({
    ...state,
    isExpCMSTime: readExperimentThresholds(action.thresholds),
  }),
  [types.RESET_EXPERIMENTS]: (state) => ({
    ...state,
    experiments: {},
    experimentsUserId: {},
    globalExpUserId: '',
  }),

  ...failuresIn('verifyPhoneError', [requests.VERIFY_PHONE_NUMBER, requests.VERIFY_PHONE_OTP]),
  ...failuresIn('ttkAnswerSubmitError', [requests.SEND_TALK_ANSWER]),
  ...failuresIn('talkError', [
    requests.FETCH_TALK_STATUS,
    requests.FETCH_TALK_QUESTIONS,
    requests.ADD_TALK_REQUEST,
  ]),
  [successOf(requests.FETCH_TALK_STATUS)]: (state, action) => ({
    ...state,
    talk: withEntry(state.talk, action.goalUid, readTalkStatus(action.result)),
  }),
  [types.SAVE_TALK_STATUS]: (state, { goalUid, status }) => ({
    ...state,
    talk: withEntry(state.talk, goalUid, isRecord(status) ? readTalkStatus(status) : undefined),
  }),
  [successOf(requests.FETCH_TALK_QUESTIONS)]: (state, action) => ({
    ...state,
    talkQuestions: withEntry(state.talkQuestions, action.goalUid, readTalkQuestions(action.result)),
  }),
  [types.CLEAR_TALK]: (state) => ({ ...state, talk: {}, talkQuestions: {} }),
  [types.SAVE_SALES_LEAD]: (state, action) => ({
    ...state,
    salesLeads: withEntry(state.salesLeads, action.goalUid, {
      isDue: readFlag(action.isDue),
      timeout: readOptionalNumber(action.timeout),
    }),
  }),

  [successOf(requests.FETCH_GENERAL_PREFERENCES)]: (state, action) => ({
    ...state,
    onboardingPreferences: withEntry(
      state.onboardingPreferences,
      action.goalUid,
      readPreferenceQuestions(action.result),
    ),
  }),
  [requestOf(requests.UPDATE_GENERAL_PREFERENCE)]: (state, action) => withPreferenceError(state, action),
  [failureOf(requests.UPDATE_GENERAL_PREFERENCE)]: (state, action) =>
    withPreferenceError(state, action, failureText(action)),
});
