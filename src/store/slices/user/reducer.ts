import User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import { isRecord } from '@kovani/platform/read';
import type { RequestFailure } from '../../defineRequest';
import { entryOf, reducerOf, withEntry } from '../../sliceTools';
import { initialState } from './initialState';
import { type LaunchProperties, readLaunchProperties } from './launchProperties';
import { selectLearnerUid } from './learner';
import { isOlderProfile } from './newestProfile';
import * as profile from './profileActions';
import { readAccessControl, readExperimentThresholds, readTalkStatus } from './records';
import * as session from './sessionActions';
import { withLaunch, withProfile } from './signIn';
import * as talk from './talkActions';
import type { AccessControl, UserState } from './types';

const withUser = (state: UserState, changes: (user: User) => Partial<User>): UserState =>
  state.data ? { ...state, data: withChanges(state.data, changes(state.data)) } : state;

const withUnlockedPlatform = (state: UserState, referral_code: string) =>
  withUser(state, () => ({ platform_unlock: { is_platform_unlocked: true, referral_code } }));

const withLaunchProperties = (state: UserState, changes: Partial<LaunchProperties>): UserState => ({
  ...state,
  auth: { ...state.auth, ...readLaunchProperties(changes) },
});

/** Stores a request's last error message; a new attempt clears it. */
const keepFailureIn = (field: 'talkError' | 'verifyPhoneError' | 'ttkAnswerSubmitError') => ({
  request: (state: UserState) => (state[field] ? { ...state, [field]: '' } : state),
  failure: (state: UserState, _params: unknown, { message }: RequestFailure) => ({
    ...state,
    [field]: message,
  }),
});

const withPreferenceError = (state: UserState, goalUid: string, message?: string): UserState => ({
  ...state,
  onboardingPreferencesUpdationError: withEntry(
    state.onboardingPreferencesUpdationError,
    goalUid,
    message ? { message } : undefined,
  ),
});

function withAccessControl(state: UserState, goalUid: string, changes: Partial<AccessControl>): UserState {
  const stored = entryOf(state.accessControl, goalUid);
  if (!stored) return state;
  return { ...state, accessControl: withEntry(state.accessControl, goalUid, { ...stored, ...changes }) };
}

export const userReducer = reducerOf<UserState>(initialState, {
  ...session.setLaunchProperties.on(withLaunch),
  ...session.updateLaunchProperties.on(withLaunchProperties),
  ...session.storeLaunchAccessControl.on((state, { goalUid, accessControl }) => ({
    ...state,
    accessControl: withEntry(state.accessControl, goalUid, readAccessControl(accessControl)),
    isDarkModeOptionVisible: true,
    isFreshDeskFaqVisible: true,
  })),

  ...profile.loadProfile.on({
    request: (state) => ({ ...state, userAtRequest: state.data }),
    // The server's word counts, unless the host has sent a newer profile during the request.
    success: (state, _refresh, user) =>
      state.data !== state.userAtRequest && isOlderProfile(user, state.data)
        ? state
        : withProfile(state, user),
  }),
  ...profile.updateUserMeFromAndroid.on((state, json) => {
    const user = new User(json);
    return isOlderProfile(user, state.data) ? state : withProfile(state, user);
  }),
  ...profile.noteHome.on((state) => ({ ...state, homeUser: state.data })),
  ...profile.setContactData.on((state, contact) => withUser(state, () => contact)),
  ...profile.setIsAnonymous.on((state, isAnonymous) =>
    withUser(withLaunchProperties(state, { is_anonymous: isAnonymous }), () => ({ isAnonymous })),
  ),
  ...profile.addCreditsInLocal.on((state, earned) =>
    withUser(state, ({ credits }) => ({ credits: Math.max(0, credits + earned) })),
  ),
  ...profile.unlockFreePlanInLocal.on(withUnlockedPlatform),
  ...profile.unlockPlatform.on({
    success: (state, { referral_code }) => withUnlockedPlatform(state, referral_code),
  }),

  // A goal that could not be loaded has no uid.
  ...session.setCurrentGoalProps.on((state, currentGoal) =>
    currentGoal.uid
      ? { ...state, currentGoal, goals: withEntry(state.goals, currentGoal.uid, currentGoal) }
      : state,
  ),
  ...session.setUserFeedGoalWeb.on((state, goalUid) =>
    withLaunchProperties(state, { user_feed_goal_id: goalUid }),
  ),

  ...profile.checkAccessControl.on({
    success: (state, goalUid, accessControl) => ({
      ...state,
      accessControl: withEntry(state.accessControl, goalUid, accessControl),
    }),
  }),
  ...profile.changeAccessControl.on((state, { goalUid, changes }) =>
    withAccessControl(state, goalUid, changes),
  ),
  ...session.getSpecialClassLimitData.on({
    success: (state, goalUid, limit) => ({
      ...state,
      specialClassLimit: withEntry(state.specialClassLimit, goalUid, limit),
    }),
  }),
  ...session.setDisplayFlags.on((state, flags) => ({ ...state, ...flags })),
  ...session.updateSchedulePage.on((state) => ({ ...state, scheduleVersion: state.scheduleVersion + 1 })),

  ...session.activateExperiment.on({
    success: (state, { key, userUid }, variation) =>
      variation
        ? {
            ...state,
            experiments: { ...state.experiments, [key]: variation },
            experimentsUserId: { ...state.experimentsUserId, [key]: userUid ?? undefined },
            globalExpUserId: selectLearnerUid({ user: state }),
          }
        : state,
  }),
  ...session.setExpTimeStamps.on((state, thresholds) => ({
    ...state,
    isExpCMSTime: readExperimentThresholds(thresholds),
  })),
  ...session.resetExperiments.on((state) => ({
    ...state,
    experiments: {},
    experimentsUserId: {},
    globalExpUserId: '',
  })),

  ...profile.verifyPhoneNumber.on(keepFailureIn('verifyPhoneError')),
  ...profile.verifyPhoneOTP.on(keepFailureIn('verifyPhoneError')),
  ...talk.sendTalkAnswer.on(keepFailureIn('ttkAnswerSubmitError')),
  ...talk.sendTalkRequest.on(keepFailureIn('talkError')),
  ...talk.fetchTalkStatus.on({
    ...keepFailureIn('talkError'),
    success: (state, goalUid, status) => ({ ...state, talk: withEntry(state.talk, goalUid, status) }),
  }),
  ...talk.fetchTalkQuestions.on({
    ...keepFailureIn('talkError'),
    success: (state, goalUid, questions) => ({
      ...state,
      talkQuestions: withEntry(state.talkQuestions, goalUid, questions),
    }),
  }),
  ...talk.saveTalkStatus.on((state, { goalUid, status }) => ({
    ...state,
    talk: withEntry(state.talk, goalUid, isRecord(status) ? readTalkStatus(status) : undefined),
  })),
  ...talk.clearTalkStausAndQuestions.on((state) => ({ ...state, talk: {}, talkQuestions: {} })),
  ...talk.saveSalesLead.on((state, { goalUid, ...lead }) => ({
    ...state,
    salesLeads: withEntry(state.salesLeads, goalUid, lead),
  })),

  ...talk.fetchGeneralOnboardingPreferences.on({
    success: (state, goalUid, questions) => ({
      ...state,
      onboardingPreferences: withEntry(state.onboardingPreferences, goalUid, questions),
    }),
  }),
  ...talk.updateOnboardingPreference.on({
    optimistic: (state, { goalUid }, onboarding_pref_list) =>
      withAccessControl(state, goalUid, { onboarding_pref_list }),
    request: (state, { goalUid }) => withPreferenceError(state, goalUid),
    failure: (state, { goalUid }, { message }) => withPreferenceError(state, goalUid, message),
  }),
});
