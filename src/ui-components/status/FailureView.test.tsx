import { CONNECTION_FAILURE, DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { act, render, screen } from '@testing-library/react';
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
])('after %s it says "%s" only where that is true', (_, text, isOnline, isShown) => {
  render(<FailureView text={text} onRetry={() => {}} />);
  setOnline(isOnline);
  expect(screen.queryByText(text) !== null).toBe(isShown);
});

it('tries again once the connection is back', () => {
  const retry = vi.fn();
  render(<FailureView onRetry={retry} />);
  setOnline(false);
  expect(retry).not.toHaveBeenCalled();
  setOnline(true);
  expect(retry).toHaveBeenCalledOnce();
});
