import { type PaginatorRootState, selectList } from '@kovani/app/store/lists/paginatorState';
import type { Dispatch } from '@kovani/app/store/requestAction';
import { getWatchHistory } from '@kovani/app/store/slices/user';
import { sendHostEvent } from '@kovani/platform/host';
import { readPath, readText } from '@kovani/platform/read';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider, useDispatch, useSelector } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { P } from '../primitives/texts';
import { PaginatedList } from './PaginatedList';
import { rowKeys } from './rowKeys';

const { username } = landmarks.learners.subscribed;

const selectHistory = (state: PaginatorRootState) => selectList(state, 'watchHistory', username);

const renderLesson = (lesson: unknown) => <P text={readText(readPath(lesson, 'title'))} />;

function History() {
  const dispatch: Dispatch = useDispatch();
  return (
    <PaginatedList
      paginate={useSelector(selectHistory)}
      loadMore={() => dispatch(getWatchHistory(username, true))}
      renderItem={renderLesson}
      useForceHandleEndListener
    />
  );
}

/** The learner's watch history, with its first page loaded unless the service fails. */
async function openHistory(firstAnswer?: number) {
  const { store, service } = createTestStore();
  if (firstAnswer) service.faults.add({ times: 1, answer: firstAnswer });
  const { container } = render(
    <Provider store={store}>
      <History />
    </Provider>,
  );
  const list = () => selectHistory(store.getState());
  const answered = () => waitFor(() => expect(list().isFetching).toBe(false));
  act(() => void store.dispatch(getWatchHistory(username)));
  await answered();
  return {
    service,
    list,
    answered,
    comeToEnd: () => act(() => sendHostEvent('loadNextPage')),
    scroll: () => fireEvent.scroll(container.firstElementChild ?? container),
  };
}

it('requests each page once', async () => {
  const { service, list, comeToEnd, answered } = await openHistory();
  while (list().next) {
    comeToEnd();
    comeToEnd();
    expect(list().isFetching).toBe(true);
    await answered();
  }
  comeToEnd();
  expect(service.requests).toHaveLength(list().pageCount);
});

it('retries a failed page when the end is reached again, or on demand', async () => {
  const { service, list, comeToEnd, answered, scroll } = await openHistory();
  service.faults.add({ times: 2, answer: 404 });
  comeToEnd();
  await answered();
  comeToEnd();
  expect(service.requests).toHaveLength(2);

  scroll();
  comeToEnd();
  await answered();
  expect(service.requests).toHaveLength(3);

  fireEvent.click(await screen.findByText('Try Again'));
  await answered();
  expect(list().pageCount).toBe(2);
  expect(screen.queryByText('Try Again')).toBeNull();
});

it('offers to load a first page that failed', async () => {
  const { list, answered } = await openHistory(404);
  fireEvent.click(await screen.findByText('Try Again'));
  await answered();
  expect(list().pageCount).toBe(1);
  expect(screen.getAllByText(/Lesson/).length).toBeGreaterThan(1);
});

it('skips empty pages automatically, but stops after a failure', () => {
  const loadMore = vi.fn();
  const draw = (next: string | null, isFetching = false) => (
    <PaginatedList
      paginate={{ results: [], next, isFetching }}
      callNextOnEmpty
      loadMore={loadMore}
      renderEmpty
      emptyMsg="No classes found"
    />
  );
  const { rerender } = render(draw('page/2'));
  rerender(draw('page/2', true));
  rerender(draw('page/3'));
  expect(loadMore.mock.calls).toEqual([[1], [2]]);
  rerender(draw('page/3', true));
  rerender(draw('page/3'));
  rerender(draw('page/3'));
  expect(loadMore).toHaveBeenCalledTimes(2);
  expect(screen.queryByText('No classes found')).toBeNull();
  rerender(draw(null));
  expect(screen.getByText('No classes found')).toBeTruthy();
});

it('re-renders a row only when it or the extra data changes', () => {
  const rows = [{ uid: 'a' }, { uid: 'b' }, { uid: 'c' }];
  const renderItem = vi.fn(({ uid }: { uid: string }) => <P text={uid} />);
  const draw = (results: typeof rows, extraData?: string) => (
    <PaginatedList paginate={{ results }} renderItem={renderItem} extraData={extraData} />
  );
  const drawn = () => renderItem.mock.calls.splice(0).map(([{ uid }]) => uid);
  const { rerender } = render(draw(rows));
  expect(drawn()).toEqual(['a', 'b', 'c']);
  rerender(draw([...rows.slice(0, 2), { uid: 'd' }]));
  expect(drawn()).toEqual(['d']);
  rerender(draw(rows.slice(0, 2), 'chosen'));
  expect(drawn()).toEqual(['a', 'b']);
});

it('tells rows apart that share a uid or have none', () => {
  const rows = [{ uid: 'a' }, { uid: 'a' }, { uid: 7 }, {}, 'text'];
  expect(new Set(rowKeys(rows, 'uid')).size).toBe(rows.length);
  expect(rowKeys([{ topology: { uid: 'motion' } }], 'topology.uid')).toEqual(['motion']);
});
