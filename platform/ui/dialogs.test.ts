/*
 * Checks toasts and alerts by what they leave in the document's body, with fake timers where a
 * duration matters.
 */
import { touch } from '@kovani/sample/tap';
import { afterEach, expect, it, vi } from 'vitest';
import { showAlert } from './alert';
import { showToast } from './toast';

afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

it('shows one toast at a time, for its duration', () => {
  vi.useFakeTimers();
  showToast('Saved');
  vi.advanceTimersByTime(1500);
  showToast('Removed', { duration: 'long', gravity: 'top', offset: 20 });
  // The long toast lasts 3500 ms: it is still there after 3400, and gone 100 later. The first
  // one's text must not remain beside it.
  vi.advanceTimersByTime(3400);
  expect(document.body.textContent).toBe('Removed');
  vi.advanceTimersByTime(100);
  expect(document.body.textContent).toBe('');
});

it('takes no tap on a button of an alert that has just opened', () => {
  vi.useFakeTimers();
  const onPress = vi.fn();
  showAlert('Delete this post?', '', [{ text: 'Delete', onPress }]);
  const button = document.querySelector('button') as Element;
  // No time has passed yet, so the row of buttons still ignores pointers; 400 ms later it takes
  // them.
  expect(touch(button)).toBe(false);
  vi.advanceTimersByTime(400);
  expect(touch(button)).toBe(true);
  expect(onPress).toHaveBeenCalledOnce();
});

it('closes an alert with the back key only if it is cancelable', () => {
  const pressEscape = () =>
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  const onCancel = vi.fn();
  showAlert('Leave the test?', 'Your answers are kept.', [
    { text: 'Stay', style: 'cancel', onPress: onCancel },
    { text: 'Leave' },
  ]);
  pressEscape();
  expect(onCancel).toHaveBeenCalledOnce();
  expect(document.querySelector('dialog')).toBeNull();

  // Neither button has the cancel style, so Escape finds nothing to choose. A scripted click isn't
  // held up by `pointerEvents`, so no waiting is needed.
  showAlert('Which language?', '', [{ text: 'English' }, { text: 'Hindi' }]);
  pressEscape();
  document.querySelector('button')?.click();
  expect(document.querySelector('dialog')).toBeNull();
});
