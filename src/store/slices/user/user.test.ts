import Course from '@kovani/app/models/course/Course';
import { experimentActivationPath } from '@kovani/app/services/endpoints/user';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import type { RequestAction } from '../../requestAction';
import { selectAllDownloaded } from '../downloads';
import * as user from '.';

const { learners, goal, goalWithoutPlan, inviteCode } = fixtures;
const { QUEUED, DOWNLOADING, DOWNLOADED, DOWNLOAD_FAILED, NOT_DOWNLOADED } = DOWNLOAD_STATES;

function open(learner?: keyof typeof learners) {
  const { store, service } = createTestStore({ learner });
  return { ...store, service, state: () => store.getState().user };
}

it('resets everything for the next learner except the goal’s uid and the phone’s display settings', async () => {
  const { dispatch, state } = open();
  await dispatch(user.checkAccessControl(goal.uid));
  await dispatch(user.fetchTalkStatus(goal.uid));
  await dispatch(user.setupEventServerExperiment('new_cards'));
  dispatch(user.setLimitingLiveClass(true));
  dispatch(user.hideDarkModeCard());
  expect(state()).toMatchObject({
    currentGoal: { uid: goal.uid, isSubscribed: true },
    experiments: { new_cards: 'Control' },
    globalExpUserId: learners.subscribed.uid,
  });

  const { uid, username } = learners.new;
  dispatch(user.updateUserMeFromAndroid({ uid, username }));
  expect(state()).toMatchObject({
    auth: { uid, username, pending_payment: undefined, user_default_goal_id: goal.uid },
    currentGoal: null,
    accessControl: {},
    talk: {},
    experiments: {},
    limitingLiveClass: false,
    isDarkModeCardHidden: true,
  });
  expect(user.selectAccessControl({ user: state() }, goal.uid)).toBeUndefined();
});

it.each([
  ['the same learner', { uid: learners.subscribed.uid }, learners.subscribed.uid],
  ['another learner', { uid: learners.new.uid }, undefined],
  ['nobody', {}, undefined],
])('on a launch with %s, keeps only the same learner’s data', (_, launch, expected) => {
  const { dispatch, state } = open();
  dispatch(user.setLaunchProperties(launch));
  expect(state().data?.uid).toBe(expected);
});

it('keeps the learner and the goal when a response contains neither', async () => {
  const { dispatch, service, state } = open();
  const { data, currentGoal } = state();
  dispatch(user.updateUserMeFromAndroid({}));
  service.faults.add({ response: 'html' });
  expect(await dispatch(user.me())).toBeUndefined();
  if (currentGoal) dispatch(user.setCurrentGoalProps({ ...currentGoal, uid: '' }));
  expect(state().data).toBe(data);
  expect(state().currentGoal).toBe(currentGoal);
});

it('changes the learner’s permissions in a goal, with or without the server', async () => {
  const { dispatch, state, service } = open('new');
  const access = (uid = goal.uid) => user.selectAccessControl({ user: state() }, uid);
  service.faults.add({ path: 'access_control', nullField: 'is_first_contest', times: 1 });
  await dispatch(user.checkAccessControl(goal.uid));
  expect(access()).toMatchObject({ is_first_contest: false });
  await dispatch(user.checkAccessControl(goal.uid));
  expect(access()).toMatchObject({ is_first_contest: true, has_attempted_contest: false });
  dispatch(user.updateFirstContestFlagInLocal(goal.uid, false));
  dispatch(user.updateHasAttemptedContestFlagInLocal(goal.uid, true));
  expect(access()).toMatchObject({ is_first_contest: false, has_attempted_contest: true });
  expect(access('constructor')).toBeUndefined();

  dispatch(user.unlockFreePlanInLocal(inviteCode));
  dispatch(user.deductCreditsForContestEnrollment(1_000_000));
  expect(state().data).toMatchObject({
    credits: 0,
    platform_unlock: { is_platform_unlocked: true, referral_code: inviteCode },
  });
});

it.each([
  ['a one-time code', 'verify_otp', user.verifyPhoneOTP({ otp: '123456', phone: '9000000001' })],
  ['an invite code', 'platform/unlock', user.unlockFreePlan(inviteCode, 1, 'CRS0000001')],
])('notices that the server accepted %s although its response got lost', async (_, path, action) => {
  const { dispatch, service } = open('new');
  await dispatch(user.verifyPhoneNumber({ phone: '9000000001', country_code: 'IN', otp_type: 1 }));
  service.faults.add({ path, response: 'cut' });
  expect(await dispatch(action)).toBeDefined();
});

it.each<[string, RequestAction, (state: user.UserState) => unknown, boolean]>([
  [
    'This code is wrong. Please try again.',
    user.verifyPhoneOTP({ otp: '0', phone: '9876543210' }),
    ({ verifyPhoneError }) => verifyPhoneError,
    false,
  ],
  [
    "Looks like you're looking for something that doesn't exist.",
    user.sendTalkQuestionAnswer('NONE', 'Yes', goal.uid),
    ({ ttkAnswerSubmitError }) => ttkAnswerSubmitError,
    true,
  ],
  [
    'There is no option "NONE"',
    user.updateOnboardingPreference({
      goalUid: goal.uid,
      optionUids: ['NONE'],
      preferences: [],
      previous: [],
    }),
    ({ onboardingPreferencesUpdationError }) => onboardingPreferencesUpdationError[goal.uid]?.message,
    true,
  ],
])('stores why a request failed: %s', async (text, action, read, isShown) => {
  const { dispatch, state, getState } = open();
  expect(await dispatch(action)).toBeUndefined();
  expect(read(state())).toBe(text);
  expect(getState().error.api_error?.message).toBe(isShown ? text : undefined);
});

it.each([
  [NOT_DOWNLOADED, QUEUED, {}, { lessonsQueued: 1, downloadedCount: 1 }],
  [QUEUED, DOWNLOADING, {}, { lessonsQueued: 0, lessonsDownloading: 1 }],
  [
    DOWNLOADING,
    DOWNLOADED,
    { lessons_downloading: 2, lessons_downloaded: 3 },
    { lessonsDownloading: 1, lessonsDownloaded: 4 },
  ],
  [
    DOWNLOADING,
    DOWNLOAD_FAILED,
    { lessons_downloading: 1, downloadedCount: 4 },
    { lessonsDownloading: 0, lessonsFailedDownloading: 1, downloadedCount: 4 },
  ],
  [
    DOWNLOAD_FAILED,
    QUEUED,
    { lessons_failed_downloading: 1, downloadedCount: 4 },
    { lessonsFailedDownloading: 0, lessonsQueued: 1, downloadedCount: 4 },
  ],
])('counts a lesson that goes from download state %i to %i', async (previous, current, counts, expected) => {
  const { dispatch, getState } = open();
  const courses = [{ uid: 'C1' }, { uid: 'C2' }].map((record) => new Course(record));
  dispatch(user.updateCompletedCoursesDownloadStatus({ C2: { uid: 'C2', ...counts } }, 'asha'));
  dispatch(user.updateLessonDownloadStatus('C2', 'L1', current, previous, 'asha'));
  expect(selectAllDownloaded(getState(), courses)).toMatchObject([{ downloadedCount: 0 }, expected]);
});

it('requests an experiment with encoded values', () => {
  expect(experimentActivationPath({ x: 1, y: 'a&b' })).toBe('activate?x=1&y=a%26b&');
  expect(experimentActivationPath({})).toBe('activate?');
});

it('keeps the newest profile, whoever sends it and in whichever order they come', async () => {
  const { dispatch, state } = open('expired');
  const { uid, username } = learners.expired;
  const now = state().data?.serverTime ?? 0;
  const host = (name: string, current_epoch?: number) =>
    dispatch(user.updateUserMeFromAndroid({ uid, username: name, current_epoch }));
  host('older', now - 1);
  expect(state().data?.username).toBe(username);
  host('unknown age');
  expect(state().data?.username).toBe('unknown age');

  const read = dispatch(user.readNewestProfile());
  host('newer', Number.MAX_SAFE_INTEGER);
  // What another page reads meanwhile must not hide it.
  dispatch(user.me(true));
  expect((await read)?.username).toBe('newer');
  // The host's clock may be wrong.
  expect((await dispatch(user.readNewestProfile()))?.username).toBe(username);
});

it('judges by its own response when a later request fails', async () => {
  const { dispatch, service } = open('new');
  service.faults.add({ path: 'user/me/', delay: 50, times: 1 });
  service.faults.add({ path: 'user/me/', response: 'lost' });
  const read = dispatch(user.readNewestProfile());
  dispatch(user.updateUserMeFromAndroid({ uid: learners.new.uid, credits: -1 }));
  dispatch(user.me(true));
  expect((await read)?.credits).toBe(0);
});

it('keeps what a profile doesn’t mention, and the goals’ plans with it', () => {
  const { dispatch, state } = open();
  const { uid } = learners.subscribed;
  const { data, currentGoal } = state();
  if (!currentGoal) throw new Error('There is no goal');
  dispatch(user.setCurrentGoalProps({ ...currentGoal, uid: goalWithoutPlan.uid, isSubscribed: false }));
  dispatch(user.addCreditsInLocal(5));
  dispatch(user.setNewUserData('9000000002', 'Bihar'));
  for (const json of [{}, Object.fromEntries(Object.keys(state().profile).map((name) => [name, null]))]) {
    dispatch(user.updateUserMeFromAndroid({ ...json, uid }));
    const { serverTime: _, systemTime: __, ...known } = data ?? {};
    const changed = { phone: '9000000002', state: 'Bihar', credits: (data?.credits ?? 0) + 5 };
    expect(state().data).toMatchObject({ ...known, ...changed });
    // An older profile is still known to be older.
    dispatch(
      user.updateUserMeFromAndroid({ uid, current_epoch: 1, latest_user_subscriptions_type_wise: [] }),
    );
    expect(user.selectGoal({ user: state() }, currentGoal.uid)?.isSubscribed).toBe(true);
  }
  dispatch(user.updateUserMeFromAndroid({ uid, latest_user_subscriptions_type_wise: [], email: '' }));
  expect(state().data).toMatchObject({ zelraSubscriptionUids: [], email: '' });
  expect(user.selectGoal({ user: state() }, currentGoal.uid)?.isSubscribed).toBe(false);
});
