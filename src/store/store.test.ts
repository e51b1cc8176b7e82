import { readRecords, readText } from '@kovani/platform/read';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { selectList } from './lists/paginatorState';
import { fetchActionForSkyrail } from './middleware/batching';
import { setDarkMode } from './slices/constants';
import { changeListItem, dropList } from './slices/paginator';
import { getCreditLogs, getWatchHistory, resetWatchHistory, updateUserMeFromAndroid } from './slices/user';

const { username } = landmarks.learners.subscribed;

function openHistory() {
  const { store, service } = createTestStore();
  const list = () => selectList(store.getState(), 'watchHistory', username);
  return {
    store,
    service,
    list,
    rows: () => readRecords(list().results),
    load: (loadMore?: boolean, refresh?: boolean) =>
      store.dispatch(getWatchHistory(username, loadMore, refresh)),
  };
}

it('loads a list page by page, and nothing after the last', async () => {
  const { service, load, list } = openHistory();
  const loading = load();
  expect(list().isFetching).toBe(true);
  expect((await loading)?.result).toMatchObject({ results: list().results });
  expect(load()).toBeNull();

  const more = load(true);
  expect(load(true)).toBeNull();
  await more;
  while (list().next) await load(true);
  expect(load(true)).toBeNull();
  expect(list().results).toHaveLength(list().total ?? 0);
  expect(service.requests).toHaveLength(list().pageCount);
});

it('keeps a list’s rows until a refresh has brought new ones', async () => {
  const { load, list, rows } = openHistory();
  await load();
  const firstPage = rows().map(({ uid }) => uid);
  await load(true);
  const refreshing = load(true, true);
  expect(rows().length).toBeGreaterThan(firstPage.length);
  await refreshing;
  expect(rows().map(({ uid }) => uid)).toEqual(firstPage);
  expect(list().pageCount).toBe(1);
});

it('stops loading a list after a globally reported failure', async () => {
  const { store, service, load, list } = openHistory();
  service.faults.add({ answer: 404, times: 1 });
  expect(await load()).toBeUndefined();
  expect(list()).toMatchObject({ isFetching: false, loaded: true, results: [] });
  expect(store.getState().error.api_error?.message).toMatch(/doesn't exist/);
  expect(await load()).toBeDefined();
});

it('drops a superseded response', async () => {
  const { store, service, load, list } = openHistory();
  service.faults.add({ delay: 20, times: 1 });
  const late = load();
  store.dispatch(resetWatchHistory(username));
  await late;
  expect(list().results).toEqual([]);
});

it('clears state and pending requests when another learner signs in', async () => {
  const { store, service, load, list } = openHistory();
  await load();
  store.dispatch(setDarkMode(true));
  service.faults.add({ delay: 20 });
  const late = load(true);
  store.dispatch(updateUserMeFromAndroid({ uid: landmarks.learners.expired.uid }));
  expect(await late).toBeUndefined();
  expect(list().results).toEqual([]);
  expect(store.getState()).toMatchObject({
    explore: { followedObjectives: null },
    constants: { isDarkModeOn: true },
  });
});

it('changes a row in every list of a name, and drops a list', async () => {
  const { store, load, list, rows } = openHistory();
  await load();
  const uid = readText(rows()[3]?.uid);
  store.dispatch(changeListItem('watchHistory', uid, (row) => ({ ...row, title: 'Changed' })));
  expect(rows().filter(({ title }) => title === 'Changed')).toMatchObject([{ uid }]);
  store.dispatch(dropList('watchHistory', username));
  expect(list()).toMatchObject({ loaded: false, results: [] });
});

it('batches several lists into one request', async () => {
  const { store, service } = createTestStore();
  const lists = () =>
    (['watchHistory', 'creditLogs'] as const).map((name) => selectList(store.getState(), name, username));
  const missing = getWatchHistory('nobody');
  const batch = store.dispatch(
    fetchActionForSkyrail([getWatchHistory(username), missing, getCreditLogs(username)]),
  );
  expect(lists()).toMatchObject([{ isFetching: true }, { isFetching: true }]);
  expect(await batch).toBeDefined();
  expect(lists()).toMatchObject([{ pageCount: 1 }, { pageCount: 1 }]);
  expect(selectList(store.getState(), 'watchHistory', 'nobody')).toMatchObject({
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

it('ends the loading of every list whose batch fails', async () => {
  const { store, service } = createTestStore();
  service.faults.add({ answer: 500, times: 1 });
  await store.dispatch(fetchActionForSkyrail([getWatchHistory(username)]));
  expect(selectList(store.getState(), 'watchHistory', username)).toMatchObject({
    isFetching: false,
    loaded: true,
  });
});

it('reports a request that the server fails inside a batch', async () => {
  const { store, service } = createTestStore();
  service.faults.add({ path: 'credit_logs', answer: 500 });
  await store.dispatch(fetchActionForSkyrail([getWatchHistory(username), getCreditLogs(username)]));
  expect(selectList(store.getState(), 'watchHistory', username).pageCount).toBe(1);
  expect(hostCalls.at(-1)?.args).toMatchObject([{ Payload: `v1/user/${username}/credit_logs/` }]);
});
