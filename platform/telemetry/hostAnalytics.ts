import { activity, type HostRecord } from '../host';

/** An event that can't be sent is lost: no screen may fail or wait for it. */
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
