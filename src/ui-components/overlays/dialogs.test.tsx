import { tap } from '@kovani/sample/tap';
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Button } from '../controls/Button';
import { KvText } from '../primitives/KvPrimitives';
import { ConfirmModal } from './ConfirmModal';
import { CustomModal } from './CustomModal';

test('a modal requests close on the back button and consumes the press', () => {
  const close = vi.fn();
  const below = vi.fn();
  window.addEventListener('keydown', below);
  render(
    <CustomModal showModal handleModalClose={close}>
      <KvText>Choose a reason</KvText>
    </CustomModal>,
  );

  fireEvent.click(screen.getByText('Choose a reason'));
  expect(close).not.toHaveBeenCalled();
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(close).toHaveBeenCalledTimes(1);
  expect(below).not.toHaveBeenCalled();
  window.removeEventListener('keydown', below);
});

test('keyboard focus reaches a modal’s controls, but neither its backdrop nor disabled buttons', () => {
  render(
    <CustomModal showModal>
      <Button label="Delete" disabled />
      <Button label="Keep" />
    </CustomModal>,
  );
  const controls = [screen.getByTestId('backdrop'), ...screen.getAllByLabelText(/./)];
  expect(controls.map(({ tabIndex }) => tabIndex)).toEqual([-1, -1, 0]);
});

test.each([
  [200, 0],
  [500, 1],
])('tapping the backdrop after %i ms closes a modal %i time(s)', (time, times) => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const close = vi.fn();
  render(<CustomModal showModal handleModalClose={close} />);
  vi.advanceTimersByTime(time);
  tap(screen.getByTestId('backdrop'));
  expect(close).toHaveBeenCalledTimes(times);
});

test('confirming runs the action and then reports it, once each', () => {
  const calls: unknown[] = [];
  render(
    <ConfirmModal
      headerMessage="Delete Comment"
      buttonText="Delete"
      actionConfirmation={() => calls.push('deleted')}
      uiKey="delete_comment"
      eventRedirection={(...event) => calls.push(event)}
    />,
  );
  fireEvent.click(screen.getByText('Delete'));
  expect(calls).toEqual(['deleted', ['delete_comment', '-', 'onclick', undefined]]);
});
