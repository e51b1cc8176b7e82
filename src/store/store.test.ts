import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { startSampleHost } from '@kovani/sample/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { fetchActionForSkyrail } from './middleware/batching';
import { setDarkMode } from './slices/constants';
import { creditLogs, updateUserMeFromAndroid, watchHistory } from './slices/user';
import { bookmarkItem } from './slices/userFeed';

const { username } = fixtures.learners.subscribed;

function openHistory() {
  const { store, service } = createTestStore();
  return {
    store,
    service,
    list: () => watchHistory.select(store.getState(), username),
    load: (loadMore?: boolean) =>
      store.dispatch(loadMore ? watchHistory.loadMore(username) : watchHistory.load(username)),
  };
}

it('stops loading a list after a globally reported failure', async () => {
  const { store, service, load, list } = openHistory();
  service.faults.add({ response: 404, times: 1 });
  expect(await load()).toBeUndefined();
  expect(list()).toMatchObject({ isFetching: false, loaded: true, results: [] });
  expect(store.getState().error.api_error?.message).toMatch(/doesn't exist/);
  expect(await load()).toBeDefined();
});

it('clears state and pending requests when another learner signs in', async () => {
  const { store, service, load, list } = openHistory();
  await load();
  store.dispatch(setDarkMode(true));
  service.faults.add({ delay: 20 });
  const late = load(true);
  store.dispatch(updateUserMeFromAndroid({ uid: fixtures.learners.expired.uid }));
  expect(await late).toBeUndefined();
  expect(list().results).toEqual([]);
  expect(store.getState()).toMatchObject({
    explore: { followedObjectives: null },
    constants: { isDarkModeOn: true },
  });
});

it('doesn’t block a learner’s requests behind the previous learner’s stalled one', async () => {
  const { store, service } = createTestStore();
  const save = () =>
    store.dispatch(bookmarkItem(fixtures.courseWithOneItem.uid, STORY_TYPES.STORY_TYPE_COURSE));
  service.faults.add({ response: 'silent', times: 1 });
  save();
  startSampleHost({ uid: fixtures.learners.expired.uid });
  store.dispatch(updateUserMeFromAndroid({ uid: fixtures.learners.expired.uid }));
  expect(await save()).toBeDefined();
});

it('batches several lists into one request', async () => {
  const { store, service } = createTestStore();
  const lists = () => [watchHistory, creditLogs].map((list) => list.select(store.getState(), username));
  const missing = watchHistory.load('nobody');
  const batch = store.dispatch(
    fetchActionForSkyrail([watchHistory.load(username), missing, creditLogs.load(username)]),
  );
  expect(lists()).toMatchObject([{ isFetching: true }, { isFetching: true }]);
  expect(await batch).toBeDefined();
  expect(lists()).toMatchObject([{ pageCount: 1 }, { pageCount: 1 }]);
  expect(watchHistory.select(store.getState(), 'nobody')).toMatchObject({
    isFetching: false,
    loaded: true,
  });
  expect(service.requests[0]?.body).toMatchObject({
    requests: [
      { key: 'user/LOAD_WATCH_HISTORY', method: 'GET', url: `/v1/user/${username}/watch_history/` },
      { key: 'user/LOAD_WATCH_HISTORY_1' },
      { key: 'user/LOAD_CREDIT_LOGS' },
    ],
  });
});

it('ends loading for every list of a failed batch', async () => {
  const { store, service } = createTestStore();
  service.faults.add({ response: 500, times: 1 });
  await store.dispatch(fetchActionForSkyrail([watchHistory.load(username)]));
  expect(watchHistory.select(store.getState(), username)).toMatchObject({
    isFetching: false,
    loaded: true,
  });
});

it('reports a request that fails inside a batch', async () => {
  const { store, service } = createTestStore();
  service.faults.add({ path: 'credit_logs', response: 500 });
  await store.dispatch(fetchActionForSkyrail([watchHistory.load(username), creditLogs.load(username)]));
  expect(watchHistory.select(store.getState(), username).pageCount).toBe(1);
  expect(hostCalls.at(-1)?.args).toMatchObject([{ Payload: `v1/user/${username}/credit_logs/` }]);
});
