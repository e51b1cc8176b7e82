/*
 * Drives the real test routes inside a test app whose sample service can be told to fail, delay or
 * stay silent on chosen paths. A test plants a fault before the open that should meet it, opens
 * the page, and then checks the visible text, the open routes, the requests or the calls to the
 * host. Polls are used where a result comes only after several asynchronous steps.
 */
import { back, SET_BUSY } from '@kovani/app/router/actions';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { tapButton } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { testAttemptRoutes } from '../routes';

const { tests } = fixtures;

it.each([
  ['an open test', tests.short, 'details/'],
  ['an invite-only test', tests.inviteOnly, 'details/'],
  ['an invite-only test without its attempts', tests.inviteOnly, 'my_attempts/'],
])('keeps the cached page of %s when it fails to reload', async (_, quizId, path) => {
  const { open, store, service } = await openTestApp(testAttemptRoutes);
  await open('TestSeriesInstructions', { quizId });
  // The first load must be complete before the fault is added; otherwise there would be no cached
  // page to keep.
  await screen.findByText('Start test');
  // Leaves the page, so that the next open has to load it again.
  await act(async () => void store.dispatch(back()));
  service.faults.add({ path, response: 400, message: 'Busy' });
  await open('TestSeriesInstructions', { quizId });
  // Waits for the failure first. The button could otherwise be found while the reload is still
  // under way, and the test would prove nothing.
  await expect.poll(() => store.getState().error.api_error?.message).toBe('Busy');
  await screen.findByText('Start test');
});

it('requests the current goal’s record, which decides who shows the test, along with the test', async () => {
  const { open, service } = await openTestApp(testAttemptRoutes);
  // With the details left unanswered, a goal request that waited for them would not be sent, and
  // the poll below would fail.
  service.faults.add({ path: 'details/', response: 'silent' });
  await open('TestSeriesInstructions', { quizId: tests.short });
  await expect
    .poll(() => service.requests.map(({ url }) => url))
    .toContainEqual(expect.stringContaining(`topology/users/${fixtures.goal.uid}`));
});

it('reloads the attempts of an invite-only test after a failure', async () => {
  const { open, service } = await openTestApp(testAttemptRoutes);
  // The fault is spent after one request, so the retry gets a real answer.
  service.faults.add({ path: 'my_attempts/', response: 400, times: 1 });
  await open('TestSeriesInstructions', { quizId: tests.inviteOnly });
  await tapButton('Try Again');
  await screen.findByText('Start test');
});

it.each([
  ['the app', false, 1, ['Main', 'TestSeriesInstructions']],
  ['only itself over a running class', true, 0, ['Main']],
])('closes %s for the host’s page of a revamped test', async (_, isBusy, times, routes) => {
  const { open, openRoutes, store } = await openTestApp(testAttemptRoutes);
  // Marks the visit of the bottom route, Main, as busy or not. When busy, the page closes itself
  // and leaves Main open; otherwise it asks to leave the app.
  store.dispatch({ type: SET_BUSY, visit: store.getState().nav.routes[0]?.visit ?? 0, isBusy });
  // The mock closes nothing, which is why both routes are still open in the first case.
  const leave = vi.fn();
  onLeaveApp(leave);
  await open('TestSeriesInstructions', { quizId: 'QUZ0110001' });
  // hostCalls is shared by the module rather than made for each app, so only the latest call is
  // looked at.
  await expect.poll(() => hostCalls.at(-1)?.name).toBe('Activity.openTestDetailsScreen');
  expect(hostCalls.at(-1)?.args).toEqual(['QUZ0110001']);
  expect(leave).toHaveBeenCalledTimes(times);
  expect(openRoutes()).toEqual(routes);
});

it('doesn’t open “not available” over the page to which the learner has gone meanwhile', async () => {
  // The fake clock still moves along with real time, so polls go on by themselves, while the
  // three-second delay can be skipped at once.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, openRoutes, service, store } = await openTestApp(
    { ...testAttemptRoutes, Comprehension: emptyPage },
    createTestStore({ learner: 'expired' }),
  );
  // Takes the original method before the spy replaces it; calling service.handle inside the mock
  // would call the mock again.
  const { handle } = service;
  vi.spyOn(service, 'handle').mockImplementation(async (request) => {
    const response = await handle(request);
    if (!request.url.includes('topology/')) return response;
    // Only goal records are altered, to make the goal one that isn't available to this learner.
    return Response.json({ ...(await response.json()), is_gtp_goal: true, is_zelra_available: false });
  });
  // Holds back the user's record, so that the decision is still open when the learner moves on.
  service.faults.add({ path: 'user/me', delay: 3000 });
  await open('TestSeriesInstructions', { quizId: tests.short });
  // The request must be on its way before the learner leaves, or the delay wouldn't span the move.
  await expect.poll(() => service.requests.some(({ url }) => url.includes('user/me'))).toBe(true);
  await open('Comprehension');
  await act(() => vi.advanceTimersByTimeAsync(3000));
  // The delay is over, yet the learner's page is still on top. Only going back to the test's page
  // lets "not available" open.
  expect(openRoutes()).toEqual(['Main', 'TestSeriesInstructions', 'Comprehension']);
  act(() => void store.dispatch(back()));
  await expect.poll(openRoutes).toEqual(['Main', 'TestSeriesInstructions', 'GoalNotAvailable']);
});
