import { readLevelDetails } from '@kovani/app/models/practice/level';
import { readSession } from '@kovani/app/models/practice/session';
import { fixtures } from '@kovani/sample/service';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import {
  FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS,
  FETCH_LEVEL_DETAILS_SUCCESS,
  practiceSetReducer,
  setSessionDetails,
} from '.';
import { practiceDays } from './lists';

it('celebrates a new level only between two loads of the same goal', () => {
  let state = practiceSetReducer(undefined, { type: '' });
  const load = (goalUid: string, index: number) => {
    const data = readLevelDetails({ level: { index } });
    const action = { type: FETCH_LEVEL_DETAILS_SUCCESS, params: goalUid, data };
    state = practiceSetReducer(state, action);
    return state.level.levelUpModalDisplayPending;
  };
  expect(load('A', 3)).toEqual({ A: false });
  expect(load('A', 4)).toEqual({ A: true });
  expect(load('A', 4)).toEqual({ A: true });
  expect(load('B', 1)).toEqual({ A: true, B: false });
  expect(load('A', 5)).toEqual({ A: false, B: false });
});

it("makes the goal's unfinished session the current one, unless another has started", () => {
  const data = readSession({ uid: 'OLD' });
  const arrive = { type: FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS, params: 'A', data };
  const begun = practiceSetReducer(undefined, setSessionDetails({ uid: 'NEW' }));
  expect(practiceSetReducer(undefined, arrive).session.practiceSession?.uid).toBe('OLD');
  expect(practiceSetReducer(begun, arrive).session.practiceSession?.uid).toBe('NEW');
});

it('loads the earlier days again after a streak was updated', async () => {
  const { store } = createTestStore();
  const count = () => practiceDays.select(store.getState(), fixtures.goal.uid).results.length;
  await store.dispatch(practiceDays.load(fixtures.goal.uid));
  const first = count();
  await store.dispatch(practiceDays.loadMore(fixtures.goal.uid));
  await store.dispatch(practiceDays.update(fixtures.goal.uid));
  await store.dispatch(practiceDays.loadMore(fixtures.goal.uid));
  expect(count()).toBeGreaterThan(first);
});
