import { currentGoalFromNode } from '@kovani/app/models/CurrentGoal';
import TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { createAppNavigator } from '@kovani/app/navigation/createAppNavigator';
import type { ScreenRoute } from '@kovani/app/navigation/types';
import { back, navigate } from '@kovani/app/router/actions';
import type { RouteParams } from '@kovani/app/router/types';
import { App } from '@kovani/app/screen-frame/navigators/App';
import { findOwnGoalUid, loadCurrentGoal } from '@kovani/app/store/loadCurrentGoal';
import { selectTopologyNode } from '@kovani/app/store/slices/topology';
import {
  selectCurrentGoal,
  setCurrentGoalProps,
  updateUserMeFromAndroid,
} from '@kovani/app/store/slices/user';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import { setAppRouter } from '@kovani/app/store/store';
import { NOT_FOUND_TEXT } from '@kovani/app/utils/failureTexts';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { goalHomeRoutes } from './routes';

const page: ScreenRoute = { load: async () => ({ default: () => null }) };
const navigator = createAppNavigator({
  ...goalHomeRoutes,
  Main: page,
  Schedule: page,
  Updates: page,
  ZelraUnsubscribedHome: page,
});

async function openGoal(
  params: RouteParams,
  { store }: ReturnType<typeof createTestStore> = createTestStore(),
) {
  setAppRouter(navigator);
  render(
    <Provider store={store}>
      <App navigator={navigator} />
    </Provider>,
  );
  await act(async () => void store.dispatch(navigate({ routeName: 'GoalHome', params })));
  return store;
}

const { goal, goalWithoutPlan } = fixtures;

it.each([
  ['the home of the current goal', {}, 'Schedule'],
  ['a tab of it', { goalId: goal.uid, tabIndex: 4 }, 'Updates'],
  ['a tab that is not there yet', { goalId: goal.uid, tabIndex: 2 }, 'Schedule'],
  ['the home of a goal without a plan', { goalId: goalWithoutPlan.uid }, 'ZelraUnsubscribedHome'],
])('opens %s', async (_, params, tab) => {
  const store = await openGoal(params);
  await expect.poll(() => store.getState().nav.currentRoute).toBe(tab);
  expect(store.getState().nav.routes).toHaveLength(1);
});

it('opens the home of a plan that was bought since the profile was loaded', async () => {
  const app = createTestStore();
  const uid = selectLearnerUid(app.store.getState());
  app.store.dispatch(updateUserMeFromAndroid({ uid, latest_user_subscriptions_type_wise: [] }));
  const store = await openGoal({ goalId: goal.uid, drawerNav: 'ZelraMain', refreshesProfile: true }, app);
  await expect.poll(() => store.getState().nav.currentRoute).toBe('Schedule');
});

const withoutGoal = { current_goal: '', user_default_goal_id: '', followed_objective: '' };

it.each([
  ['their plan', 'subscribed', goal.uid],
  ['the first goal that they follow', 'new', undefined],
] as const)('opens the home of %s when the host names no goal', async (_, learner, uid) => {
  const app = createTestStore({ learner, launch: withoutGoal });
  const store = await openGoal({ goalId: '' }, app);
  await expect.poll(() => store.getState().nav.routes[0]?.routeName).not.toBe('GoalHome');
  const goalUids = () => {
    const { followedObjectives } = store.getState().explore;
    return [selectCurrentGoal(store.getState())?.uid, uid ?? followedObjectives?.[0]?.uid];
  };
  await expect.poll(() => new Set(goalUids()).size).toBe(1);
});

it('keeps a goal that was opened while the followed goals were loading', async () => {
  const { store } = createTestStore({ learner: 'new', launch: withoutGoal });
  const search = store.dispatch(findOwnGoalUid());
  store.dispatch(setCurrentGoalProps(currentGoalFromNode(new TopologyNodeDetails({ uid: 'OPENED' }), false)));
  expect(await search).toBe('OPENED');
});

it('says why the goal failed to load, and offers a retry', async () => {
  const app = createTestStore();
  app.service.faults.add({ response: 404, times: 1 });
  const store = await openGoal({ goalId: goalWithoutPlan.uid }, app);
  await screen.findByText(NOT_FOUND_TEXT);
  fireEvent.click(await screen.findByRole('button', { name: 'Try Again' }));
  await expect.poll(() => store.getState().nav.currentRoute).toBe('ZelraUnsubscribedHome');
  expect(selectCurrentGoal(store.getState())).toMatchObject(goalWithoutPlan);
});

it('opens the home after the learner returns from another page', async () => {
  const app = createTestStore();
  app.service.faults.add({ delay: 300, times: 1 });
  const store = await openGoal({ goalId: goalWithoutPlan.uid }, app);
  await expect.poll(() => app.service.requests).toHaveLength(1);
  act(() => void store.dispatch(navigate({ routeName: 'Updates' })));
  await expect.poll(() => selectCurrentGoal(store.getState())?.uid).toBe(goalWithoutPlan.uid);
  expect(store.getState().nav.currentRoute).toBe('Updates');
  act(() => void store.dispatch(back()));
  await expect.poll(() => store.getState().nav.currentRoute).toBe('ZelraUnsubscribedHome');
});

it('keeps the current goal when the learner goes back while another one loads', async () => {
  const app = createTestStore();
  app.service.faults.add({ delay: 300, times: 1 });
  const store = await openGoal({ goalId: goalWithoutPlan.uid }, app);
  await expect.poll(() => app.service.requests).toHaveLength(1);
  act(() => void store.dispatch(back()));
  await expect.poll(() => selectTopologyNode(store.getState(), goalWithoutPlan.uid)).toBeDefined();
  expect(selectCurrentGoal(store.getState())?.uid).toBe(goal.uid);
});

it.each([
  ['has to load', goalWithoutPlan.uid, goal.uid, 'ZelraUnsubscribedHome'],
  ['is current already', goal.uid, goalWithoutPlan.uid, 'Schedule'],
])('ignores a late earlier request when the goal of the home %s', async (_, goalId, earlierUid, tab) => {
  const app = createTestStore();
  app.service.faults.add({ path: earlierUid, delay: 300, times: 1 });
  const earlier = app.store.dispatch(loadCurrentGoal(earlierUid, false));
  const store = await openGoal({ goalId }, app);
  await expect.poll(() => store.getState().nav.currentRoute).toBe(tab);
  await act(() => earlier);
  expect(selectCurrentGoal(store.getState())?.uid).toBe(goalId);
});
