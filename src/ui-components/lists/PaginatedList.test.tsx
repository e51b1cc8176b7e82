/*
 * Tests how `PaginatedList` requests pages, recovers from failures and draws its rows. The first
 * tests mount it in `History`, connected to a test store and a fake service, and count the
 * requests that arrive. The later ones pass `paginate` by hand and re-render with a changed `next`
 * to play the part of an arriving page. In most of them the host event `loadNextPage` stands for
 * reaching the end of the list.
 */
import type Lesson from '@kovani/app/models/course/Lesson';
import type { PagedListsRootState } from '@kovani/app/store/lists/pagedList';
import type { Dispatch } from '@kovani/app/store/requestAction';
import { watchHistory } from '@kovani/app/store/slices/user';
import { sendHostEvent } from '@kovani/platform/host';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { Provider, useDispatch, useSelector } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { P } from '../primitives/texts';
import type { ListViewProps } from './listView';
import { PaginatedList } from './PaginatedList';
import { rowKeys } from './rowKeys';

const { username } = fixtures.learners.subscribed;

const selectHistory = (state: PagedListsRootState) => watchHistory.select(state, username);

const renderLesson = ({ title }: Lesson) => <P text={title} />;

/**
 * `isPulled` covers the whole refresh, because the list asks for the next page again when
 * `refreshing` falls back to false.
 */
function History() {
  const dispatch: Dispatch = useDispatch();
  const [isPulled, setPulled] = useState(false);
  const refresh = async () => {
    setPulled(true);
    await dispatch(watchHistory.refresh(username));
    setPulled(false);
  };
  return (
    <PaginatedList
      paginate={useSelector(selectHistory)}
      loadMore={() => dispatch(watchHistory.loadMore(username))}
      renderItem={renderLesson}
      useForceHandleEndListener
      refreshing={isPulled}
      onRefresh={refresh}
    />
  );
}

/** The learner's watch history, with its first page loaded unless the service fails. */
async function openHistory(firstStatus?: number) {
  const { store, service } = createTestStore();
  // Must be in place before the load below, whose request is the one meant to use it up.
  if (firstStatus) service.faults.add({ times: 1, response: firstStatus });
  const { container } = render(
    <Provider store={store}>
      <History />
    </Provider>,
  );
  const list = () => selectHistory(store.getState());
  const responseArrived = () => waitFor(() => expect(list().isFetching).toBe(false));
  // `void` keeps the promise from `act`, which therefore returns while the request is still
  // running; `responseArrived` then waits for its end.
  act(() => void store.dispatch(watchHistory.load(username)));
  await responseArrived();
  return {
    service,
    list,
    responseArrived,
    comeToEnd: () => act(() => sendHostEvent('loadNextPage')),
    pullDown() {
      const list = container.firstElementChild ?? container;
      fireEvent.mouseDown(list, { clientY: 0 });
      fireEvent.mouseMove(list, { clientY: 200 });
      fireEvent.mouseUp(list);
    },
  };
}

it('requests each page once', async () => {
  const { service, list, comeToEnd, responseArrived } = await openHistory();
  while (list().next) {
    comeToEnd();
    // The first event has set `isFetching`, so this one must not send a request.
    comeToEnd();
    expect(list().isFetching).toBe(true);
    await responseArrived();
  }
  // On the last page `next` is empty, so this event adds no request either.
  comeToEnd();
  expect(service.requests).toHaveLength(list().pageCount);
});

it('retries a failed page when the end is reached again, or on demand', async () => {
  const { service, list, comeToEnd, responseArrived } = await openHistory();
  service.faults.add({ times: 2, response: 404 });
  // The counts include the first page: request 2 fails, and so does request 3, which the second
  // event sends. The list doesn't repeat a failed page by itself, because `next` is still the one
  // whose end it has noted.
  for (const count of [2, 3]) {
    comeToEnd();
    await responseArrived();
    expect(screen.getByText("Couldn't load more")).toBeTruthy();
    expect(service.requests).toHaveLength(count);
  }
  fireEvent.click(screen.getByText('Try Again'));
  await responseArrived();
  expect(list().pageCount).toBe(2);
  expect(screen.queryByText('Try Again')).toBeNull();
});

it.each([
  ['succeeds', undefined],
  ['fails', 404],
])('requests the next page again if a refresh overtook it, whether it %s', async (_, status) => {
  const { service, list, comeToEnd, pullDown } = await openHistory();
  // The next page takes the first fault and the refresh the second, so the refresh ends about 99
  // ms earlier although it was sent later.
  service.faults.add({ times: 1, delay: 100 });
  service.faults.add({ times: 1, delay: 1, response: status });
  comeToEnd();
  pullDown();
  await waitFor(() => expect(list().pageCount).toBe(2));
  // The first page, the overtaken next page, the refresh, and the next page once more.
  expect(service.requests).toHaveLength(4);
  expect(screen.queryByText("Couldn't load more")).toBeNull();
});

it('offers to load a first page that failed', async () => {
  const { list, responseArrived } = await openHistory(404);
  // Without a loaded page the button calls `loadMore`, not `onRefresh`, so the store's `loadMore`
  // has to be able to fetch a first page too.
  fireEvent.click(await screen.findByText('Try Again'));
  await responseArrived();
  expect(list().pageCount).toBe(1);
  expect(screen.getAllByText(/Lesson/).length).toBeGreaterThan(1);
});

it('skips empty pages automatically, but stops after a failure', () => {
  const loadMore = vi.fn();
  const draw = (next: string | null, isFetching = false) => (
    <PaginatedList
      paginate={{ results: [], next, isFetching }}
      loadMore={loadMore}
      renderEmpty
      emptyMsg="No classes found"
    />
  );
  const { rerender } = render(draw('page/2'));
  rerender(draw('page/2', true));
  rerender(draw('page/3'));
  expect(loadMore.mock.calls).toEqual([[1], [2]]);
  // A fetch that ends with the same `next` is how a failed request looks to the list. It has
  // already asked for `page/3`, so it waits, however often it is drawn again.
  rerender(draw('page/3', true));
  rerender(draw('page/3'));
  rerender(draw('page/3'));
  expect(loadMore).toHaveBeenCalledTimes(2);
  // While `next` is set, a later page may still have rows, so the list doesn't call itself empty
  // yet.
  expect(screen.queryByText('No classes found')).toBeNull();
  rerender(draw(null));
  expect(screen.getByText('No classes found')).toBeTruthy();
});

it.each([0, 1])('asks before it skips more than a few pages that add nothing to %i rows', (rowCount) => {
  const loadMore = vi.fn();
  const results = Array.from({ length: rowCount }, (_, uid) => ({ uid }));
  const draw = (page: number) => (
    <PaginatedList
      paginate={{ results, next: `page/${page}` }}
      loadMore={loadMore}
      useForceHandleEndListener
      renderEmpty
    />
  );
  const { rerender } = render(draw(1));
  // With no rows the list has already made its first request on mounting, and ignores this event.
  // With one row it needs the event to start.
  act(() => sendHostEvent('loadNextPage'));
  for (let page = 2; page < 100; page += 1) rerender(draw(page));
  const { length } = loadMore.mock.calls;
  // It gives up at the fourth empty page in a row. That makes 3 requests from no rows, and 4 from
  // one row, where the request at the end of the list comes on top.
  expect(length).toBeLessThan(10);
  fireEvent.click(screen.getByText('Try Again'));
  rerender(draw(100));
  // One request comes from the button and one from the empty page 100, because a retry starts the
  // count of empty pages afresh.
  expect(loadMore).toHaveBeenCalledTimes(length + 2);
});

// The number of rows stays 1, but `days` changes, so the last row is no longer equal to the one at
// the previous request and the count of empty pages is reset. Each of the 8 events thus leads to
// one request.
it('doesn’t take a page for empty that continues the last row', () => {
  const loadMore = vi.fn();
  const draw = (days: number) => (
    <PaginatedList
      paginate={{ results: [{ days }], next: `page/${days}` }}
      loadMore={loadMore}
      useForceHandleEndListener
    />
  );
  const { rerender } = render(draw(10));
  for (let page = 2; page < 10; page += 1) {
    act(() => sendHostEvent('loadNextPage'));
    rerender(draw(10 * page));
  }
  expect(loadMore).toHaveBeenCalledTimes(8);
  expect(screen.queryByText('Try Again')).toBeNull();
});

// `rows` never changes, but `results` grows by one with each page, which resets the count of empty
// pages. The list therefore passes its limit of three: one request at the start and one for each
// of the pages 2 to 20 make 20.
it.each([0, 1])('goes on from %i rows through pages of which the owner shows none', (rowCount) => {
  const loadMore = vi.fn();
  const rows = Array.from({ length: rowCount }, (_, uid) => ({ uid }));
  const draw = (page: number) => (
    <PaginatedList
      paginate={{ results: Array.from({ length: page }, (_, uid) => ({ uid })), next: `page/${page}` }}
      rows={rows}
      loadMore={loadMore}
      useForceHandleEndListener
    />
  );
  const { rerender } = render(draw(1));
  act(() => sendHostEvent('loadNextPage'));
  for (let page = 2; page <= 20; page += 1) rerender(draw(page));
  expect(loadMore).toHaveBeenCalledTimes(20);
});

it('re-renders a row only when it or the extra data changes', () => {
  const rows = [{ uid: 'a' }, { uid: 'b' }, { uid: 'c' }];
  const renderItem = vi.fn(({ uid }: { uid: string }) => <P text={uid} />);
  const draw = (results: typeof rows, extraData?: string) => (
    <PaginatedList paginate={{ results }} renderItem={renderItem} extraData={extraData} />
  );
  // Empties the recorded calls as it reads them, so each check sees only the rows drawn since the
  // one before.
  const drawn = () => renderItem.mock.calls.splice(0).map(([{ uid }]) => uid);
  const { rerender } = render(draw(rows));
  expect(drawn()).toEqual(['a', 'b', 'c']);
  // The first two items are the same objects as before, in a new array, so only the third row has
  // changed.
  rerender(draw([...rows.slice(0, 2), { uid: 'd' }]));
  expect(drawn()).toEqual(['d']);
  rerender(draw(rows.slice(0, 2), 'chosen'));
  expect(drawn()).toEqual(['a', 'b']);
});

it('renders one screenful ahead at first, and more rows soon after, also without a scroll', async () => {
  vi.useFakeTimers();
  const windows: unknown[] = [];
  const ListView = ({ windowSize }: ListViewProps<unknown>) => {
    if (windows.at(-1) !== windowSize) windows.push(windowSize);
    return null;
  };
  const draw = (results: readonly unknown[]) => <PaginatedList paginate={{ results }} listView={ListView} />;
  const { rerender } = render(draw([]));
  // Time without rows must not count: the timer for the larger window starts with the first row,
  // so the list still has the small window 500 ms after that and changes at 1000 ms.
  await act(() => vi.advanceTimersByTimeAsync(5000));
  rerender(draw([{ uid: 'a' }]));
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(windows).toEqual([3]);
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(windows).toEqual([3, 16]);
  vi.useRealTimers();
});

// React needs distinct keys among siblings. For repeated or missing uids only the uniqueness is
// fixed here, not the form of the key, whereas a uid found through a dotted path is expected
// unchanged.
it('gives rows unique keys even if they share a uid or have none', () => {
  const rows = [{ uid: 'a' }, { uid: 'a' }, { uid: 7 }, {}, 'text'];
  expect(new Set(rowKeys(rows, 'uid')).size).toBe(rows.length);
  expect(rowKeys([{ topology: { uid: 'motion' } }], 'topology.uid')).toEqual(['motion']);
});
