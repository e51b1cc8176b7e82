import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { Scope } from '@kovani/class-player/utils/Scope';
import {
  isRecord,
  parseJson,
  readFlag,
  readList,
  readNumber,
  readRecord,
  type UnknownRecord,
} from '@kovani/platform/read';
import { MediaEvents, messageOf, type SendEvent } from './mediaEvents';

/** The history lags a little behind the data channel, so it doesn't hold a lost event at once. */
const REPAIR_DELAY_MS = 1000;
/** Nearly always the whole class in one request, since its whole audience may ask at once. */
const PAGE_SIZE = 25_000;
const REPAIR_PAGE_SIZE = 10_000;
const RETRY_DELAYS_MS = [1000, 3000];
/** How long a class goes on without its history before that is asked for again; up to twice as long. */
const RECOVERY_DELAY_MS = 30_000;
const SLICE_MS = 8;

interface Page {
  readonly list: readonly unknown[];
  readonly hasMore: boolean;
}

/** Stays pending if the scope ends first. */
const wait = (scope: Scope, milliseconds: number) =>
  new Promise<void>((resolve) => scope.after(milliseconds, resolve));

interface Options {
  /** Resolves with `list` and `has_more`. */
  fetchPage(offset: number, limit: number): Promise<UnknownRecord>;
  readonly sendEvent: SendEvent;
  onEvent(event: UnknownRecord): void;
  onRestoreChange(isRestoring: boolean, isDownloading: boolean): void;
  /** A gap that the history doesn't close. */
  onWrongOrder(): void;
  /** The events are about to come again from the class's first. */
  onStartOver(): void;
}

/** Delivers each event of a class once and in order, and fetches from the history what was missed. */
export class EventOrder {
  readonly #options: Options;
  #scope = new Scope();
  #lastId = 0;
  /** When the last numbered event was sent, which tells it from another class's or count's. */
  #lastTime = 0;
  #isRepairing = false;
  /** The history couldn't be fetched. Events are then delivered as they come, whatever is missing between them. */
  #isHistoryMissing = false;
  /**
   * When the events without a sequence number were sent, which is all that identifies them: those of the history, or
   * since the last numbered event.
   */
  readonly #unnumberedTimes = new Set<number>();
  /** Live events that wait for a restore to end; undefined while none runs. */
  #buffered: UnknownRecord[] | undefined;

  constructor(options: Options) {
    this.#options = options;
  }

  /** Whether the next restore goes on after events that have been delivered. */
  get hasBegun(): boolean {
    return this.#lastId > 0;
  }

  /** Stops whatever runs. The next restore goes on from here, unless there is a gap before. */
  pause(): void {
    if (this.#isHistoryMissing) this.#lastId = 0;
    // These will come again, too.
    if (!this.hasBegun) this.#unnumberedTimes.clear();
    this.#cancel();
    this.#buffered = undefined;
  }

  /** Stops whatever runs. The next restore starts from the class's first event. */
  reset(): void {
    this.pause();
    this.#lastId = 0;
    this.#unnumberedTimes.clear();
  }

  /**
   * Fetches everything after the last delivered event, except a first page that is already there. What the
   * history doesn't hold yet shows as a gap.
   */
  restore(firstPage?: Page): void {
    this.#cancel();
    this.#options.onRestoreChange(true, true);
    this.#buffered ??= [];
    this.#updateOldData(this.#scope, firstPage);
  }

  /** Delivers everything again, from the class's first event. */
  startOver(firstPage?: Page): void {
    this.#options.onStartOver();
    this.reset();
    this.restore(firstPage);
  }

  onData(event: unknown): void {
    if (!isRecord(event)) return;
    if (this.#buffered) this.#buffered.push(event);
    else this.#accept(event, false);
  }

  #cancel(): void {
    this.#scope.dispose();
    this.#scope = new Scope();
    this.#isRepairing = false;
    this.#isHistoryMissing = false;
  }

  #accept(event: UnknownRecord, isHistory: boolean): void {
    const id = readNumber(event.id);
    if (id > 0 && id <= this.#lastId) return;
    const isGap = id > this.#lastId + 1 && !this.#isHistoryMissing;
    if (isGap && this.#isRepairing) {
      const details = { fqname: 'ondata', expected_id: this.#lastId + 1, received_id: id };
      EventSender.sendData(MediaEvents.WRONG_ORDER, details);
      this.#cancel();
      this.#options.onWrongOrder();
    } else if (isGap && !isHistory) {
      this.#isRepairing = true;
      this.#buffered = [event];
      this.#scope.after(REPAIR_DELAY_MS, () => this.#updateOldData(this.#scope));
    } else {
      this.#isRepairing = false;
      if (id > 0) {
        this.#lastId = id;
        this.#lastTime = readNumber(event.ct);
      }
      if (!isHistory && id > 0) this.#unnumberedTimes.clear();
      else if (!isHistory) this.#unnumberedTimes.add(readNumber(event.ct));
      const { d, ...rest } = event;
      this.#options.onEvent(d === undefined ? rest : { ...rest, data: d });
    }
  }

  /** Delivers each page while the next one loads. */
  async #updateOldData(scope: Scope, firstPage?: Page): Promise<void> {
    const commit = EventSender.getOrCreateProfile('HISTORY_COMMIT');
    const limit = this.#isRepairing ? REPAIR_PAGE_SIZE : PAGE_SIZE;
    const delivered = new Set(this.#unnumberedTimes);
    // The last event comes again, to show that this is still the same history.
    let isOverlapping = this.#lastId > 0 && !this.#isRepairing;
    let offset = this.#lastId - Number(isOverlapping);
    let next = firstPage ? Promise.resolve(firstPage) : this.#updateOldDataUtil(scope, offset, limit);
    let hasMore = true;
    while (hasMore) {
      const page = await next;
      if (scope.isDisposed) return;
      if (!page) {
        this.#isRepairing = false;
        this.#isHistoryMissing = true;
        this.#recover(scope);
        break;
      }
      const list = isOverlapping ? this.#listAfterLast(page) : page.list;
      if (!list) {
        this.startOver();
        return;
      }
      isOverlapping = false;
      offset += page.list.length;
      hasMore = page.hasMore;
      if (hasMore) {
        next = this.#updateOldDataUtil(scope, offset, limit);
      } else {
        this.#options.onRestoreChange(true, false);
        commit.start();
      }
      await this.#updateNewData(scope, list, delivered);
    }
    this.#afterUpdateOldData(scope, commit.end().dts);
  }

  /** Undefined if the history doesn't hold the last delivered event, so that its numbers mean something else. */
  #listAfterLast({ list }: Page): readonly unknown[] | undefined {
    const place = list.findIndex((entry) => {
      const { id, ct } = readRecord(parseJson(readRecord(entry).data));
      return readNumber(id) === this.#lastId && readNumber(ct) === this.#lastTime;
    });
    return place < 0 ? undefined : list.slice(place + 1);
  }

  /** Starts over once the history is back: a board that misses a slide shows wrong ones from then on. */
  async #recover(scope: Scope): Promise<void> {
    await wait(scope, RECOVERY_DELAY_MS * (1 + Math.random()));
    const page = await this.#updateOldDataUtil(scope, 0, PAGE_SIZE, RETRY_DELAYS_MS.length);
    if (scope.isDisposed) return;
    if (page) this.startOver(page);
    else this.#recover(scope);
  }

  /** Resolves with undefined after the last failed try. */
  async #updateOldDataUtil(
    scope: Scope,
    offset: number,
    limit: number,
    failures = 0,
  ): Promise<Page | undefined> {
    const { fetchPage, sendEvent } = this.#options;
    const startedAt = Date.now();
    try {
      const page = await fetchPage(offset, limit);
      if (scope.isDisposed) return undefined;
      const list = readList(page.list);
      const hasMore = readFlag(page.has_more) && list.length > 0;
      sendEvent(
        'HISTORY_DOWNLOAD_TIME',
        { Offset: hasMore ? offset + list.length : offset, Limit: limit, Retry: failures },
        { [MeasureFields.Measure2]: Date.now() - startedAt },
      );
      return { list, hasMore };
    } catch (error) {
      if (scope.isDisposed) return undefined;
      sendEvent('HISTORY_FAILURE', { msg: messageOf(error) });
    }
    const delay = RETRY_DELAYS_MS[failures];
    if (delay === undefined) return undefined;
    await wait(scope, delay);
    return this.#updateOldDataUtil(scope, offset, limit, failures + 1);
  }

  /** Each slice, and whatever follows the last, runs in a task of its own. */
  async #updateNewData(
    scope: Scope,
    entries: readonly unknown[],
    delivered: ReadonlySet<number>,
  ): Promise<void> {
    let index = 0;
    await wait(scope, 0);
    while (index < entries.length) {
      const deadline = Date.now() + SLICE_MS;
      while (index < entries.length && Date.now() < deadline && !scope.isDisposed) {
        const event = parseJson(readRecord(entries[index++]).data);
        if (!isRecord(event)) continue;
        if (readNumber(event.id) === 0) {
          this.#unnumberedTimes.add(readNumber(event.ct));
          if (delivered.has(readNumber(event.ct))) continue;
        }
        try {
          this.#accept(event, true);
        } catch {
          // One event that can't be drawn must not cost the learner the rest of the class.
        }
      }
      await wait(scope, 0);
    }
  }

  #afterUpdateOldData(scope: Scope, updateTime: number): void {
    const heldBack = this.#buffered ?? [];
    this.#buffered = undefined;
    for (const event of heldBack) {
      if (readNumber(event.id) > 0 || !this.#unnumberedTimes.has(readNumber(event.ct))) this.onData(event);
      if (scope.isDisposed) return;
    }
    this.#options.onRestoreChange(false, false);
    this.#options.sendEvent('HISTORY_UPDATE_TIME', {}, { [MeasureFields.Measure2]: updateTime });
  }
}
