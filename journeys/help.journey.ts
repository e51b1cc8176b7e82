/*
 * Walks through the help pages, their chat and tickets, and the sales sheet that offers a call.
 * Articles and chat both appear in an iframe, so one lazy frame locator serves whichever is
 * visible. The tests check what reaches the outside as well as what is shown: the calls that the
 * sample host records and the requests that the service receives.
 */
import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openApp } from './openApp';

const { goal, learners, liveClass } = fixtures;

it('opens an article, the chat and a ticket from the help home', async () => {
  const { learner, service } = await openApp({ url: '/account' });
  const frame = learner.page.locator('iframe:visible').contentFrame();
  await learner.tap('Help');
  await learner.see('2 NEW');
  await learner.tap('Payments');
  await learner.see('Can I pay in parts?');
  await learner.see('Payments');
  await learner.tap(/^Money left my account/);
  await frame.getByText('transaction number').waitFor();

  await learner.tap('NOT REALLY');
  await learner.tap('Chat with us');
  // The vote must have been sent by the time the chat is tapped, as this check doesn't retry.
  expect(service.requests.map(({ body }) => body)).toContainEqual({ positive_feedback: false });
  await frame.getByText('your invoice').click();
  // The call may come a little after the click in the frame, so it is polled. The list has to
  // match whole, so a second call fails.
  await expect
    .poll(() => learner.hostCalls('Activity.openPDFViewActivityWithoutEvent'))
    .toEqual([[`${settings.webSite}/payments/fetch/object?id=4711`, 'PDF Viewer']]);
  // Keys pressed inside the frame don't reach the app.
  await learner.page.locator('iframe:visible').blur();
  await learner.back();
  // Each tap on Back must bring up the next text, so a step that is skipped shows here.
  for (const next of ['Help', 'Can I pay in parts?', 'How can we help you?']) {
    await learner.tap('Back');
    await learner.see(next);
  }
  await learner.seeNo('2 NEW');

  await learner.tap('See all');
  await learner.see('Ticket ID: 5137570');
  await learner.tap('Ticket ID: 5129651');
  expect(await learner.hostCalls('Activity.gotoScreen')).toEqual([
    [expect.stringMatching(/\/history\/ticket\?ticket_id=5129651&role=learner&token=profile-/)],
  ]);
});

it('runs no scripts of an article, and opens only its web links', async () => {
  const { learner, service } = await openApp({ url: '/help' });
  // Wherever the script ran, in the page or in a frame, it would aim at the title of the top page,
  // which is read at the end.
  const attack = 'top.document.title = "taken"';
  const description = `<script>${attack}</script><img src="data:," onerror='${attack}'>
    <iframe srcdoc='<script>${attack}</script>'></iframe><iframe src='javascript:${attack}'></iframe>
    <a href='javascript:${attack}'>script</a> <a href="intent://pay">intent</a> <a href="/terms/">terms</a>`;
  // The service's own handler is kept first, so that all but the article requests still go through
  // it.
  const { handle } = service;
  service.handle = async (request) =>
    request.url.includes('freshdesk/v1/articles/')
      ? Response.json({ id: 1, title: 'Trap', description })
      : handle(request);
  await learner.tap('The video keeps stopping');
  const frame = learner.page.locator('iframe:visible').contentFrame();
  // The first two links must leave the article open, or the third couldn't be clicked in the same
  // frame.
  for (const link of ['script', 'intent', 'terms']) await frame.getByRole('link', { name: link }).click();
  await learner.see('Terms and conditions');
  expect(await learner.page.title()).not.toBe('taken');
  expect(await learner.hostCalls('Activity.gotoScreen')).toEqual([]);
});

it('closes the chat when another learner signs in, and opens an empty one for them', async () => {
  const { learner, hostSends } = await openApp({ url: '/help' });
  const frame = learner.page.locator('iframe:visible').contentFrame();
  const message = frame.getByPlaceholder('Write a message');
  await learner.tap('Chat with us');
  await message.fill('My refund is late');
  // The other learner signs in while the draft is still in the chat, so a chat kept alive would
  // show it again.
  await learner.page.evaluate((uid) => window.sampleHost.signIn(uid), learners.expired.uid);
  await learner.see('Browse');
  await hostSends('onUrlChange', { url: `${settings.webSite}/help` });
  await learner.tap('Chat with us');
  // The locator finds the field anew at each try, so it reads the chat that is visible now.
  await expect.poll(() => message.inputValue(), { timeout: 10_000 }).toBe('');
});

const salesData = (data: object) => JSON.stringify({ [goal.uid]: { data } });
/**
 * `data` is nested here: the outer one names the feature, and the inner one holds its state and
 * its delay of 5 seconds.
 */
const TALK = salesData({ feature_name: 'TTK', data: { state: 0, time_to_show: 5 } });

it('offers a call after five seconds, books it, and doesn’t offer it again after a restart', async () => {
  const { learner, service } = await openApp({ guest: true, url: `/goal/x/${goal.uid}`, ttk_qmv_data: TALK });
  await learner.see('50 credits');
  await learner.tap('Contact me');
  await learner.page.getByLabel('Your name').fill('Meena Kumari');
  await learner.page.getByLabel('Your mobile number').fill('9000000001');
  await learner.tap('Verify mobile number');
  await learner.type('One-time code', '123456');
  await learner.tap('Confirm');
  await learner.tap('Next year');
  await learner.see('Parent’s mobile number');
  await learner.tap('Skip');
  await learner.see('Where do you need help?');
  await learner.tap('Skip');
  await learner.see('You earned 30 credits!');
  await learner.tap('Continue');
  await learner.see('Browse');

  // Arming the sheet would fetch the questions.
  const before = service.requests.length;
  // The fake clock must be in place before the reload, so that the restarted app sets its timers
  // on it.
  await learner.page.clock.install();
  await learner.page.reload();
  await learner.see('Live now');
  // Ten seconds pass without a real wait, twice the 5 of TALK, so an offer would be due by now.
  await learner.page.clock.runFor(10_000);
  await learner.see('Live now');
  // `count` doesn't wait, so it means something only after the time has passed.
  expect(await learner.find('Contact me').count()).toBe(0);
  expect(service.requests.slice(before).filter(({ url }) => url.includes('talk_to_us'))).toEqual([]);
});

it('closes a sales sheet when a link opens a class', async () => {
  const { learner, hostSends } = await openApp({ uid: learners.expired.uid, ttk_qmv_data: TALK });
  await learner.see('Contact me');
  // The link comes from the host while the sheet is open, so no tap of the learner closes the
  // sheet.
  await hostSends('onUrlChange', { url: `${settings.webSite}/class/${liveClass.uid}?liveClassMetaData={}` });
  await learner.seeNo('Contact me');
});
