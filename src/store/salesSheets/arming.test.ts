import {
  EVENT_BUS_QMV_BS_TIMEOUT,
  EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT,
  eventBus,
} from '@kovani/app/services/eventBus';
import { leavePage, openPage } from '@kovani/sample/host/phoneState';
import { fixtures } from '@kovani/sample/service';
import { createTestStore } from '@kovani/sample/testStore';
import { afterEach, expect, it, vi } from 'vitest';
import { selectCurrentGoal, setCurrentGoalProps } from '../slices/user';
import { hydrateTtkQmvData, selectSalesRoute } from './hydrateTtkQmvData';
import { qmvBsShownStore } from './shownStores';
import { talkBottomSheetTimer as timer } from './talkBottomSheetTimer';

const { goal } = fixtures;
const COUNSELLING = { feature_name: 'SALES_QMV' };
const talk = (status = {}) => ({ feature_name: 'TTK', data: { state: 0, time_to_show: 3, ...status } });

afterEach(() => timer.watch(() => undefined));

function start(learner: keyof typeof fixtures.learners = 'expired') {
  vi.useFakeTimers();
  const { store } = createTestStore({ learner });
  const due: unknown[] = [];
  eventBus.subscribe(EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT, (event) => due.push(event));
  eventBus.subscribe(EVENT_BUS_QMV_BS_TIMEOUT, (event) => due.push(event));
  return {
    store,
    due,
    arm: (data: object) => store.dispatch(hydrateTtkQmvData(JSON.stringify({ [goal.uid]: { data } }))),
    stay(route: string, seconds: number) {
      timer.watch(() => route);
      return vi.advanceTimersByTimeAsync(seconds * 1000);
    },
  };
}

it('adds up the time on a listed route, and never opens a sheet in a class', async () => {
  const { arm, stay, due } = start();
  arm(COUNSELLING);
  await stay('SyllabusTopicScreen', 10);
  await stay('LiveClass', 30);
  await stay('SyllabusTopicScreen', 4);
  expect(due).toEqual([]);
  await stay('SyllabusTopicScreen', 1);
  expect(due).toEqual([
    { route: 'SyllabusTopicScreen', goalUid: goal.uid, goalName: goal.name, timeout: 120 },
  ]);
});

it.each([
  ['a new user', 'expired', talk(), 1],
  ['a repeat user', 'expired', talk({ is_repeat_user: true }), 0],
  ['a status that says no', 'expired', talk({ state: 2 }), 0],
  ['a subscriber', 'subscribed', talk(), 0],
] as const)('arms the talk-to-us sheet for %s', async (_name, learner, data, count) => {
  const { arm, stay, due } = start(learner);
  arm(data);
  await stay('ZelraUnsubscribedHome', 20);
  expect(due).toHaveLength(count);
});

it('pauses while a screen of the host app is in front', async () => {
  const { arm, stay, due } = start();
  arm(talk());
  openPage({ title: 'Lesson', details: [] });
  await stay('ZelraUnsubscribedHome', 20);
  expect(due).toEqual([]);
  leavePage();
  await stay('ZelraUnsubscribedHome', 3);
  expect(due).toHaveLength(1);
});

it('stays stopped if it is stopped while starting', async () => {
  const { arm, stay, due } = start();
  arm(talk());
  timer.stop();
  await stay('ZelraUnsubscribedHome', 20);
  expect(due).toEqual([]);
});

it('counts no time in a subscribed goal', () => {
  const routes = (['subscribed', 'expired'] as const).map((learner) => {
    const state = createTestStore({ learner }).store.getState();
    return selectSalesRoute({ ...state, nav: { ...state.nav, currentRoute: 'SyllabusTopicGroup' } });
  });
  expect(routes).toEqual([undefined, 'SyllabusTopicGroup']);
});

it.each([COUNSELLING, talk()])(
  'shows $feature_name only in the goal for which it was started',
  async (data) => {
    const { store, arm, due } = start();
    arm(data);
    const state = store.getState();
    const current = selectCurrentGoal(state) ?? expect.unreachable();
    const nav = { ...state.nav, currentRoute: 'SyllabusTopicGroup' };
    const stayIn = (uid: string) => {
      store.dispatch(setCurrentGoalProps({ ...current, uid }));
      timer.watch((armedFor) => selectSalesRoute({ ...store.getState(), nav }, armedFor));
      return vi.advanceTimersByTimeAsync(20_000);
    };
    await stayIn('OTHER');
    expect(due).toEqual([]);
    await stayIn(goal.uid);
    expect(due).toHaveLength(1);
  },
);

it('shows no sheet for exactly 24 hours after the last', async () => {
  vi.useFakeTimers();
  const shownAt = Date.now();
  await qmvBsShownStore.updateQmvBsShownTimeAsNow();
  vi.setSystemTime(shownAt + 86_399_999);
  expect(await qmvBsShownStore.isQmvBsShownInLast24Hours()).toBe(true);
  vi.setSystemTime(shownAt + 86_400_000);
  expect(await qmvBsShownStore.isQmvBsShownInLast24Hours()).toBe(false);
});
