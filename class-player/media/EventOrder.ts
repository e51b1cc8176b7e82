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

/** The history lags a little behind the data channel. */
const HISTORY_DELAY_MS = 1000;
/** Parsing a larger page would freeze a cheap phone. */
const PAGE_SIZE = 5000;
const RETRY_DELAYS_MS = [1000, 3000];
const SLICE = { events: 2000, milliseconds: 8 } as const;

interface Options {
  /** Resolves with `list` and `has_more`. */
  fetchPage(offset: number, limit: number): Promise<UnknownRecord>;
  readonly sendEvent: SendEvent;
  onEvent(event: UnknownRecord, isHistory: boolean): void;
  onRestoreChange(isRestoring: boolean, isDownloading: boolean): void;
  /** A gap that the history doesn't close. */
  onWrongOrder(): void;
  /** The history can't be had. Nothing more is delivered. */
  onFailure(): void;
}

/** Delivers each event of a class once and in order, and fetches from the history what was missed. */
export class EventOrder {
  readonly #options: Options;
  #scope = new Scope();
  #lastId = 0;
  #isRepairing = false;
  /** Live events that wait for a restore to end; undefined while none runs. */
  #heldBack: UnknownRecord[] | undefined;

  constructor(options: Options) {
    this.#options = options;
  }

  /** Stops whatever runs. The next restore starts from the class's first event. */
  reset(): void {
    this.#cancel();
    this.#lastId = 0;
    this.#heldBack = undefined;
  }

  /** Fetches everything after the last delivered event. */
  restore(): void {
    this.#cancel();
    this.#options.onRestoreChange(true, true);
    this.#startDownload();
  }

  onData(event: unknown): void {
    if (!isRecord(event)) return;
    if (this.#heldBack) this.#heldBack.push(event);
    else this.#accept(event, false);
  }

  #cancel(): void {
    this.#scope.dispose();
    this.#scope = new Scope();
    this.#isRepairing = false;
  }

  #accept(event: UnknownRecord, isHistory: boolean): void {
    const id = readNumber(event.id);
    if (id > 0 && id <= this.#lastId) return;
    const isGap = id > this.#lastId + 1;
    if (isGap && this.#isRepairing) {
      const details = { fqname: 'ondata', expected_id: this.#lastId + 1, received_id: id };
      EventSender.sendData(MediaEvents.WRONG_ORDER, details);
      this.#cancel();
      this.#options.onWrongOrder();
    } else if (isGap && !isHistory) {
      this.#isRepairing = true;
      this.#startDownload();
      this.#heldBack?.push(event);
    } else {
      this.#isRepairing = false;
      if (id > 0) this.#lastId = id;
      const { d, ...rest } = event;
      this.#options.onEvent(d === undefined ? rest : { ...rest, data: d }, isHistory);
    }
  }

  #startDownload(): void {
    const scope = this.#scope;
    this.#heldBack ??= [];
    scope.after(HISTORY_DELAY_MS, () => this.#download(scope, this.#lastId, [], 0));
  }

  async #download(
    scope: Scope,
    offset: number,
    entries: readonly unknown[],
    failures: number,
  ): Promise<void> {
    const { fetchPage, sendEvent, onRestoreChange, onFailure } = this.#options;
    const asked = Date.now();
    let page: UnknownRecord;
    try {
      page = await fetchPage(offset, PAGE_SIZE);
    } catch (error) {
      if (scope.isDisposed) return;
      sendEvent('HISTORY_FAILURE', { msg: messageOf(error) });
      const delay = RETRY_DELAYS_MS[failures];
      if (delay === undefined) onFailure();
      else scope.after(delay, () => this.#download(scope, offset, entries, failures + 1));
      return;
    }
    if (scope.isDisposed) return;
    const list = readList(page.list);
    const hasMore = readFlag(page.has_more) && list.length > 0;
    const next = hasMore ? offset + list.length : offset;
    sendEvent(
      'HISTORY_DOWNLOAD_TIME',
      { Offset: next, Limit: PAGE_SIZE, Retry: failures },
      { [MeasureFields.Measure2]: Date.now() - asked },
    );
    if (hasMore) return this.#download(scope, next, entries.concat(list), 0);
    onRestoreChange(true, false);
    this.#replay(scope, entries.concat(list));
  }

  #replay(scope: Scope, entries: readonly unknown[]): void {
    const began = Date.now();
    let index = 0;
    let lastTime = 0;
    const runSlice = () => {
      const end = Math.min(entries.length, index + SLICE.events);
      const deadline = Date.now() + SLICE.milliseconds;
      while (index < end && Date.now() < deadline && !scope.isDisposed) {
        const event = parseJson(readRecord(entries[index++]).data);
        if (!isRecord(event)) continue;
        lastTime = readNumber(event.ct, lastTime);
        try {
          this.#accept(event, true);
        } catch {
          // One event that can't be drawn must not cost the learner the rest of the class.
        }
      }
      if (index < entries.length) scope.after(0, runSlice);
      else if (!scope.isDisposed) this.#finish(scope, lastTime, began);
    };
    runSlice();
  }

  #finish(scope: Scope, lastTime: number, began: number): void {
    const heldBack = this.#heldBack ?? [];
    this.#heldBack = undefined;
    for (const event of heldBack) {
      // Without a number, only its time tells whether the history had it.
      if (readNumber(event.id) > 0 || readNumber(event.ct) > lastTime) this.onData(event);
      if (scope.isDisposed) return;
    }
    this.#options.onRestoreChange(false, false);
    this.#options.sendEvent('HISTORY_UPDATE_TIME', {}, { [MeasureFields.Measure2]: Date.now() - began });
  }
}
