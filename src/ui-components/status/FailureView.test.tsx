import { ScreenRequests } from '@kovani/app/store/ScreenRequests';
import { loadUserInfo } from '@kovani/app/store/slices/profile';
import { quietly, withScreenKey } from '@kovani/app/store/storeHelpers';
import { CONNECTION_FAILURE, DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { createTestStore } from '@kovani/sample/testStore';
import { act, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { FailureView } from './FailureView';

function setOnline(isOnline: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  act(() => void window.dispatchEvent(new Event(isOnline ? 'online' : 'offline')));
}

it.each([
  ['a refusal', 'This contest is full', true, true],
  ['a broken server', DEFAULT_FAILURE, false, false],
  ['no answer while online', CONNECTION_FAILURE, true, false],
  ['no answer while offline', CONNECTION_FAILURE, false, true],
])('after %s it shows "%s" only where that is true', (_, text, isOnline, isShown) => {
  render(<FailureView text={text} onRetry={() => {}} />);
  setOnline(isOnline);
  expect(screen.queryByText(text) !== null).toBe(isShown);
});

it('retries once the connection is back', () => {
  const retry = vi.fn();
  render(<FailureView onRetry={retry} />);
  setOnline(false);
  expect(retry).not.toHaveBeenCalled();
  setOnline(true);
  expect(retry).toHaveBeenCalledOnce();
});

it('shows why its own screen’s request failed', async () => {
  const { store, service } = createTestStore();
  const requests = { screenKey: 'Profile__1', loadingSince: steadyNow() };
  const send = (uid: string, screenKey: string) =>
    store.dispatch(withScreenKey(quietly(loadUserInfo(uid)), screenKey));
  service.faults.add({ path: 'asha', response: 400, message: 'This profile is private' });
  service.faults.add({ path: 'meera', response: 400, message: 'Another reason' });
  await send('asha', requests.screenKey);
  await send('meera', 'Search__2');
  render(
    <Provider store={store}>
      <ScreenRequests value={requests}>
        <FailureView onRetry={() => {}} />
      </ScreenRequests>
    </Provider>,
  );
  screen.getByText('This profile is private');
});

it('shows the message of requests sent before it appeared, not of later ones', async () => {
  const { store, service } = createTestStore();
  const message = () => store.getState().error.api_error?.message;
  service.faults.add({ response: 400, times: 1 });
  service.faults.add({ response: 400, delay: 20 });
  const requests = [store.dispatch(loadUserInfo('asha')), store.dispatch(loadUserInfo('meera'))];
  await requests[0];
  expect(message()).toBeDefined();
  render(
    <Provider store={store}>
      <FailureView onRetry={() => {}} />
    </Provider>,
  );
  expect(message()).toBeUndefined();
  await act(() => requests[1]);
  expect(message()).toBeUndefined();
  await act(() => store.dispatch(loadUserInfo('ravi')));
  expect(message()).toBeDefined();
});
