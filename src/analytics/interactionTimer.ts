import type { ClickName } from './clickNames';
import type { LoadName } from './loadNames';
import { type EventProperties, sendSegmentEvent } from './transports';

interface Action {
  /** The screen on which the learner acts. */
  readonly screenName: string;
  /** What the learner then waits for. */
  readonly interactionType: LoadName;
  readonly waitingForNetworkResponse?: boolean;
}

interface Reaction {
  /** Milliseconds that the server took of it. */
  readonly networkResponseTimer?: number;
  readonly meta?: EventProperties;
}

/** A result that comes later than this was brought about by something else. */
const LONGEST_WAIT = 60_000;

const waits = new Map<LoadName, Action & { readonly clickName: ClickName; readonly startedAt: number }>();

/** Measures how long learners wait for what they asked for. */
export const interactionTimer = {
  trackActionEvent(clickName: ClickName, action: Action): void {
    waits.set(action.interactionType, { ...action, clickName, startedAt: Date.now() });
  },

  trackReactionEvent(loadName: LoadName, { networkResponseTimer, meta }: Reaction = {}): void {
    const wait = waits.get(loadName);
    if (!wait) return;
    waits.delete(loadName);
    const duration = Date.now() - wait.startedAt;
    if (duration > LONGEST_WAIT) return;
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
} as const;
