import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation, ScreenProps } from '@kovani/app/navigation/types';
import { IS_INAPP_REVIEW_REQUESTED, storage } from '@kovani/app/services/storage';
import { updateUserMeFromAndroid } from '@kovani/app/store/slices/user';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import type { ClassResult } from '@kovani/class-player';
import { classScreens } from '@kovani/class-player/roots/classScreens';
import { getState, saveState } from '@kovani/class-player/storage/persistentState';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { fixtures } from '@kovani/sample/service';
import { learners } from '@kovani/sample/service/world/learners';
import { tapButton } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { type ComponentProps, useImperativeHandle } from 'react';
import { Text } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { liveClassRoutes } from './routes';

const routes = {
  ...liveClassRoutes,
  FaqScreen: { ...emptyPage, path: 'faq/:categoryId' },
  SpecialClassZelraSubscriptionScreen: emptyPage,
  SubscriptionPricingLandingScreen: emptyPage,
  Notification: { load: async () => ({ default: Notifications }) },
};

let notifications: Navigation | undefined;
function Notifications({ navigation }: ScreenProps) {
  notifications = navigation;
  return null;
}

/** The result that the class ends with. */
let result: ClassResult = {};
let hasEnded = false;
const pause = vi.fn();

let watchSecond: (() => void) | undefined;
let refuse: (() => Promise<boolean>) | undefined;

function Class({ name, goBack, ref, ...on }: ComponentProps<typeof classScreens.LiveClassScreen>) {
  watchSecond = on.onSecondWatched;
  refuse = on.onAccessRefused;
  useImperativeHandle(ref, () => ({
    hasEnded,
    close: (options) => (options?.replaceBy ?? (() => goBack(result)))(),
    onPlayPauseChange: pause,
  }));
  return <Text onPress={() => goBack(result)}>{name}</Text>;
}

beforeEach(() => {
  result = {};
  hasEnded = false;
  pause.mockClear();
  const originals = { ...classScreens };
  Object.assign(classScreens, { LiveClassScreen: Class, DoubtPlayer: Class });
  return () => void Object.assign(classScreens, originals);
});

const lesson = { uid: 'L1', name: 'Waves' };

it.each([
  ['back', {}, {}, ['Main'], undefined],
  ['on to a page of the app', {}, { navUrl: `${settings.webSite}/faq/1` }, ['Main', 'FaqScreen'], undefined],
  [
    'on to a page of the host',
    {},
    { navUrl: 'verify/email', isNativeDeeplink: true },
    ['Main'],
    { name: 'Activity.gotoScreen', args: ['verify/email'] },
  ],
  [
    'back with the answer to a doubt',
    { isDoubtMode: true },
    { origin: 'ASK_A_DOUBT', action: 'close' },
    ['Main'],
    { name: 'Activity.setDoubtFeedbackAndDetailScreenCallBacks', args: ['close', ''] },
  ],
  [
    "back to the host's feedback page",
    {},
    { showFeedback: true, sessionTime: 900 },
    ['Main'],
    {
      name: 'Activity.gotoClassFeedbackScreen',
      args: ['L1', expect.objectContaining({ showFeedback: true, sessionTime: 900 })],
    },
  ],
])('opens the right page after the class %s', async (_, params, end, expected, call) => {
  const app = await openTestApp(routes);
  const onBackPress = vi.fn();
  await app.open('LiveClass', { lesson, onBackPress, ...params });
  result = end;
  const player = await screen.findByText('Waves');
  fireEvent.click(player);
  fireEvent.click(player);
  expect(app.openRoutes()).toEqual(expected);
  expect(onBackPress).toHaveBeenCalledOnce();
  if (call) expect(window.sampleHost.calls).toContainEqual(call);
});

it('starts each class with a fresh state, and leaves it when the host asks', async () => {
  const app = await openTestApp(routes);
  for (const name of ['Waves', 'Optics']) {
    await app.open('LiveClass', { lesson: { ...lesson, name } });
    await screen.findByText(name);
    expect(getState('REPORT_MODAL_OPEN')).toBeUndefined();
    saveState('REPORT_MODAL_OPEN', { text: 'No sound' });
    act(() => sendHostEvent('goBackEvent'));
    expect(app.openRoutes()).toEqual(['Main']);
  }
});

it('returns to the class that a page above it opens again, and makes way for another one', async () => {
  const app = await openTestApp(routes);
  await app.open('LiveClass', { lesson, sessionUid: lesson.uid });
  let player = await screen.findByText('Waves');
  /** Resolves to whether the player goes on with its class. */
  const openFromAbove = async (
    held: { uid?: string; video_url?: string },
    name: string,
    options?: { slideUid?: string; replace?: boolean },
  ) => {
    const before = player;
    await app.open('Notification');
    if (notifications) await navigationHelper.gotoLiveScreen(notifications, '', { ...held, name }, options);
    player = await screen.findByText(name);
    expect(app.openRoutes()).toEqual(['Main', 'LiveClass']);
    return before.isConnected;
  };
  expect(await openFromAbove({ uid: 'L1' }, 'Waves')).toBe(true);
  expect(await openFromAbove({ uid: 'L1' }, 'Waves', { slideUid: 'S1' })).toBe(false);
  expect(await openFromAbove({ uid: 'L2' }, 'Optics')).toBe(false);
  hasEnded = true;
  expect(await openFromAbove({ uid: 'L3' }, 'Sound', { replace: true })).toBe(false);
  expect(await openFromAbove({ uid: 'L3' }, 'Sound')).toBe(false);
  hasEnded = false;
  await openFromAbove({ video_url: '1.mp4' }, 'Solution 1');
  await openFromAbove({ video_url: '2.mp4' }, 'Solution 2');

  await app.open('Notification');
  const covered = notifications;
  await app.open('FaqScreen');
  if (covered) await navigationHelper.gotoLiveScreen(covered, '', lesson, { replace: true });
  expect(app.openRoutes()).toEqual(['Main', 'LiveClass', 'Notification', 'FaqScreen']);
});

it('has the host pause its recording of the screen while a class is open', async () => {
  const app = await openTestApp(routes);
  const calls = () =>
    window.sampleHost.calls.flatMap(({ name }) => /(pause|resume)UXCam/.exec(name)?.[1] ?? []);
  await app.open('LiveClass', { lesson, sessionUid: lesson.uid });
  await screen.findByText('Waves');
  await app.open('Notification');
  expect(calls()).toEqual(['pause']);
  if (notifications) await navigationHelper.gotoLiveScreen(notifications, '', { uid: 'L2', name: 'Optics' });
  fireEvent.click(await screen.findByText('Optics'));
  expect(calls()).toEqual(['pause', 'resume', 'pause', 'resume']);
});

const specialClass = { lesson: { ...lesson, is_special: true } };

const watch = (seconds: number) =>
  act(() => {
    for (let second = 0; second < seconds; second++) watchSecond?.();
  });

/** The sample allows 120 minutes a day, of which 35 are used. */
const FREE_SECONDS = 85 * 60;

it.each([
  ['a special class without a plan', specialClass, fixtures.goalWithoutPlan, true],
  ['a special class with a plan', specialClass, fixtures.goal, false],
  ['a special class with a plan that another phone has just bought', specialClass, fixtures.goal, false, []],
  ['another class', { lesson }, fixtures.goalWithoutPlan, false],
])("pauses when the day's free minutes are used up: %s", async (_, params, goal, isLimited, known?) => {
  const app = await openTestApp(routes);
  const old = { uid: selectLearnerUid(app.store.getState()), latest_user_subscriptions_type_wise: known };
  if (known) app.store.dispatch(updateUserMeFromAndroid(old));
  await app.open('LiveClass', { ...params, goalId: goal.uid });
  await screen.findByText('Waves');
  const receiveResponses = async () => {
    await waitFor(() => expect(app.service.requests.filter(({ status }) => !status)).toEqual([]));
    await act(() => new Promise<void>((resolve) => setTimeout(resolve)));
  };
  await receiveResponses();
  watch(FREE_SECONDS - 1);
  expect(pause).not.toHaveBeenCalled();
  watch(1);
  await receiveResponses();
  expect(pause.mock.calls).toEqual(isLimited ? [[false]] : []);
  fireEvent.click(
    isLimited ? screen.getByRole('button', { name: 'Leave the class' }) : screen.getByText('Waves'),
  );
  expect(app.openRoutes()).toEqual(['Main']);
  expect(app.store.getState().user.limitingLiveClass).toBe(false);
  const reported = window.sampleHost.calls.map(({ args: [event] }) => event);
  expect(reported.filter((event) => String(event).startsWith('Daily Limit'))).toEqual(
    isLimited
      ? [
          'Daily Limit - Limit Exhausted',
          'Daily Limit - Blocker Viewed',
          'Daily Limit - ZRN Blocker Dismissed',
        ]
      : [],
  );
});

it.each([
  ['expired', false, fixtures.goal, 'Renew subscription'],
  ['lightEdition', false, fixtures.goalWithoutPlan, 'View plans'],
  ['subscribed', false, fixtures.goal, undefined],
  ['subscribed', true, fixtures.goal, 'Renew subscription'],
] as const)(
  'opens the plans when the %s learner (whose plan has just ended: %s) may not join a class',
  async (learner, hasJustEnded, goal, label) => {
    const app = await openTestApp(routes, createTestStore({ learner }));
    const { clock } = app.service.world;
    if (hasJustEnded)
      for (const { expires } of learners[0]?.subscriptions ?? []) clock.move(expires, clock.now() - 1000);
    await app.open('LiveClass', { lesson, goalId: goal.uid });
    await screen.findByText('Waves');
    await act(async () => expect(await refuse?.()).toBe(label !== undefined));
    const offered = screen.queryAllByRole('button').map(({ textContent }) => textContent);
    expect(offered.filter((text) => text === label)).toHaveLength(label ? 1 : 0);
    expect(offered.includes('Leave the class')).toBe(label !== undefined);
    if (!label) return;
    await tapButton(label);
    expect(app.openRoutes()).toEqual(['Main', 'SubscriptionPricingLandingScreen']);
    expect(app.store.getState().nav.routes.at(-1)?.params).toMatchObject({
      extraEventsData: { last_primary_source: 'Live Class', business_platform: 'Kovani' },
    });
  },
);

it('asks for a review once, after the feedback page of a special class', async () => {
  const app = await openTestApp(routes);
  const reviews: number[] = [];
  for (const [params, seconds, showFeedback] of [
    [{ lesson }, 300, true],
    [specialClass, 0, true],
    [specialClass, 60, false],
    [specialClass, 300, true],
    [specialClass, 300, true],
  ] as const) {
    result = { showFeedback };
    await app.open('LiveClass', { ...params, goalId: fixtures.goal.uid });
    const player = await screen.findByText('Waves');
    watch(seconds);
    fireEvent.click(player);
    for (const isCovered of [true, false]) {
      await storage.get(IS_INAPP_REVIEW_REQUESTED);
      reviews.push(window.sampleHost.calls.filter(({ name }) => name.endsWith('InAppReviewFlow')).length);
      act(() => setAppCovered(isCovered));
    }
    await storage.get(IS_INAPP_REVIEW_REQUESTED);
  }
  expect(reviews).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 1, 1]);
  expect(app.openRoutes()).toEqual(['Main']);
});

it('offers courses after a free class to a learner without a plan', async () => {
  const app = await openTestApp(routes);
  const goal = fixtures.goalWithoutPlan;
  result = { showFeedback: true };
  await app.open('LiveClass', {
    lesson: { ...specialClass.lesson, author: { uid: 'EDU' }, goal_name: goal.name },
    goalId: goal.uid,
  });
  const player = await screen.findByText('Waves');
  watch(300);
  fireEvent.click(player);
  expect(app.store.getState().nav.routes.at(-1)).toMatchObject({
    routeName: 'SpecialClassZelraSubscriptionScreen',
    params: {
      educatorUid: 'EDU',
      experimentHelperObject: { lessonUid: 'L1', goalUid: goal.uid, goalName: goal.name },
    },
  });
});
