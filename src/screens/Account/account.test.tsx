import { dailyTaskStatusPath } from '@kovani/app/services/endpoints/profiles';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { accountRoutes } from './routes';

const routes = { ...accountRoutes, MyLists: emptyPage, Content: emptyPage, Notification: emptyPage };

it.each([
  ['Lists', 'MyLists'],
  ['Downloads', 'Content'],
  ['Notifications', 'Notification'],
  ['Credits', 'Activity.goToCreditsScreen'],
  ['Refer & earn', 'Activity.gotoReferralScreen'],
  ['Settings', 'Activity.gotoScreen'],
])('"%s" opens %s', async (title, target) => {
  const { open, store } = await openTestApp(routes);
  await open('FreeDrawer');
  fireEvent.click(await screen.findByText(title));
  expect([store.getState().nav.currentRoute, hostCalls.at(-1)?.name]).toContain(target);
});

it('asks guests to sign up before they open member pages', async () => {
  const { open, store } = await openTestApp(routes, createTestStore({ learner: 'guest' }));
  await open('FreeDrawer');
  fireEvent.click(await screen.findByText('Lists'));
  await screen.findByText('Sign up or Login to continue actions');
  expect(store.getState().nav.currentRoute).toBe('Account');
});

it('loads the streak for the ring in its header', async () => {
  const { open, service } = await openTestApp(routes);
  await open('FreeDrawer');
  await expect.poll(() => service.requests.some(({ url }) => url.includes(dailyTaskStatusPath()))).toBe(true);
});
