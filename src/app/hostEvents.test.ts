/*
 * Tests where a URL sent by the host app takes the learner, which depends on the screen that is
 * open. Each test sets a small router of its own, resets the stack to one route, subscribes and
 * then sends events. The tests share the app's one store, so the subscriptions are removed after
 * each test, or an earlier listener would answer too.
 */
import { RESET } from '@kovani/app/router/actions';
import { selectNav, setAppRouter } from '@kovani/app/store/slices/nav';
import { sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { expect, it, onTestFinished } from 'vitest';
import { store } from './appStore';
import { listenToHost } from './hostEvents';

it('restarts the splash screen for a new URL, but not for a click-tracking URL', () => {
  setAppRouter({ kind: 'stack', routes: { Main: {} } });
  store.dispatch({ type: RESET, routes: [{ routeName: 'Main' }] });
  for (const subscription of listenToHost()) onTestFinished(() => subscription.remove());
  const url = `${settings.webSite}/notifications`;
  sendHostEvent('onUrlChange', { url });
  const starting = selectNav(store.getState());
  // With Main on top, the URL isn't opened directly but passed to a new Main as a parameter.
  expect(starting.routes).toMatchObject([{ routeName: 'Main', params: { internalResetLink: url } }]);

  sendHostEvent('onUrlChange', { url: `${settings.webSite}/webview/open?link_click_id=1` });
  // toBe compares identity, so an ignored URL must leave the very same navigation state.
  expect(selectNav(store.getState())).toBe(starting);
});

it('opens a home at once, and a later page on top of it', () => {
  setAppRouter({
    kind: 'stack',
    routes: { Main: {}, GoalHome: { page: [] }, Notification: { path: 'notifications' } },
  });
  store.dispatch({ type: RESET, routes: [{ routeName: 'Notification' }] });
  for (const subscription of listenToHost()) onTestFinished(() => subscription.remove());
  const open = () =>
    selectNav(store.getState()).routes.map(({ routeName, params }) => [routeName, params.goalId]);
  sendHostEvent('onUrlChange', { url: `${settings.webSite}/goal/neet/KSCGY/tests?utm_source=feed` });
  // The goal's uid comes from the path, here KSCGY, and the page that was open stays below the
  // home.
  expect(open()).toEqual([
    ['Notification', undefined],
    ['GoalHome', 'KSCGY'],
  ]);
  sendHostEvent('onUrlChange', { url: `${settings.webSite}/goal/jee/TMUVD` });
  expect(open().at(-1)).toEqual(['GoalHome', 'TMUVD']);
  sendHostEvent('onUrlChange', { url: `${settings.webSite}/notifications` });
  expect(open().at(-1)).toEqual(['Notification', undefined]);
});

it('opens the plans for a renewal link while another screen is open', () => {
  // The link's path is just "renew", unlike this route's path, so the test also covers the
  // translation between them. linkParams names the query parameter that the screen receives.
  const renewal = { path: 'referral/goal/true/renew', linkParams: ['referral_code'] };
  setAppRouter({
    kind: 'stack',
    routes: { Main: {}, Notifications: {}, SubscriptionPricingLandingScreen: renewal },
  });
  store.dispatch({ type: RESET, routes: [{ routeName: 'Notifications' }] });
  for (const subscription of listenToHost()) onTestFinished(() => subscription.remove());
  sendHostEvent('onUrlChange', { url: `${settings.webSite}/renew?referral_code=KOV10` });
  expect(selectNav(store.getState()).routes.at(-1)).toMatchObject({
    routeName: 'SubscriptionPricingLandingScreen',
    params: { referral_code: 'KOV10' },
  });
});
