/*
 * Derives the app's state from the page's visibility and a simulated cover, and tells listeners
 * when the result changes.
 */
import type { AppStateName, Subscription } from '../types';

export type { AppStateName } from '../types';

const listeners = new Set<(state: AppStateName) => void>();
let isCovered = false;
let last = currentAppState();
document.addEventListener('visibilitychange', notify);

export function currentAppState(): AppStateName {
  return isCovered || document.visibilityState === 'hidden' ? 'background' : 'active';
}

export function onAppStateChange(listener: (state: AppStateName) => void): Subscription {
  // A wrapper of its own lets the same listener subscribe twice and be removed once.
  const own = (state: AppStateName) => listener(state);
  listeners.add(own);
  return { remove: () => listeners.delete(own) };
}

/** Simulates another screen covering or uncovering the app. */
export function setAppCovered(covered: boolean): void {
  isCovered = covered;
  notify();
}

function notify(): void {
  const state = currentAppState();
  // Hiding a page that is already covered changes nothing.
  if (state === last) return;
  last = state;
  for (const listener of [...listeners]) listener(state);
}
