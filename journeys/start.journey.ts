/*
 * Covers how the app starts and how it copes with bad input: deep links, URLs sent later by the
 * host, server errors and malformed data. Options given to openApp set the starting state,
 * hostSends delivers events afterwards, and the pages shown are the evidence.
 */
import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openApp } from './openApp';

const { goal } = fixtures;

it('starts at a deep link, and opens the home when the host sends its URL', async () => {
  const { learner, hostSends } = await openApp({ url: '/notifications' });
  await learner.see('Notifications');
  await hostSends('onUrlChange', { url: `${settings.webSite}/goal/neet/${goal.uid}` });
  await learner.see('Schedule');
  await learner.see(goal.name);
  // A single step back closes the app, so the home opened by the host's URL must not lie on top of
  // the notifications page.
  await learner.back();
  await learner.see('The app is closed.');
});

it('stays on the splash screen until the first URL, and leaves no empty screen below its page', async () => {
  const { learner, hostSends } = await openApp({ url: `${settings.webSite}/webview/open?link_click_id=1` });
  // The callback runs in the browser and can't see variables of this file, so the method's name is
  // passed as an argument. The optional chaining covers the time before sampleHost exists.
  const isAsked = (method: string) =>
    learner.page.waitForFunction(
      (method) => window.sampleHost?.calls.some(({ name }) => name === method),
      method,
    );
  // The URL is sent only after the app has made this call, so it arrives while the app is already
  // running.
  await isAsked('EventSchema.loadEventSchema');
  await hostSends('onUrlChange', { url: `${settings.webSite}/notifications` });
  await learner.see('Notifications');
  await isAsked('SplashScreen.hide');
  // If the splash screen had left a page behind, one step back would show that page instead of
  // closing the app.
  await learner.back();
  await learner.see('The app is closed.');
});

it('shows a server error, and loads the list on retry', async () => {
  const { learner, service } = await openApp();
  await learner.see('Schedule');
  // Two requests get a 503, so the list can load only once both failures are used up.
  service.faults.add({ path: 'move/notifications', response: 503, times: 2 });
  await learner.tap('Updates');
  await learner.see("We couldn't load this page");
  await learner.tap('Try Again');
  await learner.see(/^Your class .* has begun/);
});

it('survives malformed data from the host', async () => {
  // JSON that ends after a key makes any parser throw.
  const broken = '{"uid":';
  const { learner, hostSends } = await openApp({
    current_goal: broken,
    current_goal_access_control: broken,
    followed_objective: broken,
    levels: broken,
    ttk_qmv_data: broken,
    user_me: broken,
  });
  await learner.see(goal.name);
  // A lone percent sign is not a valid host, so the URL constructor throws on it.
  await hostSends('onUrlChange', { url: 'https://%' });
  await hostSends('onPipVideo', broken);
  await hostSends('onLoginOrSignUp', broken);
  await hostSends('onPrivateUserUpdated', { user_me: broken });
  await hostSends('onFollowedGoalsFetch', { followed_objective: broken });
  await hostSends('onPdfDownload', null);
  await hostSends('on_ttk_qmv_data_change', broken);
  // Opening another page shows that the app still reacts after all the broken events, not merely
  // that its old screen remains.
  await learner.tap('Updates');
  await learner.see(/^Your class .* has begun/);
});

it('starts the open house without the rest of the app', async () => {
  const { learner } = await openApp({ flowtype: 'openhouse', dark: true });
  await learner.see('OPEN HOUSE');
  expect(await learner.page.title()).toBe('Kovani');
});
