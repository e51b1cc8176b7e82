import { experimentActivationPath } from '@kovani/app/services/endpoints/user';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { initialListState, type PaginatedListState } from '../../lists/paginatedLists';
import type { RequestAction } from '../../requestAction';
import * as user from '.';

const { learners, goal, inviteCode } = landmarks;
const { QUEUED, DOWNLOADING, DOWNLOADED, DOWNLOAD_FAILED, NOT_DOWNLOADED } = DOWNLOAD_STATES;

function open(learner?: keyof typeof learners) {
  const { store, service } = createTestStore({ learner });
  return { ...store, service, state: () => store.getState().user };
}

it('leaves nothing of a learner to the next one, but the goal’s uid and what the phone shows', async () => {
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
])('starts anew with %s', (_, launch, expected) => {
  const { dispatch, state } = open();
  dispatch(user.setLaunchProperties(launch));
  expect(state().data?.uid).toBe(expected);
});

it('keeps the learner and the goal when an answer names neither', async () => {
  const { dispatch, service, state } = open();
  const { data, currentGoal } = state();
  dispatch(user.updateUserMeFromAndroid({}));
  service.faults.add({ answer: 'html' });
  expect(await dispatch(user.me())).toBeUndefined();
  if (currentGoal) dispatch(user.setCurrentGoalProps({ ...currentGoal, uid: '' }));
  expect(state().data).toBe(data);
  expect(state().currentGoal).toBe(currentGoal);
});

it('changes what the learner may do in a goal, on the server or on the phone alone', async () => {
  const { dispatch, state } = open('new');
  const access = (uid = goal.uid) => user.selectAccessControl({ user: state() }, uid);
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

it.each<[string, RequestAction, (state: user.UserState) => unknown]>([
  [
    'This code is wrong. Please try again.',
    user.verifyPhoneOTP({ otp: '0', phone: '9876543210' }),
    ({ verifyPhoneError }) => verifyPhoneError,
  ],
  [
    'There is nothing with the uid "NONE"',
    user.sendTalkQuestionAnswer('NONE', 'Yes', goal.uid),
    ({ ttkAnswerSubmitError }) => ttkAnswerSubmitError,
  ],
  [
    'There is no option "NONE"',
    user.updateOnboardingPreference({ goalUid: goal.uid, optionUids: ['NONE'] }),
    ({ onboardingPreferencesUpdationError }) => onboardingPreferencesUpdationError[goal.uid]?.message,
  ],
])('tells the screen alone: %s', async (text, action, read) => {
  const { dispatch, state, getState } = open();
  expect(await dispatch(action)).toBeUndefined();
  expect(read(state())).toBe(text);
  expect(getState().error.api_error).toBeNull();
});

it.each([
  [NOT_DOWNLOADED, QUEUED, {}, { lessons_queued: 1, downloadedCount: 1 }],
  [QUEUED, DOWNLOADING, {}, { lessons_queued: 0, lessons_downloading: 1 }],
  [
    DOWNLOADING,
    DOWNLOADED,
    { lessons_downloading: 2, lessons_downloaded: 3 },
    { lessons_downloading: 1, lessons_downloaded: 4 },
  ],
  [
    DOWNLOADING,
    DOWNLOAD_FAILED,
    { lessons_downloading: 1, downloadedCount: 4 },
    { lessons_downloading: 0, downloadedCount: 3 },
  ],
  [DOWNLOAD_FAILED, NOT_DOWNLOADED, { downloadedCount: 3 }, undefined],
])('counts a lesson that goes from download state %i to %i', (previous, current, course, expected) => {
  expect(user.countDownloadStep(course, previous, current)).toEqual(expected);
});

it('counts who saved a completed course, never below nobody', () => {
  const { username } = learners.subscribed;
  const toggle = (list: PaginatedListState) =>
    user.completedCoursesUpdateReducer(list, user.toggleBookmarkCompletedCoursesItem(username, 'C1'));
  const held = { uid: 'C2', lessons_downloaded: 2 };
  const unsaved = toggle({ ...initialListState, results: [{ uid: 'C1', bookmarked: true }, held] });
  expect(unsaved.results).toMatchObject([{ uid: 'C1', bookmarked: false, saved_count: 0 }, held]);
  expect(toggle(unsaved).results[0]).toMatchObject({ uid: 'C1', bookmarked: true, saved_count: 1 });
});

it('asks for an experiment with every value encoded', () => {
  expect(experimentActivationPath({ x: 1, y: 'a&b' })).toBe('activate?x=1&y=a%26b&');
  expect(experimentActivationPath({})).toBe('activate?');
});
