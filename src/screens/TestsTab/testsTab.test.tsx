import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import Programme from '@kovani/app/models/course/Programme';
import { readPracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import { back } from '@kovani/app/router/actions';
import {
  selectCurrentGoal,
  setCurrentGoalProps,
  setLaunchAccessControl,
} from '@kovani/app/store/slices/user';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { sendHostEvent } from '@kovani/platform/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { tap, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { testsTabRoutes } from './routes';
import { TestSeriesCard } from './TestSeriesCard';
import { type TabFacts, tabSections } from './tabSections';

const series = (...uids: string[]) => uids.map((uid) => new Programme({ uid }));
const suggestions = (...uids: string[]) => uids.map((uid) => readPracticeSuggestion({ uid }));

it.each<[Partial<TabFacts>, string]>([
  [{}, 'a b c'],
  [{ hasPlan: false }, 'TOP_BANNER a b GET_SUBSCRIPTION_CARD c'],
  [{ hasPlan: false, series: series('a') }, 'TOP_BANNER a GET_SUBSCRIPTION_CARD'],
  [{ series: [] }, 'EMPTY_TEST_SERIES_VIEW'],
  [{ hasPractice: true }, 'TOUCH_POINTS_GROUP row practice'],
  [{ hasPractice: true, suggestions: suggestions('p') }, 'TOUCH_POINTS_GROUP row'],
  [{ hasContests: true }, 'TOUCH_POINTS_GROUP UPCOMING_CONTEST_SECTION a b c'],
  [{ hasPlan: false, hasPractice: true }, 'TOP_BANNER TOUCH_POINTS_GROUP row GET_SUBSCRIPTION_CARD'],
  [{ hasPractice: true, series: 'loading' }, 'TOUCH_POINTS_GROUP TEST_SERIES_PLACEHOLDER practice'],
  [{ hasPlan: false, series: 'failed' }, 'TOP_BANNER TEST_SERIES_FAILURE GET_SUBSCRIPTION_CARD'],
])('orders the tab for %j', (facts, order) => {
  const sections = tabSections({
    hasPractice: false,
    hasContests: false,
    hasPlan: true,
    hasNextQuiz: false,
    series: series('a', 'b', 'c'),
    suggestions: suggestions('p', 'q'),
    ...facts,
  });
  expect(sections.map(({ uid }) => uid).join(' ')).toBe(order);
});

it('reloads when the host asks for a refresh', async () => {
  const { open, service } = await openTestApp(testsTabRoutes);
  const loads = () => service.requests.filter(({ url }) => url.includes('subscription/test_series'));
  await open('TestsTabScreen');
  await screen.findByText('Practice next');
  const before = loads().length;
  act(() => sendHostEvent('onRefreshTriggered', undefined));
  await expect.poll(() => loads().length).toBeGreaterThan(before);
});

it('shows the present test when the learner returns hours later', async () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 11, 18), toFake: ['Date'] });
  const { open } = await openTestApp(testsTabRoutes);
  await open('TestsTabScreen');
  await screen.findAllByText(/^Test \d+ on Started at 5:35 pm/);
  act(() => setAppCovered(true));
  vi.setSystemTime(Date.now() + 3 * 3_600_000);
  act(() => setAppCovered(false));
  await screen.findAllByText(/^Test \d+ on Started at 8:35 pm/);
  expect(screen.queryByText(/5:35 pm/)).toBeNull();
});

it('requests the contests again on return if they failed at first', async () => {
  const { open, service } = await openTestApp(testsTabRoutes);
  for (const path of ['/contest/', '/contests/', 'access_control'])
    service.faults.add({ path, response: 'lost' });
  await open('TestsTabScreen');
  await screen.findByText('Test Series');
  expect(screen.queryByText('Upcoming Vantor')).toBeNull();
  act(() => setAppCovered(true));
  service.faults.clear();
  act(() => setAppCovered(false));
  await screen.findByText('Upcoming Vantor');
});

it('shows the next contest while it is unknown whether the learner ever took part', async () => {
  const { open, service } = await openTestApp(testsTabRoutes);
  service.faults.add({ path: 'access_control', response: 'lost' });
  await open('TestsTabScreen');
  await screen.findByText('Upcoming Vantor');
});

it('doesn’t flood the server, however long a section fails', async () => {
  const { open, service } = await openTestApp(testsTabRoutes);
  service.faults.add({ path: 'access_control', response: 'lost' });
  const countTries = () => service.requests.filter(({ url }) => url.includes('access_control')).length;
  vi.useFakeTimers({ shouldAdvanceTime: true });
  await open('TestsTabScreen');
  await screen.findByText('Test Series');
  // Each return is a try, and the next one waits longer. A timer that waits for weeks would fire at once.
  for (let visit = 0; visit < 20; visit++) {
    act(() => setAppCovered(true));
    act(() => setAppCovered(false));
    await act(() => vi.advanceTimersByTimeAsync(50));
  }
  expect(countTries()).toBeLessThan(30);
});

it('shows the next contest although the host’s record doesn’t say whether it is the first', async () => {
  const app = createTestStore();
  app.store.dispatch(setLaunchAccessControl(fixtures.goal.uid, { tesk_sub_exists: true }));
  const { open } = await openTestApp(testsTabRoutes, app);
  await open('TestsTabScreen');
  await screen.findByText('Upcoming Vantor');
});

it('keeps the other sections when the test series fail, and opens the full list', async () => {
  const { open, service, openRoutes } = await openTestApp(testsTabRoutes);
  service.faults.add({ path: 'subscription/test_series', response: 400, times: 1 });
  await open('TestsTabScreen');
  await screen.findByText('Try Again');
  await screen.findByText('Practice next');
  await tapText('Try Again');
  await screen.findByText('Test Series');
  await tapText('Tests');
  await screen.findByText('Upcoming');
  expect(openRoutes().at(-1)).toBe('ZelraTestSeriesList');
  screen.getByRole('heading', { name: 'Test Series' });
  screen.getByRole('button', { name: 'Search' });
  // The list shows what the tab has just loaded.
  expect(service.requests.filter(({ url }) => url.includes('subscription/test_series'))).toHaveLength(2);
});

it('offers a free test as soon as it begins', () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  const start_time = new Date(Date.now() + 60_000).toISOString();
  const freeTest = new Programme({
    is_special: true,
    starts_at: start_time,
    next_session: { type: 'quiz', properties: { start_time, duration: 3600 } },
    dataKey: `series__${Date.now()}__0`,
  });
  render(<TestSeriesCard isSubscribed isTestExperienceOptimisationExpEnabled data={freeTest} />);
  expect(screen.queryByText('Attempt test')).toBeNull();
  act(() => void vi.advanceTimersByTime(61_000));
  screen.getByText('Attempt test');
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

it('reports the visit before it opens the host’s revamped tests', async () => {
  const app = createTestStore();
  const goal = selectCurrentGoal(app.store.getState());
  if (goal) app.store.dispatch(setCurrentGoalProps({ ...goal, isTestV2Enabled: true }));
  const steps: string[] = [];
  vi.spyOn(interactionTimer, 'trackReactionEvent').mockImplementation((name) => void steps.push(name));
  const { open } = await openTestApp(testsTabRoutes, app);
  onLeaveApp(() => steps.push('left'));
  await open('TestsTabScreen');
  expect(steps).toEqual([SCREEN_LOAD_NAMES.TESTS_SCREEN_LOAD, 'left']);
  expect(hostCalls.at(-1)?.name).toBe('Activity.openTestV2Screen');
});

it('shows only an empty state for a goal without tests', async () => {
  const app = createTestStore();
  const goal = selectCurrentGoal(app.store.getState());
  const changes = { uid: 'CODER', name: 'Learn to Code', isPracticeAvailable: false };
  if (goal) app.store.dispatch(setCurrentGoalProps({ ...goal, ...changes, isContestFeatureEnabled: true }));
  const { open } = await openTestApp(testsTabRoutes, app);
  await open('TestsTabScreen');
  await screen.findByText('Tests are not available in Learn to Code yet');
  expect(screen.queryByText('Practice')).toBeNull();
});

it('shows an enrolment at once, and undoes it when it is refused', async () => {
  const { open, service, store } = await openTestApp(testsTabRoutes);
  await open('ZelraTestSeriesList', { goalId: fixtures.goal.uid });
  const enrolled = () => screen.queryAllByLabelText('Unenroll').length;
  const message = () => store.getState().error.api_error?.message;
  const leave = async () => {
    tap((await screen.findAllByLabelText('Unenroll'))[0]);
    await tapText(/^Unenroll$/i);
  };
  await screen.findAllByLabelText('Unenroll');
  const before = enrolled();

  service.faults.add({ path: '/save/', response: 400, times: 1 });
  await leave();
  expect(enrolled()).toBe(before - 1);
  await expect.poll(message).toBe('This failure was asked for');
  expect(enrolled()).toBe(before);
  await leave();
  await expect.poll(enrolled).toBe(before - 1);
});

it('never shows the statistics of another test series', async () => {
  const app = createTestStore();
  const { open } = await openTestApp(testsTabRoutes, app);
  await open('TestSeriesStatsScreen', { uid: 'TSR0000001' });
  await screen.findByText('Last 5 tests');
  screen.getByText('72m');
  app.service.faults.add({ path: 'TSR0000003', response: 400 });
  await open('TestSeriesStatsScreen', { uid: 'TSR0000003' });
  await screen.findByText('Try Again');
});

it('shows the practice hint once, but not next to the first-week hint', async () => {
  const isTold = () => screen.queryByText('Unlimited Practice') !== null;
  const { open, store } = await openTestApp(testsTabRoutes);
  const reopen = async (params = {}) => {
    await act(async () => void store.dispatch(back()));
    await open('TestsTabScreen', params);
    await screen.findByText('Practice next');
  };
  await reopen({ isD7Flow: true });
  screen.getByText('Tests are here');
  expect(isTold()).toBe(false);
  await reopen();
  await expect.poll(isTold).toBe(true);
  await reopen();
  expect(isTold()).toBe(false);
});
