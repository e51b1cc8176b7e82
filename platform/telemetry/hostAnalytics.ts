import { activity, type HostRecord } from '../host';

/** Analytics must never break or block a screen, so an event that fails is dropped. */
export function attempt(send: () => void): void {
  try {
    send();
  } catch {}
}

/** The product analytics. */
export const sendSegmentEvent = (name: string, properties: HostRecord = {}): void =>
  attempt(() => activity.sendSegmentAnalytics?.(name, { ...properties }));

/** The host app's own analytics; the record's `name` is the event's display name. */
export const sendEsEvent = (event: HostRecord & { readonly name: string }): void =>
  attempt(() => activity.sendEsAnalytics?.({ ...event }));
