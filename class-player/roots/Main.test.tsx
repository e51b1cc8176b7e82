import { prepareClass } from '@kovani/class-player';
import type { ClassScreenHandle, ClassScreenProps } from '@kovani/class-player/session/classProps';
import { type ClassDataRoot, setGoalId } from '@kovani/class-player/store/slices/classData';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { liveClass } from '@kovani/platform/host';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tapText } from '@kovani/sample/tap';
import { openClass, startSampleClass } from '@kovani/sample/testClass';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Component, createRef } from 'react';
import { Text } from 'react-native';
import { connect } from 'react-redux';
import { expect, it, onTestFinished, vi } from 'vitest';
import { classScreens } from './classScreens';
import Main from './Main';

let instances = 0;

interface Props extends ClassScreenProps {
  readonly setGoalId: (uid: string) => void;
  readonly initialState: string;
}

class Class extends Component<Props> implements ClassScreenHandle {
  readonly #number = ++instances;

  close() {
    this.props.goBack({ showFeedback: true });
  }

  override render() {
    const { initialState, setGoalId, onRetry } = this.props;
    return (
      <>
        <Text onPress={() => setGoalId('G1')}>{`${this.#number} ${initialState}`}</Text>
        <Text onPress={onRetry}>Retry</Text>
      </>
    );
  }
}

const LiveClassScreen = connect(
  ({ classData }: ClassDataRoot) => {
    const { userId, goalId, isAsyncStorageDataFetched } = classData;
    return { initialState: JSON.stringify({ userId, goalId, isAsyncStorageDataFetched }) };
  },
  { setGoalId },
  null,
  { forwardRef: true },
)(Class);

it('creates a new store for each retry, restores the stored flags, and returns the result', async () => {
  const originals = { ...classScreens };
  onTestFinished(() => void Object.assign(classScreens, originals));
  Object.assign(classScreens, { LiveClassScreen });
  const player = createRef<Main>();
  const goBack = vi.fn();
  render(<Main ref={player} userId="U1" goBack={goBack} />);
  for (const number of [1, 2, 3]) {
    const initialState = JSON.stringify({ userId: 'U1', isAsyncStorageDataFetched: true });
    fireEvent.click(await screen.findByText(`${number} ${initialState}`));
    await screen.findByText(/"goalId":"G1"/);
    fireEvent.click(screen.getByText('Retry'));
  }
  player.current?.close();
  player.current?.close();
  expect(goBack).toHaveBeenCalledOnce();
  expect(goBack.mock.lastCall).toMatchObject([{ showFeedback: true, navUrl: null }]);
});

it('takes over the token that was requested while the app looked the class up, once', async () => {
  const service = startSampleClass();
  const { learners, watchedClass } = fixtures;
  await prepareClass(watchedClass.uid, { userId: learners.subscribed.uid });
  const countTokens = () => service.requests.filter(({ url }) => url.includes('replay-token')).length;
  for (const count of [1, 2]) {
    const { getStore, unmount } = await openClass({ replay: true }, service);
    await expect.poll(() => getStore().getState().screen.videoSource).not.toBeNull();
    expect(countTokens()).toBe(count);
    unmount();
  }
});

it.each([true, false])(
  'streams a class whose download is damaged at the next try, if online (%s)',
  async (isOnline) => {
    const service = startSampleClass();
    vi.spyOn(liveClass, 'getEventsData').mockRejectedValue(new Error('The file is gone'));
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
    const props = { replay: true, isDownloaded: true, basePath: '/class' };
    const { getStore } = await openClass(props, service);
    const classData = () => getStore().getState().classData;
    if (!isOnline) await screen.findByText('Problem with the download');
    await tapText('Try again');
    await expect.poll(() => classData().isDownloaded).toBe(!isOnline);
  },
);

it.each([
  ['live class', 'before', false],
  ['live class', 'after', false],
  ['recording', 'before', true],
  ['recording', 'after', true],
])(
  'opens a %s by itself after the connection broke, and its request failed %s it was back',
  async (_, when, replay) => {
    const service = startSampleClass();
    service.faults.add({ response: 'lost', delay: when === 'after' ? 400 : 0 });
    const { getStore } = await openClass({ replay }, service);
    const connect = (isOnline: boolean) => {
      vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
      fireEvent(window, new Event(isOnline ? 'online' : 'offline'));
    };
    connect(false);
    if (when === 'before') {
      await screen.findByText('Problem connecting');
      act(() => setAppCovered(true));
    }
    service.faults.clear();
    connect(true);
    if (when === 'before') {
      // They may be watching it on another device meanwhile.
      await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
      screen.getByText('Problem connecting');
      act(() => setAppCovered(false));
    }
    await expect.poll(() => getStore().getState().classData.jwt, { timeout: 4000 }).toBeTruthy();
    expect(screen.queryByText('Problem connecting')).toBeNull();
  },
);

it.each([
  ['lost', true],
  [503, true],
  [429, true],
  [404, false],
] as const)(
  'opens a class by itself that got no answer, but not one that was refused: %s',
  async (response, opens) => {
    vi.useFakeTimers();
    const service = startSampleClass();
    service.faults.add({ path: 'stream-data', response, times: 2 });
    const { getStore } = await openClass({}, service);
    const dialog = screen.getByText('Problem connecting');
    for (let second = 0; second < 52; second++) {
      await act(() => vi.advanceTimersByTimeAsync(1000));
      // A screen reader would read each new dialog.
      expect([dialog, null]).toContain(screen.queryByText('Problem connecting'));
    }
    expect(Boolean(getStore().getState().classData.jwt)).toBe(opens);
  },
);
