/*
 * Runs the updates screens inside a test app with a simulated service and host. The tests steer
 * the service by adding faults (error statuses or delays), then check the requests made, the
 * current route, the recorded host calls and what is on screen. They cover marking notifications
 * as read, reusing stored ones, following links, the referral card and the channel switches. The
 * screens come from the real route table, while the places they lead to are mostly empty pages.
 */
import { SyllabusPaths } from '@kovani/app/navigation/homeTabs';
import { back } from '@kovani/app/router/actions';
import { notificationList, selectHasNewNotifications } from '@kovani/app/store/slices/notifications';
import { readNotification } from '@kovani/app/store/slices/updates';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { updatesRoutes } from './routes';
// Preloaded, so that no test has to wait for these modules.
import './NotificationPreferenceDetail';
import './UpdatesScreen';

/**
 * The empty pages give links somewhere to arrive, so a test can check the route without rendering
 * the real target. Those with a path can also be resolved from a URL.
 */
async function openApp() {
  const app = await openTestApp({
    ...updatesRoutes,
    Schedule: emptyPage,
    SyllabusTopicGroup: emptyPage,
    SyllabusTopicScreen: { ...emptyPage, path: SyllabusPaths.SyllabusTopicScreen },
    PracticeTab: emptyPage,
    GoalHome: emptyPage,
    Lists: { ...emptyPage, path: 'lists/:topicId' },
    SubscriptionPricingLandingScreen: { ...emptyPage, path: 'referral/goal/true/renew' },
  });
  return { ...app, currentRoute: () => app.store.getState().nav.currentRoute };
}

const press = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));
/** Read notifications are faded. */
const isUnread = (row: HTMLElement) =>
  [...row.querySelectorAll('*')].every((part) => getComputedStyle(part).opacity !== '0.7');

it('marks an opened notification as read after the server’s response', async () => {
  const { open, service } = await openApp();
  await open('Notification');
  const find = () => screen.findByRole('button', { name: /^Your class .* has begun/ });
  expect(isUnread(await find())).toBe(true);
  // Only the first attempt to mark the notification fails, which shows that the row stays unread
  // until the server has accepted the change.
  service.faults.add({ path: '/read', response: 400, times: 1 });
  fireEvent.click(await find());
  await expect.poll(() => service.requests.at(-1)?.status).toBe(400);
  expect(isUnread(await find())).toBe(true);
  const row = await find();
  // Ten quick taps must lead to a single request, since one is already under way.
  for (let taps = 0; taps < 10; taps++) fireEvent.click(row);
  await expect.poll(async () => isUnread(await find())).toBe(false);
  const marks = () => service.requests.filter(({ method }) => method === 'POST').length;
  fireEvent.click(await find());
  // The two requests are the refused one and the accepted one. Neither the extra taps nor the tap
  // on the read row adds another.
  expect(marks()).toBe(2);
});

it('shows the stored notifications on reopening, requests new ones, and clears the dot on the bell', async () => {
  const { open, service, store } = await openApp();
  // Loading before the screen opens fills the store with unseen notifications, so there is a dot
  // to clear.
  await act(async () => void (await store.dispatch(notificationList.load())));
  const hasNew = () => selectHasNewNotifications(store.getState());
  expect(hasNew()).toBe(true);
  await open('Notification');
  await screen.findAllByText(/has begun/);
  expect(hasNew()).toBe(false);
  await act(async () => void store.dispatch(back()));

  // The delay keeps the new response away long enough to show that the list on screen is the
  // stored one.
  service.faults.add({ path: 'move/notifications', delay: 50 });
  const before = service.requests.length;
  await open('Notification');
  // This query doesn't wait, so the notifications must be there as soon as the screen has opened.
  expect(screen.getAllByText(/has begun/)).not.toEqual([]);
  await expect
    .poll(() => service.requests.slice(before).map(({ url }) => url))
    .toEqual([expect.stringMatching(/move\/notifications\?free=1$/)]);
});

const SITE = 'https://kovani.example';

/** A home whose notifications have only one, which leads to this URL. */
async function openNotified(url: string, free: boolean) {
  const app = await openApp();
  // The service keeps failing for this path, so no response can replace the single notification
  // that is put into the store below.
  app.service.faults.add({ path: 'move/notifications', response: 500 });
  // The body contains markup and an entity, which the PDF cases expect to come out as the plain
  // title "Cells & life".
  const notification = {
    nid: 'N1',
    rat: 1,
    body: { nc: { title: 'Look', body: '<p>Cells &amp; <b>life</b></p>' } },
    det: { url },
  };
  const data = { notifications: [readNotification(notification)], next_page_token: null };
  // The free flag selects the feed that receives the notification, so it has to suit the screen
  // the test opens: true for Notification, false for the updates tab.
  app.store.dispatch({ type: 'updates/FETCH_UPDATES_SUCCESS', params: { free, pageToken: null }, data });
  await app.open('ZelraDrawer');
  return app;
}

// Targets starting with "Activity" are host calls, and "Notification" means that the app stays
// put. The planner of YOTUH wins over its change_tab, and so does a PDF over its own. In the last
// case .pdf belongs to the host name, so the URL doesn't count as a document.
it.each([
  [`${SITE}/renew?referral_code=KOV10`, 'SubscriptionPricingLandingScreen'],
  [`${SITE}/goal/jee/TMUVD/syllabus/TMUVD3`, 'SyllabusTopicScreen'],
  [`${SITE}/lists/KSCGY?topicId=other`, 'Lists'],
  [`${SITE}/lists/KSCGY?change_tab=syllabus`, 'SyllabusTopicGroup'],
  [`${SITE}/goal/neet/KSCGY?change_tab=planner`, 'Schedule'],
  [`${SITE}/goal/neet/KSCGY?change_tab=practice`, 'PracticeTab'],
  [`${SITE}/goal/neet/KSCGY/tests`, 'GoalHome'],
  [`${SITE}/unknown/page`, 'Notification'],
  [`${SITE}/goal/neet/YOTUH/planner?change_tab=syllabus`, 'Activity.gotoHomeSwitchGoal YOTUH'],
  [`${SITE}/goal/neet//planner`, 'Notification'],
  ['https://files.example/a.pdf?change_tab=tests', 'Activity.openPDFViewActivityWithoutEvent Cells & life'],
  ['http://files.example/get?file=a.PDF&sign=1', 'Activity.openPDFViewActivityWithoutEvent Cells & life'],
  ['https://a.pdf.example/list', 'Notification'],
])('follows %s', async (url, target) => {
  const { open, currentRoute } = await openNotified(url, true);
  await open('Notification');
  // The array of host calls is shared, so it is emptied in place to leave only the calls caused by
  // the press.
  hostCalls.length = 0;
  await press(/^Look/);
  // Each call is reduced to its name and last argument, which is the goal for a switch of homes
  // and the title for a PDF.
  const calls = hostCalls.map(({ name, args }) => `${name} ${args.at(-1)}`);
  expect([currentRoute(), ...calls]).toContain(target);
  // A host call must leave the route alone, so both halves of the outcome are checked.
  expect(currentRoute()).toBe(target.startsWith('Activity') ? 'Notification' : target);
});

// Both cases end on the same screen name. The list of open routes tells them apart: for the
// learner's own goal nothing is added above the drawer.
it.each([
  ['another goal above the home', 'TMUVD', ['Main', 'ZelraDrawer', 'SyllabusTopicScreen']],
  ['its own goal in the syllabus tab', 'KSCGY', ['Main', 'ZelraDrawer']],
])('opens a subject of %s', async (_, goalUid, routes) => {
  const { open, openRoutes, currentRoute } = await openNotified(
    `${SITE}/goal/x/${goalUid}/syllabus/S1`,
    false,
  );
  await open('UpdatesHome');
  await press(/^Look/);
  expect([openRoutes(), currentRoute()]).toEqual([routes, 'SyllabusTopicScreen']);
});

it('shows an empty state, and offers a retry after a failure', async () => {
  const { open, service, store } = await openApp();
  // The single failure leads to the retry button, and the second request then succeeds.
  service.faults.add({ path: 'notifications', response: 404, times: 1 });
  await open('Notification');
  await press('Try Again');
  await screen.findByRole('button', { name: /^Your class .* has begun/ });
  const data = { notifications: [], next_page_token: null };
  // An empty first page is put straight into the store, which brings up the empty state without
  // another request.
  await act(async () =>
    store.dispatch({ type: 'updates/FETCH_UPDATES_SUCCESS', params: { free: true, pageToken: null }, data }),
  );
  expect(screen.getByText('You have 0 notifications')).toBeTruthy();
  await act(async () => void store.dispatch(back()));
  // An empty stored feed must not block loading: reopening the screen fetches the notifications
  // again.
  await open('Notification');
  await screen.findByRole('button', { name: /^Your class .* has begun/ });
});

it('invites the learner to refer friends until the card is closed', async () => {
  const { open } = await openApp();
  await open('ZelraDrawer');
  fireEvent.click(screen.getByRole('tab', { name: 'Updates' }));
  await press('Refer & earn');
  const names = () => hostCalls.map(({ name, args }) => [name, ...args].join(' '));
  expect(names()).toContain('Activity.gotoReferralScreen');
  await press('Close');
  // The card must be gone right after the click, since closing it stores the decision without
  // waiting for anything.
  expect(screen.queryByText('Refer & earn')).toBeNull();
});

it('switches a channel off, and on again when the server refuses', async () => {
  const { open, service } = await openApp();
  await open('NotificationPreferenceList');
  await screen.findByText('Email only');
  await press(/^Classes/);
  const sms = await screen.findByRole('switch', { name: 'SMS' });
  const isOn = () => sms.getAttribute('aria-checked') === 'true';
  fireEvent.click(sms);
  // The switch turns before the response arrives, so this check doesn't wait.
  expect(isOn()).toBe(false);
  await expect.poll(() => service.requests.at(-1)?.status).toBe(200);

  // Without a times limit, the refusal applies to the following requests too.
  service.faults.add({ path: 'preferences', response: 500 });
  fireEvent.click(sms);
  expect(isOn()).toBe(true);
  // The switch shows on at first and returns to off, its last accepted value, once the server has
  // refused.
  await expect.poll(isOn).toBe(false);
  // Two quick clicks go on and off again, and both requests fail. Undoing them must end at off and
  // not at the on in between.
  fireEvent.click(sms);
  fireEvent.click(sms);
  await expect.poll(() => service.requests.slice(-2).map(({ status }) => status)).toEqual([500, 500]);
  await expect.poll(isOn).toBe(false);
});
