/*
 * Follows saving from the dispatched request to what can be read back: the paged lists, the
 * counts, the refresh event and the analytics call. The first test sends the bare requests, then
 * loads lists and counts from the sample service. The second goes through changeSavedContent,
 * which publishes and reports only after a successful response.
 */
import { EVENT_BUS_REFRESH_SAVED_TESTS_LIST, eventBus } from '@kovani/app/services/eventBus';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import * as save from './save';

const { goal, goalWithoutPlan, openTest, attemptedTest, liveClass } = fixtures;
const { ENTITY_TYPE_TEST: TEST, ENTITY_TYPE_LESSON: LESSON } = save;

it('stores saved items by goal, kind and keyword', async () => {
  const { store } = createTestStore({ learner: 'new' });
  const { dispatch, getState } = store;
  const add = (uid: string, entity_type: save.SavedEntity) =>
    dispatch(save.addToSavedList({ object_uid: uid, entity_type }));
  for (const test of [openTest, attemptedTest]) expect(await add(test.uid, TEST)).toBeDefined();
  await add(liveClass.uid, LESSON);
  // The service refuses a class sent as a test, and the dispatch then resolves with undefined
  // instead of throwing.
  expect(await add(liveClass.uid, TEST)).toBeUndefined();

  const find = async (goalUid: string, type: save.SavedEntity, keyword = '') => {
    await dispatch(save.savedContent.load(goalUid, type, keyword));
    const { results } = save.savedContent.select(getState(), goalUid, type, keyword);
    return results.map(({ uid }) => uid);
  };
  // The test saved last comes first.
  expect(await find(goal.uid, TEST)).toEqual([attemptedTest.uid, openTest.uid]);
  expect(await find(goal.uid, TEST, openTest.name.slice(0, -2))).toContain(openTest.uid);
  // An unescaped & would cut the keyword short and pass a second entity_type to the service.
  expect(await find(goal.uid, TEST, '&entity_type=1')).toEqual([]);
  expect(await find(goal.uid, LESSON)).toEqual([liveClass.uid]);
  expect(await find(goalWithoutPlan.uid, TEST)).toEqual([]);

  await dispatch(save.fetchSaveStats(goal.uid));
  await dispatch(save.fetchSaveStats(goalWithoutPlan.uid));
  // The second load is for another goal and must leave this goal's counts in place. Key 3 is the
  // question type, of which nothing was saved.
  expect(save.selectSavedCount(getState(), goal.uid)).toEqual({ [LESSON]: 1, [TEST]: 2, 3: 0 });
});

it('updates open lists and reports to analytics for a saved test, but not for a refused one', async () => {
  const { store, service } = createTestStore();
  let refreshes = 0;
  const subscription = eventBus.subscribe(EVENT_BUS_REFRESH_SAVED_TESTS_LIST, () => refreshes++);
  const content = { uid: openTest.uid, entityType: TEST, title: openTest.name };
  const change = (isSaved: boolean) => store.dispatch(save.changeSavedContent(content, isSaved, goal));
  // Only the first change is refused, so two of the three changes publish a refresh.
  service.faults.add({ response: 400, times: 1 });
  expect(await change(true)).toBeUndefined();
  expect(await change(true)).toBeDefined();
  expect(await change(false)).toBeDefined();
  subscription.remove();
  expect(refreshes).toBe(2);
  const events = hostCalls.filter(({ name }) => name === 'Activity.sendSegmentAnalytics');
  expect(JSON.stringify(events.map(({ args }) => args))).toMatch(
    new RegExp(`Save - Save Content.*"Test".*${openTest.uid}.*Save - Unsave Content`),
  );
});
