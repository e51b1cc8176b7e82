import { fireEvent, screen } from '@testing-library/react';

type Name = string | RegExp;

/** Clicks an element that the test has already looked up; fails the test if there was none. */
export function tap(element: Element | null | undefined): void {
  if (!element) throw new Error('There is no element to tap');
  fireEvent.click(element);
}

/**
 * Taps as a finger does, so that a `TapGuard` gets the tap instead of what it covers. Returns whether the element got
 * it. The other functions press like a keyboard or a screen reader, since tests go on faster than people do.
 */
export function touch(element: Element): boolean {
  if (element.closest('[style*="pointer-events: none"]')) return false;
  const guards = [...document.querySelectorAll('[data-testid="tap-guard"]')];
  const guard = guards.find(({ parentElement }) => parentElement?.contains(element));
  tap(guard ?? element);
  return guard === undefined;
}

/** Waits for the one element with this text and clicks it. */
export async function tapText(text: Name): Promise<void> {
  tap(await screen.findByText(text));
}

/** Waits for buttons with this name and clicks the first. Buttons of covered screens don't count. */
export async function tapButton(name: Name): Promise<void> {
  tap((await screen.findAllByRole('button', { name }))[0]);
}

/** The phone's back key. */
export const pressBack = () => fireEvent.keyDown(document.body, { key: 'Escape' });
