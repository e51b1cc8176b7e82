import { zelraWatchHistory } from '@kovani/app/store/slices/zelra';
import { sendHostEvent } from '@kovani/platform/host';
import { learners } from '@kovani/sample/service/world/learners';
import { tap } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { dayHeading } from './historyDays';
import { courseRoutes } from './routes';

async function openHistory(...preset: Parameters<typeof createTestStore>) {
  const { ZelraWatchHistory = emptyPage } = courseRoutes;
  return openTestApp({ ZelraWatchHistory, LiveClass: emptyPage }, createTestStore(...preset));
}

it('opens a class in the player', async () => {
  const { open, openRoutes } = await openHistory();
  await open('ZelraWatchHistory');
  const [latest] = await screen.findAllByText(/^Lesson \d+/);
  tap(latest);
  await expect.poll(openRoutes).toEqual(['Main', 'ZelraWatchHistory', 'LiveClass']);
});

it('shows the empty state only after a successful response, and reloads on pull to refresh', async () => {
  const { open, service } = await openHistory({ learner: 'new' });
  service.faults.add({ path: 'watch_history', response: 500 });
  await open('ZelraWatchHistory');
  const retry = await screen.findByText('Try Again');
  service.faults.clear();
  fireEvent.click(retry);
  expect(await screen.findByText('No Watch History')).toBeTruthy();
  const asked = service.requests.length;
  act(() => sendHostEvent('onRefreshTriggered'));
  await expect.poll(() => service.requests.length).toBe(asked + 1);
});

it.each([
  ['keeps the earlier viewing of a class that was watched again', 'Lesson', 2],
  ['moves a test up that was taken again', 'Quiz', 1],
])('%s', async (_, kind, count) => {
  const { store, service } = createTestStore();
  const [learner] = learners;
  const watched = () => zelraWatchHistory.select(store.getState());
  await store.dispatch(zelraWatchHistory.load());
  const again = watched().results.findLast(({ type }) => type === kind)?.uid ?? '';
  if (learner) service.world.stateOf(learner).watchedToday.set(again, 60);
  await store.dispatch(zelraWatchHistory.refresh());
  await store.dispatch(zelraWatchHistory.loadMore());
  expect(
    watched()
      .results.slice(0, 2)
      .map(({ uid }) => uid),
  ).toContain(again);
  expect(watched().results.filter(({ uid }) => uid === again)).toHaveLength(count);
});

it('puts a heading above the first entry of each day', () => {
  const entry = (daysAgo: number) => ({ date: new Date(Date.now() - daysAgo * 86_400_000).toISOString() });
  const entries = [entry(0), entry(0), entry(1), entry(-1)];
  const headings = entries.map((each, index) => dayHeading(each, entries[index - 1]));
  expect(headings).toEqual(['Today', undefined, 'Yesterday', 'Tomorrow']);
  expect(dayHeading({ date: '2020-03-14' }, entry(0))).toBe('14 March');
});
