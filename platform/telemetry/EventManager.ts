import { fetchInTime } from '../network/fetchInTime';
import { readRecord } from '../read';
import { getEventCache, MAX_EVENTS, type StoredEvent } from './eventCache';
import { withoutSecrets } from './withoutSecrets';

type Fields = Readonly<Record<string, unknown>>;

interface EventManagerOptions {
  readonly headers?: Readonly<Record<string, string>>;
  /** Wraps the batch in an object: the default nest, with the events under the key. */
  readonly isNestedStructure?: boolean;
  readonly keyOfNesting?: string;
  readonly defaultNest?: Fields;
  /** Persists unsent events across app restarts, for the user named by `userId`, whose token they need. */
  readonly shouldEnableLocalCachingByDefault?: boolean;
  /** Uses Unix seconds instead of ISO strings for timestamps. */
  readonly isUnixTime?: boolean;
}

const BATCH_SIZE = 50;
const COLLECT_MS = 5000;
const FIRST_RETRY_MS = 5000;
const MAX_RETRY_MS = 5 * 60 * 1000;
const REQUEST_TIMEOUT_MS = 30_000;

/** The result of posting a batch. A rejected token pauses the loop until a new one is set. */
type Outcome = 'sent' | 'rejected' | 'failed' | 'unauthorised';

/**
 * Queues metric events and posts them in batches to one URL. Call `resumeEventLoop` to start, once the token
 * is set. Failed posts are retried with backoff. Secrets are stripped from events.
 */
export class EventManager {
  /** True when no URL is configured. */
  readonly isNoop: boolean;

  onEventPostingFailure: (error: unknown) => void = () => {};

  private pending: readonly StoredEvent[] = [];
  private headers: Readonly<Record<string, string>>;
  private failures = 0;
  private isRunning = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private posting: Promise<Outcome> | undefined;
  private readonly shelf: ReturnType<typeof getEventCache> | undefined;
  private readonly restored: Promise<void>;

  constructor(
    private readonly url: string,
    private readonly options: EventManagerOptions,
    private args: Fields,
  ) {
    this.isNoop = url === '';
    this.headers = options.headers ?? {};
    if (options.shouldEnableLocalCachingByDefault && !this.isNoop) {
      const stream = options.defaultNest?.name ?? '';
      this.shelf = getEventCache(`unsent_events_${url}_${stream}_${args.userId ?? ''}`);
    }
    this.restored = this.restore();
  }

  /** Updates the sender fields of later events. */
  updateArgs(args: Fields): void {
    this.args = { ...this.args, ...args };
  }

  updateMeta({ headers }: { readonly headers: Readonly<Record<string, string>> }): void {
    this.headers = { ...this.headers, ...headers };
  }

  sendData(name: string, label: unknown, measures: Fields): void {
    if (this.isNoop) return;
    const now = new Date();
    const time = this.options.isUnixTime ? Math.floor(now.getTime() / 1000) : now.toISOString();
    const event = readRecord(withoutSecrets({ ...this.args, name, label, ...measures, time }));
    this.setPending([...this.pending, event]);
    this.schedule(COLLECT_MS);
  }

  /** Starts sending, or resumes immediately after a failure or a rejected token. */
  resumeEventLoop(): void {
    this.isRunning = true;
    this.failures = 0;
    clearTimeout(this.timer);
    this.timer = undefined;
    this.schedule(0);
  }

  /** Sends all queued events now. Stops at the first failed post and leaves the rest queued. */
  async flushAll(): Promise<void> {
    await this.restored;
    while (this.pending.length) {
      const outcome = await this.post();
      if (outcome === 'failed' || outcome === 'unauthorised') return;
    }
  }

  private async restore(): Promise<void> {
    const leftovers = await this.shelf?.takeLeftovers();
    if (!leftovers?.length) return;
    this.setPending([...leftovers, ...this.pending]);
    this.schedule(COLLECT_MS);
  }

  private setPending(events: readonly StoredEvent[]): void {
    this.pending = events.slice(-MAX_EVENTS);
    this.shelf?.keep(this, this.pending);
  }

  /** Each post that ends schedules the next one. */
  private schedule(delay: number): void {
    if (!this.isRunning || !this.pending.length || this.posting || this.timer !== undefined) return;
    this.timer = setTimeout(() => {
      this.timer = undefined;
      // `flushAll` may have sent them meanwhile.
      if (this.pending.length) this.post();
    }, delay);
  }

  /** One post at a time: concurrent callers share the in-flight promise. */
  private post(): Promise<Outcome> {
    this.posting ??= this.postBatch().finally(() => {
      this.posting = undefined;
      this.schedule(this.failures ? retryDelay(this.failures) : COLLECT_MS);
    });
    return this.posting;
  }

  private async postBatch(): Promise<Outcome> {
    const batch = this.pending.slice(0, BATCH_SIZE);
    const { headers } = this;
    const outcome = await this.send(batch);
    if (outcome === 'sent' || outcome === 'rejected') {
      this.failures = 0;
      this.setPending(this.pending.filter((event) => !batch.includes(event)));
    } else {
      this.failures += 1;
      // If the token changed during the request, the new one still has to be tried.
      if (outcome === 'unauthorised' && headers === this.headers) this.isRunning = false;
    }
    return outcome;
  }

  private async send(batch: readonly StoredEvent[]): Promise<Outcome> {
    const request = {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...this.headers },
      body: JSON.stringify(this.nest(batch)),
    };
    try {
      const { ok, status } = await fetchInTime(this.url, request, REQUEST_TIMEOUT_MS);
      if (ok) return 'sent';
      this.onEventPostingFailure(new Error(`Events were refused with status ${status}`));
      return refusal(status);
    } catch (error) {
      this.onEventPostingFailure(error);
      return 'failed';
    }
  }

  private nest(batch: readonly StoredEvent[]): unknown {
    const { isNestedStructure, keyOfNesting = 'data', defaultNest } = this.options;
    return isNestedStructure ? { ...defaultNest, [keyOfNesting]: batch } : batch;
  }
}

function retryDelay(failures: number): number {
  return Math.min(MAX_RETRY_MS, FIRST_RETRY_MS * 2 ** (failures - 1));
}

/** Permanently rejected events must not block the queue. */
function refusal(status: number): Outcome {
  if (status === 401 || status === 403) return 'unauthorised';
  const mayPass = status >= 500 || status === 408 || status === 429;
  return mayPass ? 'failed' : 'rejected';
}
