import { selectNav, setAppRouter } from '@kovani/app/store/slices/nav';
import { sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { expect, it, onTestFinished } from 'vitest';
import { store } from './appStore';
import { listenToHost } from './hostEvents';

it('restarts the splash screen for a new URL, but not for one that only tracks a click', () => {
  setAppRouter({ kind: 'stack', routes: { Main: {} } });
  for (const subscription of listenToHost()) onTestFinished(() => subscription.remove());
  const url = `${settings.webSite}/notifications`;
  sendHostEvent('onUrlChange', { url });
  const starting = selectNav(store.getState());
  expect(starting.routes).toMatchObject([{ routeName: 'Main', params: { internalResetLink: url } }]);

  sendHostEvent('onUrlChange', { url: `${settings.webSite}/webview/open?link_click_id=1` });
  expect(selectNav(store.getState())).toBe(starting);
});
