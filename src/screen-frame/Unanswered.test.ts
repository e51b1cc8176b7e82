import { followPath } from '@kovani/app/services/endpoints/profiles';
import { experimentActivationPath } from '@kovani/app/services/endpoints/user';
import { defineRequest } from '@kovani/app/store/defineRequest';
import { listReaders } from '@kovani/app/store/lists/listReaders';
import { listCourses, removeCourseFromThisList } from '@kovani/app/store/slices/lists';
import { followUser } from '@kovani/app/store/slices/profile';
import { addComment, storyComments } from '@kovani/app/store/slices/stories';
import { getTopologyNodeSelf, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { setupEventServerExperiment } from '@kovani/app/store/slices/user';
import {
  fetchBundleSubscriptionsForReferral,
  validateReferralAll,
  zelraLiveClasses,
} from '@kovani/app/store/slices/zelra';
import { bindForScreen, createScreenKey } from '@kovani/app/store/storeHelpers';
import { passTime } from '@kovani/sample/passTime';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Unanswered } from './Unanswered';

beforeEach(() => void vi.useFakeTimers());

const { uid } = fixtures.goal;

/** Only what was searched for last is shown. */
const search = defineRequest('test/SEARCH', { url: (text: string) => `v1/search/${text}/`, latest: true });

function openPage() {
  const { store, service } = createTestStore();
  const screenKey = createScreenKey('Page');
  const page = new Unanswered(store.dispatch, screenKey);
  let isFocused = true;
  const listeners: (() => void)[] = [];
  const subscriptions = page.start({
    isFocused: () => isFocused,
    addListener(_event, listener) {
      listeners.push(listener);
      return { remove() {} };
    },
  });
  const close = () => {
    for (const subscription of subscriptions) subscription.remove();
  };
  onTestFinished(close);
  return {
    ...bindForScreen(
      {
        search,
        load: getTopologyNodeSelf,
        loadList: listCourses.load,
        refreshList: listCourses.refresh,
        updateList: listCourses.update,
        loadComments: storyComments.load,
        addComment,
        loadClasses: zelraLiveClasses.loadMore,
        refreshClasses: zelraLiveClasses.refresh,
        removeCourse: removeCourseFromThisList,
        pricePlans: validateReferralAll,
        priceAddOns: fetchBundleSubscriptionsForReferral,
        joinExperiment: setupEventServerExperiment,
        follow: followUser,
      },
      store.dispatch,
      screenKey,
    ),
    page,
    service,
    store,
    close,
    hasAnswer: () => selectTopologyNode(store.getState(), uid) !== undefined,
    setFocused(next: boolean) {
      isFocused = next;
      if (next) for (const notify of listeners) notify();
    },
  };
}

it.each([
  ['lost', 1, true],
  [503, 2, true],
  [429, 1, true],
  ['html', 2, true],
  [403, 1, false],
  [404, 1, false],
] as const)('after %s, asks again: %s', async (response, times, asksAgain) => {
  const { load, service, hasAnswer, page } = openPage();
  const retry = vi.fn();
  page.onAnswer(retry);
  service.faults.add({ response, times });
  load(uid);
  await passTime(2000);
  expect(hasAnswer()).toBe(false);
  await passTime(8000);
  expect(hasAnswer()).toBe(asksAgain);
  await passTime(120_000);
  expect(retry).toHaveBeenCalledTimes(asksAgain ? 1 : 0);
  expect(service.requests).toHaveLength(asksAgain ? times + 1 : 1);
});

it('leaves it to the learner to try a discount code again', async () => {
  const { pricePlans, priceAddOns, service } = openPage();
  service.faults.add({ response: 429 });
  pricePlans('RUSH50', uid);
  priceAddOns('PLAN', 'RUSH50');
  await passTime(60_000);
  expect(service.requests).toHaveLength(2);
});

it('tries only once at a time while the service is down', async () => {
  const { load, service } = openPage();
  service.faults.add({ response: 503 });
  load(uid);
  await passTime(2000);
  const { length } = service.requests;
  await passTime(6000);
  expect([length, service.requests.length]).toEqual([2, 3]);
});

it('waits longer each time, up to a minute, and only while the page is in front', async () => {
  const { load, service, hasAnswer, setFocused, close } = openPage();
  service.faults.add({ response: 'lost' });
  load(uid);
  await passTime(10 * 60_000);
  const { length } = service.requests;
  expect(length).toBeGreaterThan(11);
  expect(length).toBeLessThan(24);
  setFocused(false);
  service.faults.clear();
  await passTime(10 * 60_000);
  expect(service.requests).toHaveLength(length);
  setFocused(true);
  await passTime(100);
  expect(hasAnswer()).toBe(true);

  service.faults.add({ response: 'lost' });
  load('other');
  await passTime(100);
  close();
  await passTime(60_000);
  expect(service.requests).toHaveLength(length + 2);
});

it('shows the store nothing but the answer, and no message twice', async () => {
  const { loadList, refreshList, service, store } = openPage();
  const list = () => listCourses.select(store.getState(), 'LST0000002');
  service.faults.add({ response: 'lost' });
  loadList('LST0000002');
  await passTime(100);
  expect(list()).toMatchObject({ failed: 'first', isFetching: false });
  const states = new Set([store.getState()]);
  store.subscribe(() => states.add(store.getState()));
  await passTime(60_000);
  expect(states.size).toBe(1);

  // What the learner has asked for meanwhile is newer.
  service.faults.clear();
  service.faults.add({ delay: 30_000, times: 1 });
  refreshList('LST0000002');
  await passTime(29_000);
  expect(list().isFetching).toBe(true);
  await passTime(2000);
  expect(list()).toMatchObject({ isFetching: false, pageCount: 1 });
});

it('keeps a comment that is sent while it asks again for the others', async () => {
  const { loadComments, addComment, service, store } = openPage();
  const storyId = 'STOKSCGY004';
  const texts = () => storyComments.select(store.getState(), storyId).results.map(({ text }) => text);
  service.faults.add({ path: 'comments', response: 'lost', times: 1 });
  loadComments(storyId);
  await passTime(100);
  service.faults.add({ path: 'comments', delay: 20_000, times: 1 });
  await passTime(18_000);
  addComment({ storyId, text: 'When is the next class?', author: undefined });
  // Once the answer from before the comment has come, it asks again at once.
  await passTime(9000);
  expect(texts()).toContain('When is the next class?');
  expect(texts().length).toBeGreaterThan(1);
});

it('waits neither for a request that changes nothing nor for an optimistic update', async () => {
  const { load, joinExperiment, follow, service, hasAnswer } = openPage();
  const { username } = fixtures.educator;
  for (const path of [experimentActivationPath({}), followPath(username)])
    service.faults.add({ path, delay: 25_000 });
  service.faults.add({ response: 'lost', times: 1 });
  load(uid);
  joinExperiment('EXPERIMENT');
  follow({ username, isFollowing: true, isEducator: true });
  await passTime(10_000);
  expect(hasAnswer()).toBe(true);
});

it('keeps the place of who reads on after a refresh that failed', async () => {
  const { loadClasses, refreshClasses, service, store } = openPage();
  const list = () => zelraLiveClasses.select(store.getState());
  for (const _page of [1, 2]) {
    loadClasses();
    await passTime(100);
  }
  const { length } = list().results;
  service.faults.add({ response: 'lost', times: 1 });
  refreshClasses();
  await passTime(100);
  const reader = { listId: list().id };
  listReaders.add(reader);
  onTestFinished(() => void listReaders.delete(reader));
  await passTime(10_000);
  expect(list()).toMatchObject({ failed: undefined, results: { length } });
});

it.each([
  ['while', 17_000],
  ['before', 3000],
])('brings back nothing that the learner removes %s it asks again', async (_, time) => {
  const { loadList, refreshList, removeCourse, service, store } = openPage();
  const uids = () => listCourses.select(store.getState(), 'LST00000011').results.map((course) => course.uid);
  loadList('LST00000011');
  await passTime(100);
  const [removed = '', ...others] = uids();
  service.faults.add({ response: 'lost', times: 1 });
  refreshList('LST00000011');
  await passTime(100);
  // The first of the two requests takes so long that the list is read while it still holds the course.
  service.faults.add({ delay: 20_000, times: 1 });
  await passTime(time);
  removeCourse('LST00000011', removed);
  await passTime(100);
  expect(uids()).toEqual(others);
  await passTime(60_000);
  expect(uids()).toEqual(others);
});

it('has nobody take an answer from before a change', async () => {
  const { loadList, updateList, removeCourse, load, page, service, store } = openPage();
  const uids = () => listCourses.select(store.getState(), 'LST00000011').results.map((course) => course.uid);
  loadList('LST00000011');
  await passTime(100);
  const [removed = '', ...others] = uids();
  service.faults.add({ response: 'lost', times: 2 });
  updateList('LST00000011');
  load(uid);
  page.onAnswer(() => void updateList('LST00000011'));
  await passTime(100);
  service.faults.add({ path: uid, delay: 20_000, times: 1 });
  await passTime(10_000);
  removeCourse('LST00000011', removed);
  await passTime(18_000);
  expect(uids()).toEqual(others);
});

it.each([
  ['before', 'lost'],
  ['after', 500],
] as const)('doesn’t ask again for what was superseded %s it failed', async (moment, response) => {
  const { search, service } = openPage();
  service.faults.add({ path: 'search/opt/', response });
  search('opt');
  if (moment === 'after') await passTime(2000);
  search('optics');
  await passTime(10_000);
  const { length } = service.requests;
  await passTime(60_000);
  const later = service.requests.slice(length).map(({ url }) => url);
  expect(later.filter((url) => url.includes('search/opt/'))).toEqual([]);
});

it('tells once why a page failed that tries again as a whole', async () => {
  const { load, page, service, store } = openPage();
  const messages = new Set<unknown>();
  store.subscribe(() => messages.add(store.getState().error.api_error));
  service.faults.add({ response: 503 });
  page.onAnswer(() => void load('other'));
  load(uid);
  await passTime(3000);
  service.faults.clear();
  service.faults.add({ path: 'other', response: 503 });
  await passTime(60_000);
  expect(service.requests.some(({ url }) => url.includes('other'))).toBe(true);
  expect([...messages].filter(Boolean)).toHaveLength(1);
});

it('has whoever tries again take what has just come, and no older answer', async () => {
  const { load, page, service } = openPage();
  const outcomes: unknown[] = [];
  page.onAnswer(async () => outcomes.push((await load(uid))?.data));
  service.faults.add({ response: 'lost', times: 1 });
  load(uid);
  await passTime(10_000);
  expect([outcomes, service.requests.length]).toEqual([[expect.objectContaining({ uid })], 2]);
  await load(uid);
  expect(service.requests).toHaveLength(3);
});
