import { DOWNLOAD_STATES, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { installHost } from '@kovani/platform/host';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { beforeEach, expect, it, vi } from 'vitest';
import { setExpTimeStamps, updateUserMeFromAndroid } from './slices/user';
import { type AppStore, createAppStore } from './store';
import { setUtilsStore, Utils } from './utils';

const held = {
  subscription: { type: 1, value: { uid: 'HELD' } },
  time_remaining: 10,
  started_at: '2024-01-01',
  expired_at: '2030-01-01',
};

let store: AppStore;

beforeEach(() => {
  store = createAppStore();
  setUtilsStore(store);
  installHost({ Activity: { getConstants: () => ({ buildType: 'release' }) } });
  store.dispatch(
    updateUserMeFromAndroid({
      uid: 'U1',
      date_joined: '2023-11-14T22:13:20Z',
      latest_user_subscriptions_type_wise: [held],
    }),
  );
});

it("reads a test's own store", () => {
  createTestStore({ learner: 'subscribed' });
  expect(Utils.userSubscriptionState(fixtures.goal.uid)).toBe('Extension');
});

it('reads the current learner at the time of the call', () => {
  expect(Utils.userSubscriptionState('HELD')).toBe('Extension');
  expect(Utils.isUpgrade('HELD', 5)).toBe(true);
  expect(Utils.urlTransformationHelper('renew?referral_code=A')).toBe(
    'referral/goal/true/renew?referral_code=A&uid=HELD&isGenericReferral=true',
  );
  expect(Utils.urlTransformationHelper('course/a/C1')).toBe('course/a/C1');

  store.dispatch(updateUserMeFromAndroid({ uid: 'U2' }));
  expect(Utils.userSubscriptionState('HELD')).toBe('New Purchase');
});

it.each([
  ['a learner who joined later', 'late', 'OTHER', true, true],
  ['a learner who joined earlier', 'early', 'OTHER', true, false],
  ['a learner who holds the goal', 'late', 'HELD', true, false],
  ['nobody without a goal', 'late', undefined, true, false],
  ['anybody where the goal does not matter', 'late', undefined, false, true],
  ['nobody when its start is unknown', 'none', 'OTHER', true, false],
])('starts an experiment for %s', (_name, key, goalUid, isGoalRequired, expected) => {
  store.dispatch(
    setExpTimeStamps({
      late: { date_joined: 1_600_000_000, date_joined_dev: 1_800_000_000 },
      early: { date_joined: 1_800_000_000 },
    }),
  );
  expect(Utils.shouldInitExperiment(key, goalUid, isGoalRequired)).toBe(expected);
});

it("also passes a goal's access control to the host app", async () => {
  const updateAccessControl = vi.fn();
  installHost({ Activity: { updateAccessControl } });
  const answer = { check_cash_payment_status: true };
  const fetch = vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(Response.json(answer));
  expect(await Utils.fetchAccessControlData('G1')).toBe(true);
  expect(updateAccessControl.mock.calls[0]?.[0]).toBe('G1');
  expect(JSON.parse(updateAccessControl.mock.calls[0]?.[1])).toMatchObject(answer);
  expect(Utils.getAccessControlData('G1')?.check_cash_payment_status).toBe(true);

  fetch.mockResolvedValueOnce(new Response('', { status: 400 }));
  expect(await Utils.fetchAccessControlData('G2')).toBe(false);
});

it.each([
  ['"G1"', ['G1']],
  ['["G1","G2,G3"]', ['G1', 'G2', 'G3']],
  ['', []],
  ['{', []],
])('reads the goals with doubts from %j', (doubtABEnabledGoalUids, expected) => {
  installHost({ Activity: { getConstants: () => ({ doubtABEnabledGoalUids }) } });
  expect(Utils.getAskADoubtABEnabledGoalUids()).toEqual(expected);
});

it('updates only the rows of the lesson and its course with a download', () => {
  const { STORY_TYPE_LESSON, STORY_TYPE_COURSE } = STORY_TYPES;
  const { QUEUED, DOWNLOADING } = DOWNLOAD_STATES;
  const step = {
    lessonUid: 'L1',
    courseUid: 'C1',
    previousDownloadState: QUEUED,
    currentDownloadState: DOWNLOADING,
  };
  const lesson = { target_type: STORY_TYPE_LESSON, object: { uid: 'L1' } };
  const course = { target_type: STORY_TYPE_COURSE, object: { uid: 'C1', lessons_queued: 1 } };
  const other = { target_type: STORY_TYPE_COURSE, object: { uid: 'L1' } };
  expect(Utils.lessonDownloadItemUpdate(lesson, step).object).toEqual({
    uid: 'L1',
    download_state: DOWNLOADING,
  });
  expect(Utils.lessonDownloadItemUpdate(course, step).object).toEqual({
    uid: 'C1',
    lessons_queued: 0,
    lessons_downloading: 1,
  });
  expect(Utils.lessonDownloadItemUpdate(other, step)).toBe(other);
});

it('closes the app from a screen that replaced another, and otherwise goes back', () => {
  const leave = vi.fn();
  onLeaveApp(leave);
  const goBack = vi.fn(() => true);
  Utils.handleBackListeners({ navigation: { state: {}, goBack } });
  expect([goBack, leave].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  Utils.handleBackListeners({ navigation: { state: { type: 'ReplaceCurrentScreen' }, goBack } });
  expect([goBack, leave].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});
