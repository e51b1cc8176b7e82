import { back } from '@kovani/app/router/actions';
import { EVENT_BUS_OFFLINE_ONLINE_SWITCH, eventBus } from '@kovani/app/services/eventBus';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { BaseScreen } from './BaseScreen';
import { connectScreen } from './connectScreen';

class Page extends BaseScreen {
  protected override renderScreen() {
    return <P text="Content" />;
  }
}

class OfflinePage extends Page {
  protected override readonly offlineView = false;
}

class MembersPage extends Page {
  protected override onScreenMount() {
    this.checkSignedIn();
  }
}

async function openPage(Screen: typeof Page) {
  const Connected = connectScreen('List', null, null, Screen);
  const app = await openTestApp({
    List: { load: async () => ({ default: Connected }) },
    Notification: emptyPage,
  });
  await app.open('List');
  await screen.findByText('Content');
  return app;
}

it.each([
  ['replaces the content', Page, false],
  ['keeps the content of a screen that opts out', OfflinePage, true],
])('in offline mode %s', async (_, Screen, isKept) => {
  await openPage(Screen);
  act(() => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, true));
  expect(screen.queryByText('Content') !== null).toBe(isKept);
  act(() => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, false));
  screen.getByText('Content');
});

it('leads elsewhere once, when the learner returns to a screen that has ended meanwhile', async () => {
  const leave = vi.fn();
  let end = () => {};
  class Test extends Page {
    protected override onScreenMount() {
      const { navigation } = this.props;
      end = () =>
        this.whenFocused(() => {
          navigation.setBusy(false);
          leave();
        });
      navigation.setBusy(true);
    }
  }
  const { open, store } = await openPage(Test);
  await open('Notification');
  act(() => end());
  expect(leave).not.toHaveBeenCalled();
  act(() => void store.dispatch(back()));
  expect(leave).toHaveBeenCalledOnce();
  await open('Notification');
  act(() => void store.dispatch(back()));
  expect(leave).toHaveBeenCalledOnce();
});

it('shows the login modal, which opens the same URL as gotoLogin', async () => {
  await openPage(MembersPage);
  fireEvent.click(await screen.findByText('Login / Signup'));
  expect(hostCalls.at(-1)).toMatchObject({
    name: 'Activity.gotoScreen',
    args: [expect.stringMatching(/^https:.*\/login\?source=$/)],
  });
});
