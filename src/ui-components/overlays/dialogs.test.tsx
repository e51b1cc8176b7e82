/*
 * Checks how the dialogs respond to input: closing by key, keyboard focus, the short pause after
 * opening, and the order of a confirmation's callbacks. The tests render real components and watch
 * mock functions or a shared list. `touch` returns whether a press got through, which the pause
 * test relies on.
 */
import { tap, touch } from '@kovani/sample/tap';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Button } from '../controls/Button';
import { KvText } from '../primitives/KvPrimitives';
import { ConfirmModal } from './ConfirmModal';
import { CustomModal } from './CustomModal';

test('a modal requests close on the back button and consumes the press', () => {
  const close = vi.fn();
  const below = vi.fn();
  // A key event fired on the body bubbles up to the window, so silence here shows that the modal
  // stopped it.
  window.addEventListener('keydown', below);
  render(
    <CustomModal showModal handleModalClose={close}>
      <KvText>Choose a reason</KvText>
    </CustomModal>,
  );

  // Comes before the Escape press, so that the single close call counted below can only be the
  // key's.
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
  // The pattern matches any non-empty label. The expected values follow this order: backdrop,
  // disabled Delete, enabled Keep.
  const controls = [screen.getByTestId('backdrop'), ...screen.getAllByLabelText(/./)];
  expect(controls.map(({ tabIndex }) => tabIndex)).toEqual([-1, -1, 0]);
});

test('each time it opens, a modal takes no taps for 400 ms, but key presses', () => {
  vi.useFakeTimers();
  const choose = vi.fn();
  const modal = (isOpen: boolean) => (
    <CustomModal showModal={isOpen} animationType="none" handleModalClose={choose}>
      <Button label="Delete" onPress={choose} />
    </CustomModal>
  );
  const { rerender } = render(modal(true));
  const controls = () => [screen.getByTestId('backdrop'), screen.getByLabelText('Delete')];
  const passTime = (time: number) => act(() => void vi.advanceTimersByTime(time));
  // The second round repeats the first after closing and reopening, which proves that the pause
  // starts afresh. Touches fail at 200 and 390 ms and succeed at 410 ms. Each round adds three
  // calls: the `tap` at 390 ms, then one touch on the backdrop and one on the button.
  for (const calls of [3, 6]) {
    passTime(200);
    expect(controls().map(touch)).toEqual([false, false]);
    passTime(190);
    expect(controls().map(touch)).toEqual([false, false]);
    tap(screen.getByLabelText('Delete'));
    passTime(20);
    expect(controls().map(touch)).toEqual([true, true]);
    expect(choose).toHaveBeenCalledTimes(calls);
    rerender(modal(false));
    rerender(modal(true));
  }
});

test('confirming runs the action and then reports it, once each', () => {
  // Both callbacks write to one list, so the comparison checks their order as well as their
  // number.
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
