/*
 * Computes the user slice's next state from profile, session and talk actions. Whole profiles from
 * the server or host go to `withProfile`, unless a newer one is known; changes made on the phone
 * go through `withFields`, which merges them into the raw profile and parses it again.
 * Permissions, talks, preferences and limits are kept by goal uid, so one goal's answer leaves the
 * others alone. Where a handler finds nothing to change, it mostly returns the same state object.
 */
import User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import { isRecord, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { RequestFailure } from '../../defineRequest';
import { entryOf, reducerOf, withEntry } from '../../sliceTools';
import { initialState } from './initialState';
import { type LaunchProperties, readLaunchProperties } from './launchProperties';
import { selectLearnerUid } from './learner';
import * as profile from './profileActions';
import { readAccessControl, readExperimentThresholds, readTalkStatus } from './records';
import * as session from './sessionActions';
import { isOlderProfile, withLaunch, withProfile, withUser } from './signIn';
import * as talk from './talkActions';
import type { AccessControl, UserState } from './types';

/** Changes fields of the profile as the server will. */
function withFields(state: UserState, changes: UnknownRecord): UserState {
  // Without a user there is no profile to change, and a few local fields must not pass for one.
  if (!state.data) return state;
  // Merges into the raw profile and builds the user from the result, so `profile` and `data` keep
  // agreeing. With 30 credits and a change of -50, the caller passes `credits: 0`, and only that
  // field is replaced. Empty changes still give a new user, which is what `reviewPlans` needs.
  const profile = { ...state.profile, ...changes };
  const { systemTime } = state.data;
  // The new user keeps the `systemTime` of the one it replaces, since no new profile has arrived.
  return withUser({ ...state, profile }, withChanges(new User(profile), { systemTime }));
}

/**
 * Serves both the local action and the successful request. It replaces `platform_unlock` as a
 * whole, so other fields in it don't survive.
 */
const withUnlockedPlatform = (state: UserState, referral_code: string) =>
  withFields(state, { platform_unlock: { is_platform_unlocked: true, referral_code } });

/**
 * Only the names in `changes` are replaced; the rest of `auth` stays.
 */
const withLaunchProperties = (state: UserState, changes: Partial<LaunchProperties>): UserState => ({
  ...state,
  auth: { ...state.auth, ...readLaunchProperties(changes) },
});

/** Stores a request's last error message; a new attempt clears it. */
const keepFailureIn = (field: 'talkError' | 'verifyPhoneError' | 'ttkAnswerSubmitError') => ({
  // Returns the same state if no message is stored, so a request without an earlier failure
  // changes nothing here.
  request: (state: UserState) => (state[field] ? { ...state, [field]: '' } : state),
  failure: (state: UserState, _params: unknown, { message }: RequestFailure) => ({
    ...state,
    [field]: message,
  }),
});

/**
 * Without a message, or with an empty one, the goal's entry becomes undefined. A new attempt
 * clears the old error this way.
 */
const withPreferenceError = (state: UserState, goalUid: string, message?: string): UserState => ({
  ...state,
  onboardingPreferencesUpdationError: withEntry(
    state.onboardingPreferencesUpdationError,
    goalUid,
    message ? { message } : undefined,
  ),
});

/**
 * Changes only permissions that are already stored. A goal without any gets no entry, because a
 * few changed fields would look like a complete record.
 */
function withAccessControl(state: UserState, goalUid: string, changes: Partial<AccessControl>): UserState {
  const stored = entryOf(state.accessControl, goalUid);
  if (!stored) return state;
  return { ...state, accessControl: withEntry(state.accessControl, goalUid, { ...stored, ...changes }) };
}

/**
 * The handlers are spread into one object, where a later one would replace an earlier one for the
 * same action type. Keep all handlers of a request in one `on` call.
 */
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
    // Remembers the user that was known when the request began; undefined means that none is
    // remembered. If requests overlap, the first one's user is kept, so a change during any of
    // them is noticed.
    request: (state) => (state.userAtRequest === undefined ? { ...state, userAtRequest: state.data } : state),
    // The server's word counts, unless a newer profile has come during the request.
    success: (state, _refresh, json) => {
      // Age alone isn't enough to reject an answer: if the user is still the same object as at the
      // request, the answer is taken even when it looks older. If the user was replaced meanwhile,
      // also by a local change, an older answer is dropped.
      const isNewerKnown = state.data !== state.userAtRequest && isOlderProfile(json, state.data);
      const settled = { ...state, userAtRequest: undefined };
      return isNewerKnown ? settled : withProfile(settled, json);
    },
    // Forgets the remembered user, or the next request would compare with one from before this
    // failure.
    failure: (state) => ({ ...state, userAtRequest: undefined }),
  }),
  ...profile.updateUserMeFromAndroid.on((state, value) => {
    const json = readRecord(value);
    // No request of ours preceded this copy, so its age alone decides.
    return isOlderProfile(json, state.data) ? state : withProfile(state, json);
  }),
  ...profile.reviewPlans.on((state) => (state.data?.isOutdated() ? withFields(state, {}) : state)),
  ...profile.setContactData.on((state, { phone, state: residence }) =>
    withFields(state, { phone, state: residence }),
  ),
  ...profile.setIsAnonymous.on((state, is_anonymous) =>
    withFields(withLaunchProperties(state, { is_anonymous }), { is_anonymous }),
  ),
  ...profile.addCreditsInLocal.on((state, earned) =>
    withFields(state, { credits: Math.max(0, (state.data?.credits ?? 0) + earned) }),
  ),
  ...profile.unlockFreePlanInLocal.on(withUnlockedPlatform),
  ...profile.unlockPlatform.on({
    // The code comes from the request's parameters, so the response isn't needed.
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
    // Without a variation nothing is stored, not even for whom it was asked. Otherwise
    // `experimentsUserId` keeps the uid given with this request, and `globalExpUserId` the
    // learner's at the time of the answer.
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
    // Adds to the shared request and failure handlers without replacing them. `talkError` is one
    // field for status, questions and talk requests, so starting any of these clears the message
    // of another.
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
    // Puts the new preferences into the goal's stored permissions. If those aren't loaded, this
    // changes nothing.
    optimistic: (state, { goalUid }, onboarding_pref_list) =>
      withAccessControl(state, goalUid, { onboarding_pref_list }),
    request: (state, { goalUid }) => withPreferenceError(state, goalUid),
    // Kept by goal, unlike the single fields of `keepFailureIn`, so a failure for one goal doesn't
    // show for another.
    failure: (state, { goalUid }, { message }) => withPreferenceError(state, goalUid, message),
  }),
});
