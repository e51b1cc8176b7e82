import { back } from '@kovani/app/router/actions';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { tapButton } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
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
  await screen.findByText('Start test');
  await act(async () => void store.dispatch(back()));
  service.faults.add({ path, response: 400, message: 'Busy' });
  await open('TestSeriesInstructions', { quizId });
  await expect.poll(() => store.getState().error.api_error?.message).toBe('Busy');
  await screen.findByText('Start test');
});

it('reloads the attempts of an invite-only test after a failure', async () => {
  const { open, service } = await openTestApp(testAttemptRoutes);
  service.faults.add({ path: 'my_attempts/', response: 400, times: 1 });
  await open('TestSeriesInstructions', { quizId: tests.inviteOnly });
  await tapButton('Try Again');
  await screen.findByText('Start test');
});

it('closes the app for the host’s page of a revamped test', async () => {
  const { open, openRoutes } = await openTestApp(testAttemptRoutes);
  const leave = vi.fn();
  onLeaveApp(leave);
  await open('TestSeriesInstructions', { quizId: 'QUZ0110001' });
  await expect.poll(() => leave.mock.calls.length).toBe(1);
  expect(hostCalls.at(-1)).toMatchObject({ name: 'Activity.openTestDetailsScreen', args: ['QUZ0110001'] });
  expect(openRoutes()).toEqual(['Main', 'TestSeriesInstructions']);
});
