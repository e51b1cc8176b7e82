import type { Subscription } from '../types';
import { onAppStateChange } from './appState';
import { steadyNow } from './steadyNow';

/**
 * Reports, when the app returns to the foreground, the milliseconds that `steadyNow` missed while the phone
 * slept. A date set back in the meantime reports nothing.
 */
export function onSleep(listener: (slept: number) => void): Subscription {
  let gapBefore: number | undefined;
  return onAppStateChange((appState) => {
    const gap = Date.now() - steadyNow();
    const slept = gap - (gapBefore ?? gap);
    gapBefore = appState === 'active' ? undefined : gap;
    if (slept >= 1000) listener(slept);
  });
}
