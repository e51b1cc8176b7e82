import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import { Listeners } from '@kovani/class-player/utils/Listeners';
import { takeBreaks } from '@kovani/class-player/utils/takeBreaks';
import { readText } from '@kovani/platform/read';
import { checkFields } from '@kovani/platform/requiredFields';
import type { Subscription } from '@kovani/platform/types';
import type { CanvasOptions } from './CanvasReader';
import { EventLists, type PollRecord, type SyncPoint, type TimelineEntry } from './EventLists';
import { type ClassEvent, eventName, readRecordedEvent } from './events';
import {
  activeSlideAt,
  type HandoutBanner,
  handoutBannerAt,
  readControlChange,
  type SeekPosition,
  seekPositionAt,
  syncPointAt,
} from './seekPosition';
import type { Slide } from './slides';

const EVENTS_BETWEEN_BREAKS = 128;

/** Reads an event by itself. A paste also needs what it copies. */
function checkEvent(event: ClassEvent, options: CanvasOptions): void {
  const name = readText(eventName(event));
  if (name === EVENTS.PASTE_DRAWING_OBJECTS_V2) return;
  checkFields(name, event.data, (data) => {
    const checked = { ...event, data };
    new EventLists(options).add(checked);
    if (event.plugin === PLUGINS.Control) readControlChange(checked);
  });
}

/** A class's timeline. All times are timeline milliseconds (see `ClassEvent`). */
export class PreProcessor {
  readonly #replaced = new Listeners();
  #options: CanvasOptions;
  #lists: EventLists;
  #replacement: EventLists | undefined;

  constructor(options: CanvasOptions = {}) {
    this.#options = options;
    this.#lists = new EventLists(options);
  }

  get events(): readonly TimelineEntry[] {
    return this.#lists.events;
  }

  get slidesList(): readonly Slide[] {
    return this.#lists.slides;
  }

  get syncEvents(): readonly SyncPoint[] {
    return this.#lists.syncEvents;
  }

  get pollChangeEventsMap(): ReadonlyMap<string, PollRecord> {
    return this.#lists.pollChangeEvents;
  }

  /** Only a recording with pings can keep its chat in step with the video. */
  get shouldSyncChat(): boolean {
    return this.#lists.classPingEvents.length > 0;
  }

  /** Undefined while the timeline is empty. */
  get lastEventTime(): number | undefined {
    return this.events.at(-1)?.time;
  }

  /** Sets what is only known once the class has loaded. Call it before the first event. */
  configure(options: CanvasOptions): void {
    this.#options = { ...this.#options, ...options };
    if (this.events.length === 0) this.#swap(new EventLists(this.#options));
  }

  processEvent(event: ClassEvent): void {
    checkEvent(event, this.#options);
    this.#lists.add(event);
  }

  /**
   * Files a recording's raw events in slices, then swaps them in at once. A later `replace` or `reset`
   * overtakes it, and it then changes nothing.
   */
  async replace(rawEvents: readonly unknown[]): Promise<void> {
    const lists = new EventLists(this.#options);
    this.#replacement = lists;
    const takeBreak = takeBreaks();
    for (let at = 0; at < rawEvents.length; at++) {
      const event = readRecordedEvent(rawEvents, at, lists.events.at(-1)?.time ?? 0);
      if (event) {
        checkEvent(event, this.#options);
        lists.add(event);
      }
      if (at % EVENTS_BETWEEN_BREAKS > 0) continue;
      await takeBreak();
      if (this.#replacement !== lists) return;
    }
    for (const [id, poll] of lists.pollChangeEvents) {
      poll.isAnswered = this.pollChangeEventsMap.get(id)?.isAnswered ?? false;
    }
    this.#swap(lists);
  }

  reset(): void {
    this.#swap(new EventLists(this.#options));
  }

  /** Called after `replace` and `reset`: every slide and event is then a new object. */
  onReplace(listener: () => void): Subscription {
    return this.#replaced.add(listener);
  }

  getSeekPosition(time: number): SeekPosition {
    return seekPositionAt(this.#lists, time);
  }

  getSeekedActiveSlide(time: number): number {
    return activeSlideAt(this.#lists, time);
  }

  getSeekedSyncEvent(time: number): SyncPoint | null {
    return syncPointAt(this.#lists, time);
  }

  getSeekedHDAnnouncementBanner(time: number): HandoutBanner {
    return handoutBannerAt(this.#lists, time);
  }

  /** When the educator last announced a handout, or ended an announcement. */
  get lastAnnouncedAt(): number | undefined {
    return this.#lists.handoutAnnouncementEvents.at(-1)?.time;
  }

  getHidIfHandoutSlide(slideIndex: number): string {
    return this.slidesList[slideIndex]?.hId ?? '';
  }

  #swap(lists: EventLists): void {
    this.#replacement = undefined;
    this.#lists = lists;
    this.#replaced.emit();
  }
}
