import Programme from '@kovani/app/models/course/Programme';
import { readPracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import { selectCurrentGoal, setCurrentGoalProps } from '@kovani/app/store/slices/user';
import { sendHostEvent } from '@kovani/platform/host';
import { landmarks } from '@kovani/sample/service';
import { tap, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { testsTabRoutes } from './routes';
import { type TabFacts, tabSections } from './tabSections';

const series = (...uids: string[]) => uids.map((uid) => new Programme({ uid }));
const suggestions = (...uids: string[]) => uids.map((uid) => readPracticeSuggestion({ uid }));
const noPlan = { isSubscribed: false, needsPlan: true };

it.each<[Partial<TabFacts>, string]>([
  [{}, 'a b c'],
  [noPlan, 'TOP_BANNER a b GET_SUBSCRIPTION_CARD c'],
  [{ ...noPlan, series: series('a') }, 'TOP_BANNER a GET_SUBSCRIPTION_CARD'],
  [{ needsPlan: true }, 'a b GET_SUBSCRIPTION_CARD c'],
  [{ series: [], isEmpty: true }, 'EMPTY_TEST_SERIES_VIEW'],
  [{ hasPractice: true }, 'TOUCH_POINTS_GROUP row practice'],
  [{ hasPractice: true, suggestions: suggestions('p') }, 'TOUCH_POINTS_GROUP row'],
  [{ hasContests: true }, 'TOUCH_POINTS_GROUP UPCOMING_CONTEST_SECTION a b c'],
  [{ ...noPlan, hasPractice: true }, 'TOP_BANNER TOUCH_POINTS_GROUP row GET_SUBSCRIPTION_CARD'],
])('orders the tab for %j', (facts, order) => {
  const usual = { hasPractice: false, isSubscribed: true, needsPlan: false, isEmpty: false };
  const sections = tabSections({
    ...usual,
    series: series('a', 'b', 'c'),
    suggestions: suggestions('p', 'q'),
    ...facts,
  });
  expect(sections.map(({ uid }) => uid).join(' ')).toBe(order);
});

it('reloads when the host asks for a refresh', async () => {
  const { open, service } = await openTestApp(testsTabRoutes);
  const loads = () => service.requests.filter(({ address }) => address.includes('subscription/test_series'));
  await open('TestsTabScreen');
  await screen.findByText('Practice next');
  const before = loads().length;
  act(() => sendHostEvent('onRefreshTriggered', undefined));
  await expect.poll(() => loads().length).toBeGreaterThan(before);
});

it('recovers from a failed load, and leads to the full list', async () => {
  const { open, service, openRoutes } = await openTestApp(testsTabRoutes);
  service.faults.add({ path: 'subscription/test_series', answer: 400, times: 1 });
  await open('TestsTabScreen');
  await tapText('Try Again');
  await screen.findByText('Practice next');
  await tapText('Tests');
  await screen.findByText('Upcoming');
  expect(openRoutes().at(-1)).toBe('ZelraTestSeriesList');
  screen.getByRole('heading', { name: 'Test Series' });
  screen.getByRole('button', { name: 'Search' });
});

it.each([
  [true, 'VIEW TESTS', 'Locked'],
  [false, 'Locked', 'VIEW TESTS'],
])(
  'without a plan, links the row’s cards and locks full-width ones (practice: %s)',
  async (isPracticeAvailable, shown, absent) => {
    const app = createTestStore({ learner: 'expired' });
    const goal = selectCurrentGoal(app.store.getState());
    if (goal) app.store.dispatch(setCurrentGoalProps({ ...goal, isPracticeAvailable }));
    const { open } = await openTestApp(testsTabRoutes, app);
    await open('TestsTabScreen');
    await screen.findAllByRole('button', { name: new RegExp(shown) });
    expect(screen.queryByRole('button', { name: new RegExp(absent) })).toBeNull();
  },
);

it('says that a goal without tests has none, and no more', async () => {
  const app = createTestStore();
  const goal = selectCurrentGoal(app.store.getState());
  const changes = { uid: 'CODER', name: 'Learn to Code', isPracticeAvailable: false };
  if (goal) app.store.dispatch(setCurrentGoalProps({ ...goal, ...changes, isContestFeatureEnabled: true }));
  const { open } = await openTestApp(testsTabRoutes, app);
  await open('TestsTabScreen');
  await screen.findByText('Tests are not available in Learn to Code yet');
  expect(screen.queryByText('Practice')).toBeNull();
});

it('shows an enrolment at once, and takes it back when it is refused', async () => {
  const { open, service, store } = await openTestApp(testsTabRoutes);
  await open('ZelraTestSeriesList', { goalId: landmarks.goal.uid });
  const enrolled = () => screen.queryAllByLabelText('Unenroll').length;
  const message = () => store.getState().error.api_error?.message;
  const leave = async () => {
    tap((await screen.findAllByLabelText('Unenroll'))[0]);
    await tapText(/^Unenroll$/i);
  };
  await screen.findAllByLabelText('Unenroll');
  const before = enrolled();

  service.faults.add({ path: '/save/', answer: 400, times: 1 });
  await leave();
  expect(enrolled()).toBe(before - 1);
  await expect.poll(message).toBe('This failure was asked for');
  expect(enrolled()).toBe(before);
  await leave();
  await expect.poll(enrolled).toBe(before - 1);
});

it('never shows the statistics of another series', async () => {
  const app = createTestStore();
  const { open } = await openTestApp(testsTabRoutes, app);
  await open('TestSeriesStatsScreen', { uid: 'TSR0000001' });
  await screen.findByText('Last 5 tests');
  screen.getByText('72m');
  app.service.faults.add({ path: 'TSR0000003', answer: 400 });
  await open('TestSeriesStatsScreen', { uid: 'TSR0000003' });
  await screen.findByText('Try Again');
});
