import { loadUserInfo } from '@kovani/app/store/slices/profile';
import { CONNECTION_FAILURE, DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { readOptionalText } from '@kovani/platform/read';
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

it('takes over the message of requests sent before it appeared, not of later ones', async () => {
  const { store, service } = createTestStore();
  const message = () => readOptionalText(store.getState().error.api_error?.message);
  service.faults.add({ response: 400, times: 1 });
  service.faults.add({ response: 400, delay: 20 });
  const requests = [store.dispatch(loadUserInfo('asha')), store.dispatch(loadUserInfo('meera'))];
  await requests[0];
  expect(message()).toBeDefined();
  render(
    <Provider store={store}>
      <FailureView text={message()} onRetry={() => {}} />
    </Provider>,
  );
  expect(message()).toBeUndefined();
  await act(() => requests[1]);
  expect(message()).toBeUndefined();
  await act(() => store.dispatch(loadUserInfo('ravi')));
  expect(message()).toBeDefined();
});
