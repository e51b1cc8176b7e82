import { back } from '@kovani/app/router/actions';
import { categoryArticlesPath } from '@kovani/app/services/endpoints/support';
import { EVENT_BUS_BOT_SCREEN_OPEN, eventBus } from '@kovani/app/services/eventBus';
import {
  categoryArticles,
  fetchAllArticlesInCategory,
  getAllArticlesInCategory,
} from '@kovani/app/store/slices/freshdesk';
import { fixtures } from '@kovani/sample/service';
import { worldsWithChatRead } from '@kovani/sample/service/world/helpDesk';
import { tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { faqRoutes } from './routes';

const openApp = (learner: keyof typeof fixtures.learners = 'subscribed') =>
  openTestApp({ ...faqRoutes, SupportWebViewScreen: emptyPage }, createTestStore({ learner }));

const hostCalls = (name: string) =>
  window.sampleHost.calls.filter((call) => call.name === name).map(({ args }) => args);

it('shows a subscriber three tickets before the purchases, and reloads the unread count on the way back from the chat', async () => {
  const { open, service, store } = await openApp();
  service.faults.add({ path: 'purchased_items', response: 'silent' });
  await open('FaqScreen');
  await screen.findByText('2 NEW');
  expect(await screen.findAllByText(/^Ticket ID/)).toHaveLength(3);
  screen.getByText('See all');
  expect(store.getState().freshdesk.categoryList[fixtures.goal.uid]?.[0]?.dataKey).not.toBe('');

  await tapText('Chat with us');
  eventBus.publish(EVENT_BUS_BOT_SCREEN_OPEN, true);
  worldsWithChatRead.add(service.world);
  act(() => void store.dispatch(back()));
  await waitFor(() => expect(screen.queryByText('2 NEW')).toBeNull());
});

it('lets a learner of a centre report an issue', async () => {
  const { open, openRoutes } = await openApp('atCentre');
  await open('FaqScreen');
  await screen.findByText('Kovani Centre Talwandi, Kota');
  await screen.findByText('Previous issues');
  expect(screen.queryByText(/Need more assistance|See all/)).toBeNull();
  await tapText('Report an issue');
  expect(openRoutes().at(-1)).toBe('SupportWebViewScreen');
  expect(hostCalls('Activity.sendSegmentAnalytics')).toContainEqual([
    'Help and Support - Report issue',
    expect.objectContaining({ block_name: 'Centres' }),
  ]);
});

it.each([
  ['new', false, 'Can I watch a class that I missed?', 'ZelraSubscriptionLearnMore'],
  ['new', true, 'How can we help you?', 'FaqScreen'],
  ['expired', false, 'How can we help you?', 'FaqScreen'],
] as const)(
  'offers help to the %s learner; purchase check fails: %s',
  async (learner, isFailing, text, route) => {
    const { open, openRoutes, service } = await openApp(learner);
    if (isFailing) service.faults.add({ path: 'purchased_items', response: 400 });
    await open('FaqScreen');
    await screen.findByText(text);
    expect(openRoutes()).toEqual(['Main', route]);
  },
);

it('lets a learner on a trial send a question, and keeps it if sending fails', async () => {
  const { open, service, store } = await openApp('onTrial');
  await open('FaqScreen');
  await tapText('Write to us');
  await tapButton('Submit');
  fireEvent.change(screen.getByPlaceholderText('Write your question here'), {
    target: { value: 'When does my trial end?' },
  });
  service.faults.add({ path: 'trial_support', response: 400, times: 1 });
  await tapButton('Submit');
  await expect.poll(() => store.getState().error.api_error?.message).toBe('This failure was asked for');
  await tapText('Submit');
  await screen.findByText('We’ve received your message');
  const question = { feedback: 'When does my trial end?' };
  expect(service.requests.filter(({ url }) => url.includes('trial_support')).map(({ body }) => body)).toEqual(
    [question, question],
  );
});

it("offers a retry when the premium edition's questions fail", async () => {
  const { open, openRoutes, service } = await openApp();
  service.faults.add({ path: 'subscription-faqs', response: 404, times: 2 });
  await open('SorvexFaqScreen', { goalUid: fixtures.goal.uid, sorvexType: 'sorvex' });
  await tapButton('Try Again');
  await tapText('Contact us');
  expect(openRoutes().at(-1)).toBe('SupportWebViewScreen');
});

it("appends a page of a category's articles, or replaces them with a first page", async () => {
  const { store } = createTestStore();
  const payments = '81000187577';
  const page = categoryArticlesPath('81000187579', fixtures.goal.uid);
  const count = () => categoryArticles.select(store.getState(), payments, '').results.length;
  await store.dispatch(fetchAllArticlesInCategory(payments, fixtures.goal.uid));
  const once = count();
  expect(once).toBeGreaterThan(0);
  await store.dispatch(getAllArticlesInCategory(payments)(page));
  const both = count();
  expect(both).toBeGreaterThan(once);
  await store.dispatch(getAllArticlesInCategory(payments, true)(page));
  expect(count()).toBe(both - once);
});
