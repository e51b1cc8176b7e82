import { setLimitingLiveClass } from '@kovani/app/store/slices/user';
import type { ClassResult } from '@kovani/class-player';
import { classScreens } from '@kovani/class-player/roots/classScreens';
import { getState, saveState } from '@kovani/class-player/storage/persistentState';
import { sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, fireEvent, screen } from '@testing-library/react';
import { type ComponentProps, useImperativeHandle } from 'react';
import { Text } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { liveClassRoutes } from './routes';

const routes = { ...liveClassRoutes, FaqScreen: { ...emptyPage, path: 'faq/:categoryId' } };

/** The result that the class ends with. */
let result: ClassResult = {};
const pause = vi.fn();

function Class({ name, goBack, ref }: ComponentProps<typeof classScreens.LiveClassScreen>) {
  useImperativeHandle(ref, () => ({ close: () => goBack(result), onPlayPauseChange: pause }));
  return <Text onPress={() => goBack(result)}>{name}</Text>;
}

beforeEach(() => {
  result = {};
  pause.mockClear();
  const originals = { ...classScreens };
  Object.assign(classScreens, { LiveClassScreen: Class, DoubtPlayer: Class });
  return () => void Object.assign(classScreens, originals);
});

const lesson = { uid: 'L1', name: 'Waves' };

it.each([
  ['back', {}, {}, ['Main'], undefined],
  ['on to a page of the app', {}, { navUrl: `${settings.webSite}/faq/1` }, ['Main', 'FaqScreen'], undefined],
  [
    'on to a page of the host',
    {},
    { navUrl: 'verify/email', isNativeDeeplink: true },
    ['Main'],
    { name: 'Activity.gotoScreen', args: ['verify/email'] },
  ],
  [
    'back with the answer to a doubt',
    { isDoubtMode: true },
    { origin: 'ASK_A_DOUBT', action: 'close' },
    ['Main'],
    { name: 'Activity.setDoubtFeedbackAndDetailScreenCallBacks', args: ['close', ''] },
  ],
])('leads from the class %s', async (_, params, end, expected, call) => {
  const app = await openTestApp(routes);
  const onBackPress = vi.fn();
  await app.open('LiveClass', { lesson, onBackPress, ...params });
  result = end;
  const player = await screen.findByText('Waves');
  fireEvent.click(player);
  fireEvent.click(player);
  expect(app.openRoutes()).toEqual(expected);
  expect(onBackPress).toHaveBeenCalledOnce();
  if (call) expect(window.sampleHost.calls).toContainEqual(call);
});

it('begins each class clean, and leaves it when the host asks', async () => {
  const app = await openTestApp(routes);
  for (const name of ['Waves', 'Optics']) {
    await app.open('LiveClass', { lesson: { ...lesson, name } });
    await screen.findByText(name);
    expect(getState('REPORT_MODAL_OPEN')).toBeUndefined();
    saveState('REPORT_MODAL_OPEN', { text: 'No sound' });
    act(() => sendHostEvent('goBackEvent'));
    expect(app.openRoutes()).toEqual(['Main']);
  }
});

it("pauses the class when the day's free minutes are used up", async () => {
  const app = await openTestApp(routes);
  await app.open('LiveClass', { lesson });
  await screen.findByText('Waves');
  act(() => void app.store.dispatch(setLimitingLiveClass(true)));
  expect(pause).toHaveBeenCalledWith(false);
  fireEvent.click(screen.getByRole('button', { name: 'Leave the class' }));
  expect(app.openRoutes()).toEqual(['Main']);
  expect(app.store.getState().user.limitingLiveClass).toBe(false);
});
