import { currentGoalFromHost } from '@kovani/app/models/CurrentGoal';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { RouteName } from '@kovani/app/navigation/routeNames';
import { navigate, RESET } from '@kovani/app/router/actions';
import { setAppRouter } from '@kovani/app/store/slices/nav';
import {
  selectUser,
  setCurrentGoalProps,
  setLaunchProperties,
  updateUserMeFromAndroid,
} from '@kovani/app/store/slices/user';
import { parseJson } from '@kovani/platform/read';
import { resetSampleHost, startSampleHost } from '@kovani/sample/host';
import { learnerOf } from '@kovani/sample/host/launchProperties';
import { leavePage } from '@kovani/sample/host/phoneState';
import { createService, fixtures } from '@kovani/sample/service';
import type { Moment } from '@kovani/sample/service/world/clock';
import { screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { store } from './appStore';
import { noticePlans } from './noticePlans';

const { goal, learners } = fixtures;
const { dispatch, getState } = store;

const routes: readonly RouteName[] = [
  'ZelraMain',
  'ZelraDrawer',
  'SubscriptionPlanSelection',
  'Profile',
  'GoalHome',
];
const ends: Record<string, Moment> = {
  soon: { minutes: 3 },
  inAMonth: { day: 30, hour: 1 },
  inAYear: { day: 365, hour: 1 },
};

afterEach(() => {
  resetSampleHost();
  vi.unstubAllGlobals();
});

const frontPage = () => getState().nav.routes.at(-1)?.routeName;

/** Opens a page for a learner whose plan ends then. */
async function start(routeName: RouteName, end?: keyof typeof ends) {
  const service = createService();
  vi.stubGlobal('fetch', (url: string, options: RequestInit) => service.handle(new Request(url, options)));
  const setPlan = (name?: keyof typeof ends) => {
    const state = service.world.stateOf(learnerOf({}));
    const expires = name && ends[name];
    const plan = expires && { goal_uid: goal.uid, type: 1 as const, started: { day: -30, hour: 1 }, expires };
    state.learner = { ...state.learner, subscriptions: plan ? [plan] : [] };
  };
  const launch = startSampleHost({ uid: learners.subscribed.uid });
  setAppRouter({ kind: 'stack', routes: Object.fromEntries(routes.map((name) => [name, {}])) });
  dispatch({ type: RESET, routes: [{ routeName: 'Profile' }] });
  dispatch(setLaunchProperties(launch));
  dispatch(updateUserMeFromAndroid(parseJson(launch.user_me)));
  dispatch(setCurrentGoalProps(currentGoalFromHost(parseJson(launch.current_goal), true)));
  setPlan(end);
  const subscriptions = noticePlans();
  const profiles = () => service.requests.filter(({ url }) => url.includes('user/me')).length;
  await expect.poll(profiles).toBe(1);
  await expect.poll(() => goalAccess(selectUser(getState()), goal.uid).hasPlan).toBe(end !== undefined);
  dispatch({ type: RESET, routes: [{ routeName }] });
  return {
    setPlan,
    stop: () => {
      for (const subscription of subscriptions) subscription.remove();
    },
  };
}

it.each([
  ['the plans', 'SubscriptionPlanSelection', 'GoalHome'],
  ['a home that sells them', 'ZelraMain', 'GoalHome'],
  ['another page', 'Profile', 'Profile'],
] as const)('tells of a purchase on the way back to %s', async (_, page, next) => {
  const { setPlan, stop } = await start(page, page === 'ZelraMain' ? undefined : 'inAMonth');
  openInHost('gotoPlanSelectionExpScreen', goal.uid, null, false);
  setPlan('inAYear');
  leavePage();
  await screen.findByText('Your plan is active');
  expect(frontPage()).toBe(next);
  stop();
});

it('replaces a subscriber’s home after a refund', async () => {
  const { setPlan, stop } = await start('ZelraDrawer', 'inAYear');
  openInHost('gotoScreen', 'https://kovani.example/settings');
  setPlan();
  leavePage();
  await screen.findByText('Your plan has ended');
  expect(frontPage()).toBe('GoalHome');
  stop();
});

it('ends a plan while a page is open, and replaces its home when the learner comes to it', async () => {
  // The sample counts minutes from a full hour.
  const now = new Date().setMinutes(0, 0, 0);
  vi.useFakeTimers({ now, toFake: ['Date', 'setInterval', 'clearInterval'] });
  const { stop } = await start('Profile', 'soon');
  const user = selectUser(getState());
  vi.advanceTimersByTime(60_000);
  expect(selectUser(getState())).toBe(user);
  vi.advanceTimersByTime(180_000);
  expect(selectUser(getState())?.zelraSubscriptionUids).toEqual([]);
  expect(getState().user.currentGoal?.isSubscribed).toBe(false);
  dispatch(navigate({ routeName: 'ZelraDrawer' }));
  expect(frontPage()).toBe('GoalHome');
  stop();
});
