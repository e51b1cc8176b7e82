import type { AppStateName, Subscription } from '../types';

export type { AppStateName } from '../types';

const listeners = new Set<(state: AppStateName) => void>();
let isCovered = false;
let last = currentAppState();
document.addEventListener('visibilitychange', tell);

export function currentAppState(): AppStateName {
  return isCovered || document.visibilityState === 'hidden' ? 'background' : 'active';
}

export function onAppStateChange(listener: (state: AppStateName) => void): Subscription {
  const own = (state: AppStateName) => listener(state);
  listeners.add(own);
  return { remove: () => listeners.delete(own) };
}

/** Another screen of the phone stands in front of the app, or goes away again. */
export function coverApp(covered: boolean): void {
  isCovered = covered;
  tell();
}

function tell(): void {
  const state = currentAppState();
  if (state === last) return;
  last = state;
  for (const listener of [...listeners]) listener(state);
}
