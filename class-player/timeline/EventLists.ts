import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import { generateUUID } from '@kovani/platform/device/idUtils';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { type CanvasOptions, CanvasReader } from './CanvasReader';
import { type ClassEvent, eventName } from './events';
import type { Slide, SlideEvent, SlideMark } from './slides';
import { getSlideImageUrl } from './slideUrls';
import { undoLastAction, undoLastOperation } from './undo';

export interface PollRecord {
  totalDuration: number;
  /** Known once the poll has closed, like `pollId`. */
  pollChoices: unknown;
  readonly answer: unknown;
  pollId: string | null;
  /** The poll overlay sets it when the learner answers in a replay. */
  isAnswered: boolean;
}

/** Ties the ordering id that notes are stored with to a time of the class. */
export interface SyncPoint {
  readonly orderId: number;
  readonly time: number;
}

/** Slide changes closer together than this are a flick through the deck; only the last counts. */
const FLICK_TIME = 100;

/** Canvas events, which are nearly all of a class, are kept in parsed form only, to save memory. */
export type TimelineEntry = ClassEvent | SlideEvent;

/** A timeline's events, filed by what they concern. */
export class EventLists {
  readonly events: TimelineEntry[] = [];
  readonly slides: Slide[];
  readonly slideChangeEvents: SlideMark[] = [];
  readonly addSlideEvents: SlideMark[] = [];
  /** Control events other than pings and sync points, which are many and have their own lists. */
  readonly controlWrapperEvents: ClassEvent[] = [];
  readonly classPingEvents: ClassEvent[] = [];
  readonly syncEvents: SyncPoint[] = [];
  readonly chatEvents: ClassEvent[] = [];
  readonly handoutAnnouncementEvents: ClassEvent[] = [];
  readonly pollChangeEvents = new Map<string, PollRecord>();

  readonly #options: CanvasOptions;
  readonly #canvas: CanvasReader;

  constructor(options: CanvasOptions) {
    this.#options = options;
    this.#canvas = new CanvasReader(options);
    this.slides = [{ ...this.#readSlide({}, 0), isStartingBoard: true }];
  }

  add(event: ClassEvent): void {
    switch (event.plugin) {
      case PLUGINS.CanvasWrapper:
        this.events.push(this.#addCanvasEvent(event) ?? event);
        return;
      case PLUGINS.DrawingBoardControls:
        this.#addBoardEvent(event);
        break;
      case PLUGINS.Control:
        this.#addControlEvent(event);
        break;
      case PLUGINS.Chat:
        this.chatEvents.push(event);
        break;
      case PLUGINS.Poll:
        this.#addPollEvent(event.data);
        break;
    }
    this.events.push(event);
  }

  #readSlide(data: UnknownRecord, addedAt: number): Slide {
    const { u, bg, bc, uid, slideType, meta } = optional(data);
    return {
      uid: readText(uid) || generateUUID(),
      events: [],
      image: getSlideImageUrl(readText(u), this.#options),
      bgImage: getSlideImageUrl(readText(bg), this.#options),
      bgColor: readText(bc) || '#fff',
      slideType: readText(slideType),
      hId: readText(readRecord(meta).hId),
      addedAt,
      startTime: null,
    };
  }

  #readSlideEvent(data: UnknownRecord, time: number): SlideEvent | undefined {
    const index = this.events.length;
    const action = this.#canvas.read(data, index);
    return action && { action, index, time, aId: optional(data).aId ?? undefined, undoneAt: undefined };
  }

  #addCanvasEvent({ data: { id, data }, time }: ClassEvent): SlideEvent | undefined {
    const slideIndex = readNumber(id, -1);
    if (slideIndex < 0) return undefined;
    const payload = readRecord(data);
    const event = this.#readSlideEvent(payload, time);
    const slide = this.slides[slideIndex];
    if (!event || !slide) return undefined;
    if (event.action.type === 'undo') {
      (readFlag(payload.useAId) ? undoLastAction : undoLastOperation)(slide.events, event.index);
    }
    slide.events.push(event);
    return event;
  }

  #addBoardEvent(event: ClassEvent): void {
    const { data, time } = event;
    if (data.e === EVENTS.ADD_SLIDE) {
      const slide = Math.min(Math.max(readNumber(data.i, this.slides.length), 0), this.slides.length);
      this.slides.splice(slide, 0, this.#readSlide(data, time));
      this.addSlideEvents.push({ slide, time });
    } else if (data.e === EVENTS.SLIDE_CHANGE) {
      this.#addSlideChange(readOptionalNumber(data.s), time);
    } else if (data.e === EVENTS.HANDOUT_ANNOUNCEMENT) {
      this.handoutAnnouncementEvents.push(event);
    } else {
      const shared = this.#readSlideEvent(data, time);
      if (shared) for (const slide of this.slides) slide.events.push(shared);
    }
  }

  #addSlideChange(index: number | undefined, time: number): void {
    if (index === undefined) return;
    const last = this.slideChangeEvents.at(-1);
    if (last && time - last.time < FLICK_TIME) this.slideChangeEvents.pop();
    this.slideChangeEvents.push({ slide: index, time });
    const slide = this.slides[index];
    if (slide) slide.startTime ??= time;
  }

  #addControlEvent(event: ClassEvent): void {
    const name = eventName(event);
    if (name === EVENTS.CLASS_PING) {
      this.classPingEvents.push(event);
    } else if (name === EVENTS.SYNC_TIME) {
      const { v } = event.data;
      const orderId = typeof v === 'number' && Number.isInteger(v) ? v : this.syncEvents.length + 1;
      this.syncEvents.push({ orderId, time: event.time });
    } else {
      this.controlWrapperEvents.push(event);
    }
  }

  #addPollEvent({ e, data }: UnknownRecord): void {
    const record = readRecord(data);
    const { id } = record;
    // Each event has some of these.
    const { a, t, pid, data: choices } = optional(record);
    const poll = this.pollChangeEvents.get(readText(id));
    if (e === EVENTS.OPEN_POLL) {
      this.pollChangeEvents.set(readText(id), {
        totalDuration: readNumber(t),
        pollChoices: null,
        answer: a,
        pollId: null,
        isAnswered: false,
      });
    } else if (poll && e === EVENTS.INCREMENT_TIMER) {
      poll.totalDuration += readNumber(t);
    } else if (poll && e === EVENTS.CLOSE_POLL) {
      poll.pollId = readText(pid) || null;
      poll.pollChoices = choices ?? null;
    }
  }
}
