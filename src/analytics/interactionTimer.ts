import type { ClickName } from './clickNames';
import type { LoadName } from './loadNames';
import { type EventProperties, sendSegmentEvent } from './transports';

interface Action {
  readonly screenName: string;
  /** The result that the learner is waiting for. */
  readonly interactionType: LoadName;
  readonly waitingForNetworkResponse?: boolean;
}

interface Reaction {
  /** The request's share of the wait, in milliseconds. */
  readonly networkResponseTimer?: number;
  readonly meta?: EventProperties;
}

/** A later result is assumed to be unrelated to the interaction. */
const MAX_WAIT_MS = 60_000;

const waits = new Map<LoadName, Action & { readonly clickName: ClickName; readonly startedAt: number }>();

/** Measures the time from an interaction to its visible result. */
export const interactionTimer = {
  trackActionEvent(clickName: ClickName, action: Action): void {
    waits.set(action.interactionType, { ...action, clickName, startedAt: Date.now() });
  },

  trackReactionEvent(loadName: LoadName, { networkResponseTimer, meta }: Reaction = {}): void {
    const wait = waits.get(loadName);
    if (!wait) return;
    waits.delete(loadName);
    const duration = Date.now() - wait.startedAt;
    if (duration > MAX_WAIT_MS) return;
    sendSegmentEvent('Interaction Time', {
      ...meta,
      click_name: wait.clickName,
      screen_name: wait.screenName,
      interaction_type: loadName,
      is_waiting_for_network: wait.waitingForNetworkResponse ?? false,
      network_duration: networkResponseTimer,
      duration,
    });
  },

  reset(): void {
    waits.clear();
  },
} as const;
