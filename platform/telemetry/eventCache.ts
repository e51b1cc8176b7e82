import { getItem, removeItem, setItem } from '../storage/deviceStorage';

/** One event, ready to be sent. */
export type StoredEvent = Readonly<Record<string, unknown>>;

/** Older events are given up. */
export const MOST_EVENTS = 500;

const WRITE_AFTER_MS = 1000;

/**
 * Events that were not sent yet, kept on the device so that the next run can send them. Managers with the
 * same key share one entry; the first of a run gets what the last run left.
 */
class EventShelf {
  private readonly unsent = new Map<object, readonly StoredEvent[]>();
  private writing: ReturnType<typeof setTimeout> | undefined;
  private leftovers: Promise<readonly StoredEvent[]> | undefined;

  constructor(private readonly key: string) {}

  async takeLeftovers(): Promise<readonly StoredEvent[]> {
    if (this.leftovers) {
      await this.leftovers;
      return [];
    }
    this.leftovers = getItem(this.key).then(parseEvents, () => []);
    return this.leftovers;
  }

  /** Notes what the owner still has to send; the device is written once for many quick changes. */
  keep(owner: object, events: readonly StoredEvent[]): void {
    if (events.length) this.unsent.set(owner, events);
    else this.unsent.delete(owner);
    this.writing ??= setTimeout(() => this.write(), WRITE_AFTER_MS);
  }

  private write(): void {
    this.writing = undefined;
    const events = [...this.unsent.values()].flat().slice(-MOST_EVENTS);
    const written = events.length ? setItem(this.key, JSON.stringify(events)) : removeItem(this.key);
    // A full device keeps nothing; the events are still sent from memory.
    written.catch(() => {});
  }
}

const shelves = new Map<string, EventShelf>();

export function eventShelf(key: string): EventShelf {
  const shelf = shelves.get(key) ?? new EventShelf(key);
  shelves.set(key, shelf);
  return shelf;
}

function parseEvents(text: string | null): readonly StoredEvent[] {
  const stored: unknown = text === null ? [] : JSON.parse(text);
  return Array.isArray(stored) ? stored.filter((event) => typeof event === 'object' && event !== null) : [];
}
