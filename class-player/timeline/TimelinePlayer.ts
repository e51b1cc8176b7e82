import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import type { ClassStore } from '@kovani/class-player/store/classState';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { watch } from '@kovani/class-player/store/watch';
import { Listeners, type Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { SLICE_TIME } from '@kovani/class-player/utils/takeBreaks';
import { CLOCK_ERROR } from '@kovani/platform/network/serverTime';
import { readNumber } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { ClassClock } from './ClassClock';
import {
  handleControlWrapperEvent,
  restoreControls,
  type SourceHooks,
  type TimelineKind,
} from './controlEvents';
import type { TimelineEntry } from './EventLists';
import { type ClassEvent, countUntil } from './events';
import { OrderIdHelper } from './OrderIdHelper';
import { PlaybackClock } from './PlaybackClock';
import { PreProcessor } from './PreProcessor';
import type { SeekPosition } from './seekPosition';
import type { Slide } from './slides';

const FPS = 30;
/** A stream that moves further between two frames was loaded anew. */
const STREAM_JUMP = 3000;
/** About as far as a stream runs behind its class. */
const STREAM_DELAY = 10_000;
const EVENTS_PER_TICK = { live: 501, replay: 500, doubt: 500 } as const;

/** Applies a class's events: as the video reaches them, or on arrival if the video has no time of its own. */
export class TimelinePlayer {
  readonly timeline: PreProcessor;
  readonly clock = new PlaybackClock();
  readonly classClock = new ClassClock();
  readonly orderIdHelper: OrderIdHelper;
  readonly store: ClassStore;
  readonly kind: TimelineKind;
  /** Set by the class's source. */
  hooks: SourceHooks = {};

  readonly #scope = new Scope();
  readonly #events = new Listeners<[event: ClassEvent]>();
  readonly #news = new Listeners<[event: ClassEvent]>();
  readonly #seeks = new Listeners<[position: SeekPosition]>();
  readonly #advances = new Listeners<[isJump: boolean]>();
  /** When the class began, by the servers' clock; 0 if unknown. */
  readonly #startedAt: number;
  #mode: 'following' | 'holding' | 'clocked';
  #isStreamed = false;
  /** Up to here, the history holds events that took place much earlier than they say. */
  #undatedUntil = Number.NEGATIVE_INFINITY;
  /** The stream's time at the last frame. */
  #frameTime = 0;
  #playIndex = 0;
  /** The time up to which events have been applied. */
  #reached = Number.NEGATIVE_INFINITY;
  #hasRunOut = false;
  #stopLoop: Stop | undefined;

  constructor(store: ClassStore, kind: TimelineKind) {
    const { lessonId, isDownloaded, basePath, lessonData } = store.getState().classData;
    this.store = store;
    this.kind = kind;
    this.#startedAt = readNumber(lessonData.started_at) * 1000;
    this.#mode = kind === 'live' ? 'following' : 'clocked';
    this.timeline = new PreProcessor({ lessonUid: lessonId, isDownloaded, basePath });
    this.orderIdHelper = new OrderIdHelper(this.timeline);

    this.#scope.add(this.timeline.onReplace(() => this.#findPlace()));
    if (kind === 'live') {
      const startOf = ({ screen }: ReturnType<ClassStore['getState']>) => screen.classStartTime ?? 0;
      this.#scope.add(watch(store, startOf, (time) => this.orderIdHelper.setStartedAt(time)));
    } else {
      // A low-latency replay runs no loop, yet its notes need the sync point.
      this.#scope.add(
        this.clock.onSecond((position) => {
          if (!this.#stopLoop) this.orderIdHelper.setVideoCurrentTime(position);
        }),
      );
    }
  }

  /** How many events have been applied. */
  get playIndex(): number {
    return this.#playIndex;
  }

  get isAtLiveEdge(): boolean {
    return this.#mode !== 'clocked';
  }

  /** The timeline time that the learner is watching. */
  get time(): number {
    return this.isAtLiveEdge && !this.#isStreamed ? this.classClock.now() : this.clock.time;
  }

  /** The timeline time of the newest news: that of a live class itself, wherever in it the learner is. */
  get newsTime(): number {
    if (this.kind !== 'live') return this.clock.time;
    return Math.max(this.timeline.lastEventTime ?? 0, this.classClock.now());
  }

  /** The slide on the board. */
  get slide(): Slide | undefined {
    return this.timeline.slidesList[this.store.getState().screen.activeSlide];
  }

  /** Takes the next live event. */
  receive(received: ClassEvent): void {
    const time = this.#place(received.time);
    const event = { ...received, time, ct: time };
    this.timeline.processEvent(event);
    if (this.#mode === 'holding') return;
    if (this.#mode === 'following' && !this.#isStreamed) {
      this.#apply(event);
      this.#advances.emit(false);
    } else if (event.data.e === EVENTS.ADD_SLIDE) {
      this.#showSlide();
    }
    if (event.plugin !== PLUGINS.CanvasWrapper) this.#news.emit(event);
  }

  /**
   * An event lies between the previous one and the present. If its own time doesn't, the educator's clock is wrong: what
   * comes live has just happened, and what the history brings followed on the previous event, or on the class's start.
   */
  #place(sentAt: number): number {
    const now = this.classClock.now();
    const previous = this.timeline.lastEventTime;
    if (sentAt >= (previous ?? sentAt) && sentAt <= now + CLOCK_ERROR) return sentAt;
    if (this.#mode !== 'holding') return Math.max(previous ?? now, now);
    const time = previous ?? this.#startedAt;
    if (sentAt > now + STREAM_DELAY) this.#undatedUntil = time;
    return time;
  }

  /**
   * What a streamed class's board shows live. It doesn't wait for events that a wrong clock dates much too late: rather
   * than minutes old, it is then a few seconds ahead, until the stream has caught up.
   */
  get #streamTime(): number {
    return Math.max(this.clock.time, this.#undatedUntil);
  }

  /** Files live events without applying them, while the history arrives. `follow` or `seek` ends it. */
  hold(): void {
    this.#mode = 'holding';
    this.store.dispatch(updateScreen({ bulkUpdate: true }));
  }

  /** Jumps to the live edge and goes on with it. */
  follow(): void {
    this.run(this.#isStreamed);
    this.#mode = 'following';
    this.#jump(this.#isStreamed ? this.#streamTime : this.newsTime);
  }

  /** Whether the learner hears a stream, which runs behind the class. The playback clock then leads at the live edge, too. */
  followStream(isStreamed: boolean): void {
    if (this.#isStreamed === isStreamed) return;
    this.#isStreamed = isStreamed;
    if (this.#mode === 'following') this.follow();
  }

  /** Restores the class as it was at the timeline time; from there on the playback clock leads. */
  seek(time: number): void {
    this.#mode = 'clocked';
    this.#jump(time);
  }

  /** Starts the frame loop, or lets it sleep. */
  run(isOn: boolean): void {
    if (isOn) {
      this.#stopLoop ??= this.#scope.every(1000 / FPS, () => this.#frameLoop());
    } else {
      this.#stopLoop?.();
      this.#stopLoop = undefined;
    }
  }

  /** Called for each applied event, except those that a jump skips and canvas events that are played back. */
  onEvent(listener: (event: ClassEvent) => void): Subscription {
    return this.#events.add(listener);
  }

  /**
   * Called for what nobody should wait for, such as handouts: in a live class for each event as it comes, except canvas
   * events and the history, and otherwise as `onEvent`.
   */
  onNews(listener: (event: ClassEvent) => void): Subscription {
    return this.kind === 'live' ? this.#news.add(listener) : this.onEvent(listener);
  }

  /** Called after `seek` and `follow`, with the state that the events up to `newsTime` produce. */
  onSeek(listener: (position: SeekPosition) => void): Subscription {
    return this.#seeks.add(listener);
  }

  /** Called once after each run of applied events, and after each jump. */
  onAdvance(listener: (isJump: boolean) => void): Subscription {
    return this.#advances.add(listener);
  }

  dispose(): void {
    this.#scope.dispose();
    for (const listeners of [this.#events, this.#news, this.#seeks, this.#advances]) listeners.clear();
    this.hooks = {};
    this.timeline.reset();
  }

  #frameLoop(): void {
    if (this.#mode === 'holding') return;
    const now = this.isAtLiveEdge ? this.#streamTime : this.clock.time;
    const step = now - this.#frameTime;
    this.#frameTime = now;
    if (this.isAtLiveEdge && Math.abs(step) > STREAM_JUMP) {
      this.#jump(now);
      return;
    }
    const sliceEnd = Date.now() + SLICE_TIME;
    let applied = 0;
    while (applied < EVENTS_PER_TICK[this.kind] && Date.now() < sliceEnd) {
      const event = this.timeline.events[this.#playIndex];
      if (!event || event.time > now) break;
      this.#apply(event);
      applied++;
    }
    if (applied > 0) this.#advances.emit(false);

    const hadRunOut = this.#hasRunOut;
    this.#hasRunOut = this.#playIndex >= this.timeline.events.length;
    if (this.#hasRunOut && !hadRunOut) this.hooks.onRunOut?.();
  }

  #apply(event: TimelineEntry): void {
    this.#playIndex++;
    this.#reached = event.time;
    // The board reads canvas events from its slide, up to `playIndex`.
    if ('action' in event) return;
    const { e } = event.data;
    if (e === EVENTS.SLIDE_CHANGE || e === EVENTS.ADD_SLIDE) this.#showSlide();
    else if (e === EVENTS.SYNC_TIME) this.orderIdHelper.reach(event.time);
    else if (event.plugin === PLUGINS.Control) handleControlWrapperEvent(this, event);
    this.#events.emit(event);
  }

  #jump(time: number): void {
    const position = this.timeline.getSeekPosition(time);
    this.#playIndex = position.playIndex;
    this.#reached = time;
    this.#frameTime = time;
    this.#hasRunOut = false;
    restoreControls(this, position);
    this.store.dispatch(updateScreen({ activeSlide: position.activeSlide, bulkUpdate: false }));
    this.orderIdHelper.reach(time);
    this.#advances.emit(true);
    this.#seeks.emit(this.kind === 'live' ? this.timeline.getSeekPosition(this.newsTime) : position);
  }

  /** Resumes at the same time after the timeline was replaced. */
  #findPlace(): void {
    this.#playIndex = countUntil(this.timeline.events, this.#reached);
    this.#hasRunOut = false;
    this.#showSlide();
    this.#advances.emit(true);
  }

  #showSlide(): void {
    const activeSlide = this.timeline.getSeekedActiveSlide(this.#reached);
    if (activeSlide !== this.store.getState().screen.activeSlide) {
      this.store.dispatch(updateScreen({ activeSlide }));
    }
  }
}
