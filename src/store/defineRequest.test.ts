import { CODES } from '@kovani/app/theme/tokens/codes';
import { readRecord, readText } from '@kovani/platform/read';
import { expect, expectTypeOf, it, onTestFinished, vi } from 'vitest';
import { defineAction, defineRequest } from './defineRequest';
import { listReaders } from './lists/listReaders';
import { mapRows, pagedList, showNewerRows } from './lists/pagedList';
import { fetchActionForSkyrail } from './middleware/batching';
import { getMyRank, selectQuizResults } from './slices/liveQuiz';
import { reducerOf } from './sliceTools';
import { createAppStore } from './store';

/** A store whose requests stay open until the test responds to them, by index. */
function setUp() {
  const requests: { url: string; resolve: (response: Response) => void }[] = [];
  const store = createAppStore({
    fetch: (url) => new Promise((resolve) => requests.push({ url: String(url), resolve })),
  });
  async function respond(index: number, body: unknown, outcome: unknown, status = 200) {
    await vi.waitUntil(() => requests[index], { interval: 1 });
    requests[index]?.resolve(Response.json(body, { status }));
    await outcome;
  }
  return { ...store, requests, respond };
}

const rename = defineRequest('test/RENAME', {
  url: ({ uid }: { uid: string; name: string }) => `v1/topics/${uid}/`,
  body: ({ name }) => ({ name }),
  confirm: 'unnecessary',
  read: (response) => readText(readRecord(response).name),
  optimistic: ({ uid, name }) => ({ subject: uid, value: name, previous: 'old' }),
});
const remove = defineAction<{ uid: string }>('test/REMOVE');

const topics = pagedList({
  name: 'testTopics',
  request: 'test/LOAD_TOPICS',
  url: (goalUid: string) => `v1/goals/${goalUid}/topics/`,
  readRow: (row) =>
    row.uid
      ? { uid: readText(row.uid), name: readText(row.name), dataKey: readText(row[CODES.DEFAULT_DATA_KEY]) }
      : undefined,
  readExtra: ({ heading }) => readText(heading),
}).updateOn({
  ...rename.on({
    optimistic: (list, { uid }, name) => mapRows(list, (row) => (row.uid === uid ? { ...row, name } : row)),
  }),
  ...remove.on((list, { uid }) => mapRows(list, (row) => (row.uid === uid ? undefined : row))),
});

const page = (uids: string[], next: string | null = null) => ({
  results: uids.map((uid) => ({ uid, name: 'old' })),
  next,
});

it('loads parsed rows page by page, each page once', async () => {
  const { dispatch, getState, requests, respond } = setUp();
  const first = dispatch(topics.load('G'));
  expect(dispatch(topics.loadMore('G'))).toBeNull();
  await respond(0, { ...page(['a', ''], 'v1/page2/'), heading: 'Optics', count: 2 }, first);
  expect(dispatch(topics.load('G'))).toBeNull();
  await respond(1, {}, dispatch(topics.loadMore('G')), 400);
  await respond(2, page(['b']), dispatch(topics.loadMore('G')));
  expect(requests[2]?.url).toContain('v1/page2/');
  expect(dispatch(topics.loadMore('G'))).toBeNull();

  const list = topics.select(getState(), 'G');
  expect(list).toMatchObject({ results: [{ uid: 'a' }, { uid: 'b' }], extra: 'Optics', total: 2 });
  expect(list.results[0]?.dataKey).not.toBe('');
  expect(topics.select(getState(), 'other').loaded).toBe(false);
  dispatch(remove({ uid: 'absent' }));
  expect(topics.select(getState(), 'G')).toBe(list);
});

it('replaces an old list quietly', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { dispatch, getState, requests, respond } = setUp();
  const uids = () => topics.select(getState(), 'G').results.map(({ uid }) => uid);
  const open = () => dispatch(topics.load('G'));
  const advanceClock = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);
  await respond(0, page(['a', 'b'], 'v1/page2/'), open());
  await respond(1, page(['c']), dispatch(topics.loadMore('G')));
  advanceClock(1);
  expect([open(), requests.length]).toEqual([null, 2]);

  advanceClock(5);
  expect([open(), open()]).toEqual([null, null]);
  expect(topics.select(getState(), 'G').isFetching).toBe(false);
  await respond(2, {}, undefined, 404);
  await expect.poll(() => open() ?? requests.length).toBe(4);
  expect([uids(), getState().error.api_error]).toEqual([['a', 'b', 'c'], null]);
  await respond(3, page(['new', 'c', 'a'], 'v1/page2/'), undefined);
  await expect.poll(uids).toEqual(['new', 'c', 'a']);
  await respond(4, page(['new', 'a']), dispatch(topics.update('G')));
  expect(uids()).toEqual(['new', 'a']);
});

it.each([
  [1, 2],
  [2, 1],
])('updates an old list while its next page is loading (responses in the order %i, %i)', async (...order) => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { dispatch, getState, requests, respond } = setUp();
  const list = () => topics.select(getState(), 'G');
  await respond(0, page(['a', 'b'], 'v1/page2/'), dispatch(topics.load('G')));
  vi.setSystemTime(Date.now() + 3_600_000);
  dispatch(topics.load('G'));
  dispatch(topics.loadMore('G'));
  expect(requests).toHaveLength(3);
  const pages = [page([]), page(['new', 'a'], 'v1/page2/'), page(['c'])];
  for (const index of order) {
    await respond(index, pages[index], undefined);
    await new Promise((resolve) => setTimeout(resolve));
  }
  // It waits as long as somebody waits for the next page.
  dispatch(showNewerRows(list().id));
  expect(list().results.map(({ uid }) => uid)).toEqual(['new', 'a']);
  expect(list()).toMatchObject({ isFetching: false, next: 'v1/page2/' });
});

it('keeps the rows in place while somebody reads them, until the newer ones are wanted', async () => {
  const { dispatch, getState, respond } = setUp();
  const list = () => topics.select(getState(), 'G');
  const uids = () => list().results.map(({ uid }) => uid);
  await respond(0, page(['a', 'b'], 'v1/page2/'), dispatch(topics.load('G')));
  await respond(1, page(['c'], 'v1/page3/'), dispatch(topics.loadMore('G')));
  const reader = { listId: list().id };
  listReaders.add(reader);
  onTestFinished(() => void listReaders.delete(reader));

  const renamed = { results: [{ uid: 'b', name: 'new' }, { uid: 'a' }], next: null };
  await respond(2, renamed, dispatch(topics.update('G')));
  expect(list().results.map(({ uid, name }) => `${uid} ${name}`)).toEqual(['a ', 'b new', 'c old']);
  await respond(3, page(['x', 'y'], 'v1/page2/'), dispatch(topics.update('G')));
  expect(uids()).toEqual(['a', 'b', 'c']);
  // The newer posts have pushed the last row to the next page.
  await respond(4, page(['b', 'c', 'd']), dispatch(topics.loadMore('G')));
  expect(uids()).toEqual(['a', 'b', 'c', 'd']);
  dispatch(showNewerRows(list().id));
  expect(uids()).toEqual(['x', 'y']);
  expect(list()).toMatchObject({ next: 'v1/page2/', newer: undefined });
});

it.each([
  ['continues after the last row', ['x', 'd'], 'a b c x d'],
  ['repeats the last row', ['c', 'd'], 'a b c d'],
  ['lies in the list, as a page of newer rows has pushed it down', ['a', 'b'], 'a b c'],
  ['begins with newer rows', ['new', 'a', 'b'], 'a b c new'],
])('adds a next page that %s', async (_case, next, expected) => {
  const { dispatch, getState, respond } = setUp();
  await respond(0, page(['a', 'b', 'c'], 'v1/page2/'), dispatch(topics.load('G')));
  await respond(1, page(next), dispatch(topics.loadMore('G')));
  expect(topics.select(getState(), 'G').results.map(({ uid }) => uid)).toEqual(expected.split(' '));
});

it('leaves out the next page of a list that has been replaced meanwhile', async () => {
  const { dispatch, getState, respond } = setUp();
  await respond(0, page(['a', 'b'], 'v1/after/b/'), dispatch(topics.load('G')));
  const update = dispatch(topics.update('G'));
  const late = dispatch(topics.loadMore('G'));
  await respond(1, page(['x', 'y'], 'v1/after/y/'), update);
  dispatch(showNewerRows(topics.select(getState(), 'G').id));
  await respond(2, page(['c']), late);
  const list = topics.select(getState(), 'G');
  expect(list).toMatchObject({
    results: [{ uid: 'x' }, { uid: 'y' }],
    next: 'v1/after/y/',
    isFetching: false,
  });
});

it.each(['update', 'refresh'] as const)('keeps what has changed since an %s was requested', async (kind) => {
  const { dispatch, getState, respond } = setUp();
  const rows = () => topics.select(getState(), 'G').results.map(({ uid, name }) => `${uid} ${name}`);
  await respond(0, page(['a', 'b', 'c']), dispatch(topics.load('G')));
  const late = dispatch(topics[kind]('G'));
  const renaming = dispatch(rename({ uid: 'b', name: 'new' }));
  dispatch(remove({ uid: 'c' }));
  await respond(1, page(['new', 'a', 'b', 'c']), late);
  expect(rows()).toEqual(['new old', 'a old', 'b new']);
  await respond(2, { name: 'new' }, renaming);
  await respond(3, page(['b', 'c']), dispatch(topics[kind]('G')));
  expect(rows()).toEqual(['b old', 'c old']);
});

it('updates all rows of a list whose page may show only later ones', async () => {
  const classes = pagedList({
    name: 'testClasses',
    request: 'test/LOAD_CLASSES',
    url: () => 'v1/classes/',
    readRow: ({ uid }) => ({ uid }),
    updatesAllRows: true,
  });
  const { dispatch, getState, requests, respond } = setUp();
  await respond(0, page(['a', 'b'], 'v1/page2/'), dispatch(classes.load()));
  await respond(1, page(['c', 'd'], 'v1/page3/'), dispatch(classes.loadMore()));
  const update = dispatch(classes.update());
  await respond(2, page(['b', 'c'], 'v1/page2/'), undefined);
  await respond(3, page(['d', 'e'], 'v1/page3/'), update);
  const list = classes.select(getState());
  expect([list.results.map(({ uid }) => uid).join(), list.next]).toEqual(['b,c,d,e', 'v1/page3/']);
  expect(requests).toHaveLength(4);
  const last = dispatch(classes.update());
  await respond(4, page(['c'], 'v1/page2/'), undefined);
  await respond(5, page([], 'v1/page2/'), last);
  expect(classes.select(getState()).results).toEqual([{ uid: 'c' }]);
});

it('loads the first page that has rows', async () => {
  const { dispatch, getState, respond } = setUp();
  const load = dispatch(topics.load('G'));
  await respond(0, { ...page([], 'v1/page2/'), heading: 'Optics' }, undefined);
  await respond(1, page([''], 'v1/page3/'), undefined);
  await respond(2, page(['a'], 'v1/page4/'), load);
  expect(topics.select(getState(), 'G')).toMatchObject({
    results: [{ uid: 'a' }],
    next: 'v1/page4/',
    extra: 'Optics',
  });
});

it('fails without the rows that it asked for, also if there are more pages', async () => {
  const { dispatch, getState, requests, respond } = setUp();
  await respond(0, { next: 'v1/page2/' }, dispatch(topics.load('G')));
  expect(topics.select(getState(), 'G').failed).toBeDefined();
  expect(requests).toHaveLength(1);
});

it.each([200, 404])('ignores a superseded response with status %i', async (status) => {
  const { dispatch, getState, respond } = setUp();
  await respond(0, page(['a'], 'v1/page2/'), dispatch(topics.load('G')));
  const more = dispatch(topics.loadMore('G'));
  const refresh = dispatch(topics.refresh('G'));
  await respond(1, page(['late']), more, status);
  expect(topics.select(getState(), 'G')).toMatchObject({ results: [{ uid: 'a' }], isFetching: true });
  expect(getState().error.api_error).toBeNull();
  await respond(2, page(['new']), refresh);
  expect(topics.select(getState(), 'G')).toMatchObject({ results: [{ uid: 'new' }], pageCount: 1 });
});

it.each([
  [0, 1],
  [1, 0],
])('shows the newest rank that has come (responses in the order %i, %i)', async (...order) => {
  const { dispatch, getState, respond } = setUp();
  const sent = [dispatch(getMyRank('Q')), dispatch(getMyRank('Q'))];
  const shown: unknown[] = [];
  for (const index of order) {
    await respond(index, { rank: index, score: 0 }, sent[index]);
    shown.push(selectQuizResults(getState(), 'Q').userRank?.rank);
  }
  expect(shown).toEqual([order[0], 1]);
});

it('keeps a list empty if it is reset while loading', async () => {
  const { dispatch, getState, respond } = setUp();
  const load = dispatch(topics.load('G'));
  dispatch(topics.reset('G'));
  await respond(0, page(['a']), load);
  expect(topics.select(getState(), 'G')).toMatchObject({ results: [], loaded: false });
});

it('parses a list that was requested in a batch', async () => {
  const { dispatch, getState, respond } = setUp();
  const response = { 'test/LOAD_TOPICS': { StatusCode: 200, ResponseBody: JSON.stringify(page(['a'])) } };
  await respond(0, response, dispatch(fetchActionForSkyrail([topics.load('G')])));
  expect(topics.select(getState(), 'G').results).toMatchObject([{ uid: 'a' }]);
});

it('shows an optimistic change, rolls it back on failure, and gives the caller the parsed response', async () => {
  const { dispatch, getState, respond } = setUp();
  const name = () => topics.select(getState(), 'G').results[0]?.name;
  await respond(0, page(['a']), dispatch(topics.load('G')));
  const refused = dispatch(rename({ uid: 'a', name: 'new' }));
  expect(name()).toBe('new');
  await respond(1, {}, refused, 400);
  expect(name()).toBe('old');

  const accepted = dispatch(rename({ uid: 'a', name: 'new' }));
  await respond(2, { name: 'New' }, accepted);
  expect((await accepted)?.data).toBe('New');
  expectTypeOf((await accepted)?.data).toEqualTypeOf<string | undefined>();
});

const enrol = defineRequest('test/ENROL', {
  url: () => 'v1/enrol/',
  body: (enrolment: { uid: string; language: number }) => enrolment,
  read: (response) => readText(readRecord(response).session),
  isOneTime: true,
  quiet: true,
  async confirm(get, { uid }) {
    const { session } = readRecord(await get(`v1/tests/${uid}/`));
    return session ? { session } : undefined;
  },
});

// Each step is a request and how it ends: with a status and a session, or without a response. Each outcome is the method
// of the request that confirmed the write, and the session.
it.each<[string, readonly string[], readonly (string | undefined)[]]>([
  ['that happened, and is then made again', ['post lost', 'get 200 S', 'post 200 T'], ['get S', 'post T']],
  ['that a gateway gave up on', ['post 504', 'get 200 S'], ['get S']],
  ['that never arrived', ['post lost', 'get 200', 'get 200', 'post 200 S'], [undefined, 'post S']],
  ['that a slow server made later', ['post 504', 'get 200', 'get 200 S'], [undefined, 'get S']],
  ['that could not be checked at first', ['post lost', 'get lost', 'get 200 S'], [undefined, 'get S']],
  [
    'whose lost response a check has made up for',
    ['post lost', 'get 200', 'get 200 S', 'post 200 T'],
    [undefined, 'get S', 'post T'],
  ],
  ['that was refused', ['post 400', 'post 200 S'], [undefined, 'post S']],
  ['that it confirmed without a word', ['post empty', 'get 200 S', 'post 200 T'], ['post S', 'post T']],
])('asks the server about a write %s', async (_, steps, outcomes) => {
  const left = [...steps];
  const { dispatch } = createAppStore({
    async fetch(_url, { method = 'get' } = {}) {
      const [expected, status, session] = left.shift()?.split(' ') ?? [];
      expect(method.toLowerCase()).toBe(expected);
      if (status === 'lost') throw new TypeError('Network request failed');
      if (status === 'empty') return new Response('');
      return Response.json(session ? { session } : {}, { status: Number(status) });
    },
  });
  for (const [language, outcome] of outcomes.entries()) {
    const answer = await dispatch(enrol({ uid: 'T', language }));
    expect(answer && `${answer.method} ${answer.data}`).toBe(outcome);
  }
  expect(left).toEqual([]);
});

it('refuses a second list with the same name', () => {
  const twin = { name: 'testTopics', request: 'test/OTHER', url: () => '', readRow: () => 1 };
  expect(() => pagedList(twin)).toThrow('"testTopics" (test/OTHER) clashes');
});

// Checked by the compiler; never run.
export function mistakes({ getState }: ReturnType<typeof setUp>) {
  const fetchGoal = defineRequest('test/FETCH_GOAL', {
    url: ({ goalUid }: { goalUid: string }) => goalUid,
    read: () => ({ name: '' }),
  });
  reducerOf<{ name: string }>(
    { name: '' },
    {
      // @ts-expect-error misspelt parameter
      ...fetchGoal.on({ request: (_state, { goalUId }) => ({ name: goalUId }) }),
      // @ts-expect-error field that `read` does not return
      ...fetchGoal.on({ success: (_state, _params, goal) => ({ name: goal.title }) }),
      // @ts-expect-error wrong state
      ...fetchGoal.on({ failure: (_state, _params, { status }) => ({ name: status }) }),
      // @ts-expect-error the request is not optimistic
      ...fetchGoal.on({ optimistic: () => ({ name: '' }) }),
      // @ts-expect-error misspelt parameter of a plain action
      ...remove.on((_state, { uId }) => ({ name: uId })),
    },
  );
  // @ts-expect-error a write that says nothing about a repeat
  defineRequest('test/ADD_GOAL', { url: () => 'v1/goals/', body: (goalUid: string) => ({ goalUid }) });
  // @ts-expect-error the same without a body
  defineRequest('test/JOIN_GOAL', { url: (goalUid: string) => goalUid, method: 'post' });
  // @ts-expect-error misspelt argument
  fetchGoal({ goalUId: 'G' });
  // @ts-expect-error missing list argument
  topics.load();
  // @ts-expect-error field that `readRow` does not return
  topics.select(getState(), 'G').results[0]?.title;
}
