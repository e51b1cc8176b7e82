import { parseJson, readRecords } from '../read';
import { getItem, removeItem, setItem } from '../storage/deviceStorage';

/** One event, ready to be sent. */
export type StoredEvent = Readonly<Record<string, unknown>>;

/** The oldest events are dropped beyond this limit. */
export const MAX_EVENTS = 500;

const WRITE_AFTER_MS = 1000;

/**
 * Persists unsent events for the next launch. Managers with the same key share one entry; the first one in a
 * run gets the previous run's events.
 */
class EventCache {
  private readonly unsent = new Map<object, readonly StoredEvent[]>();
  private writing: ReturnType<typeof setTimeout> | undefined;
  private leftovers: Promise<readonly StoredEvent[]> | undefined;

  constructor(private readonly key: string) {}

  async takeLeftovers(): Promise<readonly StoredEvent[]> {
    if (this.leftovers) {
      await this.leftovers;
      return [];
    }
    this.leftovers = getItem(this.key).then(
      (text) => readRecords(parseJson(text)),
      () => [],
    );
    return this.leftovers;
  }

  /** Records the owner's unsent events. Rapid changes are batched into one write. */
  keep(owner: object, events: readonly StoredEvent[]): void {
    if (events.length) this.unsent.set(owner, events);
    else this.unsent.delete(owner);
    this.writing ??= setTimeout(() => this.write(), WRITE_AFTER_MS);
  }

  private write(): void {
    this.writing = undefined;
    const events = [...this.unsent.values()].flat().slice(-MAX_EVENTS);
    const written = events.length ? setItem(this.key, JSON.stringify(events)) : removeItem(this.key);
    // If storage is full, the events are still sent from memory.
    written.catch(() => {});
  }
}

const caches = new Map<string, EventCache>();

export function getEventCache(key: string): EventCache {
  const cache = caches.get(key) ?? new EventCache(key);
  caches.set(key, cache);
  return cache;
}
