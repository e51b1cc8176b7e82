/*
 * Drives the browser's connection events by hand to check what a subscriber hears.
 */
import { expect, it, vi } from 'vitest';
import { onConnectivityChange } from './connectivity';

it('reports the current state on subscribing, then each change', () => {
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const heard: boolean[] = [];
  const subscription = onConnectivityChange((connected) => heard.push(connected));
  expect(heard).toEqual([false]);
  online.mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
  subscription.remove();
  // If `remove` left the listener in place, this event would add a second `true`.
  window.dispatchEvent(new Event('online'));
  expect(heard).toEqual([false, true]);
});
