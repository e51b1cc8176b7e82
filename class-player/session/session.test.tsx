import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { startRaiseHand } from '@kovani/class-player/raise-hand/RaiseHandController';
import { joinRoom } from '@kovani/class-player/sidebar/joinRoom';
import { ASYNC_STORAGE_KEYS, setItem } from '@kovani/class-player/storage/playerStorage';
import { BottomSheetTypes, setShowTAAwarenessBS } from '@kovani/class-player/store/slices/app';
import { setAppCovered } from '@kovani/platform/device/appState';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { pressBack } from '@kovani/sample/tap';
import { renderInClass } from '@kovani/sample/testClass';
import { act } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { ClassProps } from './classProps';
import { applyClassToken } from './classToken';
import { closeSheet, onSheetClosed, openSheet, selectOpenSheet } from './sheets';
import { passUpdateGate, skipUpdate } from './updateGate';

const advanceTime = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds));
const useFakeTimers = () => vi.useFakeTimers({ shouldAdvanceTime: true });

it('keeps one sheet open, reports how each was closed, and ignores a late close', async () => {
  const { store, session } = await renderInClass(null);
  const closed: string[] = [];
  onSheetClosed(store, 'HANDOUT', (how) => closed.push(`handout ${how}`));
  onSheetClosed(store, 'RAH_GUIDELINES', (how) => {
    closed.push(`guidelines ${how}`);
    store.dispatch(openSheet('RAH_REASON'));
  });
  session.showVideoControls();
  store.dispatch(openSheet('HANDOUT'));
  expect(store.getState().screen.showVideoControls).toBe(false);
  session.onScreenTap();
  expect(store.getState().screen.showVideoControls).toBe(false);
  store.dispatch(openSheet('RAH_GUIDELINES'));
  store.dispatch(closeSheet('HANDOUT'));
  store.dispatch(closeSheet('RAH_GUIDELINES', 'PRIMARY'));
  expect(closed).toEqual(['handout DISMISS', 'guidelines PRIMARY']);
  expect(selectOpenSheet(store.getState())).toBe('RAH_REASON');
});

it.each(['REPORT', 'REPORT_MESSAGE'] as const)(
  'opens the latest queued sheet after the form %s, unless it has expired',
  async (form) => {
    const { store } = await renderInClass(null);
    const openAfterForm = (closeEarly?: 'HANDOUT') => {
      store.dispatch(openSheet(form));
      for (const type of ['RAH_AWARENESS', 'HANDOUT'] as const) store.dispatch(openSheet(type));
      if (closeEarly) store.dispatch(closeSheet(closeEarly));
      expect(selectOpenSheet(store.getState())).toBe(form);
      store.dispatch(closeSheet(form));
      return selectOpenSheet(store.getState());
    };
    expect(openAfterForm()).toBe('HANDOUT');
    store.dispatch(closeSheet('HANDOUT'));
    expect(openAfterForm('HANDOUT')).toBeNull();
  },
);

it('closes an open sheet with the back key before the view below it', async () => {
  const onBack = vi.fn();
  function Covered() {
    useBackKey(onBack);
    return null;
  }
  const { store } = await renderInClass(<Covered />, {
    features: [joinRoom, startRaiseHand],
    token: { is_exclusive_learner: true },
  });
  store.dispatch(setShowTAAwarenessBS(true));
  for (const type of Object.values(BottomSheetTypes)) {
    store.dispatch(openSheet(type));
    // Behind the first one, two introductions may wait for their turn.
    for (let presses = 0; presses < 3 && selectOpenSheet(store.getState()); presses++)
      act(() => void pressBack());
    expect([selectOpenSheet(store.getState()), onBack.mock.calls]).toEqual([null, []]);
  }
  pressBack();
  expect(onBack).toHaveBeenCalledOnce();
});

it('leaves for the requested destination after the learner confirms', async () => {
  const { session, goBack } = await renderInClass(null);
  let isAsked = false;
  session.interceptClose(() => {
    isAsked = !isAsked;
    return isAsked;
  });
  const onClosed = vi.fn(() => expect(goBack).toHaveBeenCalledOnce());
  session.close({ navUrl: 'verify/email', isNativeDeeplink: true, onClosed });
  expect(onClosed).not.toHaveBeenCalled();
  session.confirmClose();
  expect(goBack).toHaveBeenCalledWith(
    expect.objectContaining({ navUrl: 'verify/email', isNativeDeeplink: true }),
  );
  expect(onClosed).toHaveBeenCalledOnce();
});

it('sends a class’s metrics with the class token', async () => {
  EventSender.init();
  const { service } = await renderInClass(null);
  EventSender.sendData('WATCHED');
  const posts = () => service.requests.filter(({ url }) => url.endsWith('bulk/collect'));
  EventSender.dispose();
  await vi.waitFor(() => expect(posts().at(-1)?.status).toBe(200));
  expect(JSON.stringify(posts().at(-1)?.body)).toContain('zrn_version');
});

it('passes the back key to the open view, then to the exit guard, and leaves once', async () => {
  const onBack = vi.fn();
  function Dialog() {
    useBackKey(onBack);
    return null;
  }
  const first = await renderInClass(<Dialog />);
  pressBack();
  expect([onBack.mock.calls.length, first.goBack.mock.calls.length]).toEqual([1, 0]);
  first.unmount();

  const { session, source, goBack, unmount } = await renderInClass(null);
  const order: string[] = [];
  session.onLeave(() => order.push(`leave, disposed ${source.dispose.mock.calls.length}`));
  const guard = session.interceptClose(() => true);
  pressBack();
  expect(goBack).not.toHaveBeenCalled();
  guard.remove();
  pressBack();
  session.close();
  unmount();
  expect(goBack).toHaveBeenCalledOnce();
  expect(source.dispose).toHaveBeenCalledOnce();
  expect(order).toEqual(['leave, disposed 0']);
});

it.each<[string, ClassProps, number, object, boolean]>([
  ['a short visit', {}, 30, { showFeedback: false, isFiveMinSV: false, isSuccessfulWatch: false }, true],
  ['a long visit', {}, 301, { showFeedback: true, isFiveMinSV: true, isSuccessfulWatch: true }, true],
  [
    'a subscriber who is never asked',
    { isZelraUser: true, shouldHideFeedback: true },
    301,
    { showFeedback: false },
    false,
  ],
])(
  'reports %s on leaving, and keeps the handouts token out of the metrics',
  async (_, props, seconds, result, hasHandouts) => {
    useFakeTimers();
    const token = { handouts: { enabled: true, access_token: 'handout-secret' } };
    const { session, goBack } = await renderInClass(null, { props, token });
    session.playVideo();
    await advanceTime(seconds * 1000);
    const metrics = vi.spyOn(EventSender, 'sendData');
    session.close({ navUrl: 'verify/email', isNativeDeeplink: true });
    expect(goBack.mock.lastCall?.[0]).toMatchObject({
      ...result,
      navUrl: 'verify/email',
      isNativeDeeplink: true,
    });
    expect(JSON.stringify(goBack.mock.lastCall).includes('handout-secret')).toBe(hasHandouts);
    expect(metrics).toHaveBeenCalledWith('GO_BACK_DATA', expect.not.stringContaining('handout-secret'));
  },
);

it('reports each switch to the background once, up to the daily limit', async () => {
  const { session, source, store } = await renderInClass(null);
  const onReturn = vi.fn();
  session.onReturnFromSettings(onReturn);
  session.goToSettings();
  const lateListener = vi.fn();
  for (const isCovered of [true, true, false, true]) setAppCovered(isCovered);
  session.onAway(lateListener);
  setAppCovered(false);
  expect(lateListener.mock.calls.flat()).toEqual([true, false]);
  expect(source.setAway.mock.calls.flat()).toEqual([true, false, true, false]);
  expect(onReturn).toHaveBeenCalledOnce();

  source.setAway.mockClear();
  session.playVideo();
  session.onPlayPauseChange(false);
  for (const isCovered of [true, false]) setAppCovered(isCovered);
  session.playVideo();
  expect(source.setAway.mock.calls.flat()).toEqual([true]);
  expect(store.getState().video.isVideoPlaying).toBe(false);
});

it.each([
  ['a class that is ready', { hasClassLoaded: true }, 1500],
  ['a class that has not begun', { hasClassLoaded: false, classState: 0, errorStatus: 'NOT_STARTED' }, 1500],
  ['a class that is still loading its slides', { hasClassLoaded: false, connectionState: 'CONNECTED' }, 1500],
  ['a class that is still connecting', { hasClassLoaded: false }, 10_000],
] as const)('hides the splash of %s in time', async (_, screen, after) => {
  useFakeTimers();
  const { session } = await renderInClass(null, { screen: { ...screen, isSplashScreenActive: true } });
  await advanceTime(session.enteredAt + after - 300 - Date.now());
  expect(session.state.screen.isSplashScreenActive).toBe(true);
  await advanceTime(600);
  expect(session.state.screen.isSplashScreenActive).toBe(false);
});

it.each([
  ['none', { update_available: false }, null, false, true],
  ['an optional one that was offered before', { update_available: true, supported: true }, 12, false, true],
  ['a newer optional one', { update_available: true, supported: true }, 11, true, true],
  ['a mandatory one', { update_available: true, supported: false }, 12, true, false],
])('blocks a live class until the app is updated: %s', async (_, version, stored, isAsked, isLoaded) => {
  const { session } = await renderInClass(null, { token: null });
  await setItem(ASYNC_STORAGE_KEYS.FORCE_UPDATE_SCREEN_FOR_CANVAS_VERSION, stored);
  applyClassToken(session, { canvas_version_data: { ...version, latest_canvas_version: 12 } });
  const gate = passUpdateGate(session);
  await act(async () => {});
  expect([session.state.screen.isForceUpdateScreenVisible, session.state.replay.canSetupSocket]).toEqual([
    isAsked,
    !isAsked,
  ]);
  skipUpdate(session);
  await act(async () => {});
  session.close();
  expect([await gate, session.state.replay.canSetupSocket]).toEqual([isLoaded, isLoaded]);
});

it.each([
  [{ can_chat: false }, { canUserInteract: false, canUserInteractState: 'DEFAULT' }, true],
  [
    { can_chat: null, is_raise_hand_enabled: false },
    { canUserInteract: true, rahFeatureEnabled: true },
    true,
  ],
  [{ is_offline: true }, { sessionType: 'LIVE_OFFLINE_CENTRE_CLASS' }, false],
  [{ is_offline: true, is_teaching_assistant: true }, { persona: 'teaching_assistant' }, true],
])('reads the stream data %j', async (fields, classData, isChatVisible) => {
  const { session } = await renderInClass(null, { token: null, screen: { isChatVisible: false } });
  applyClassToken(session, { chat_visible: true, rah_feature_enabled: true, ...fields });
  expect(session.state).toMatchObject({ classData, screen: { isChatVisible } });
});
