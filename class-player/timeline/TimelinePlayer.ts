import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import type { ClassStore } from '@kovani/class-player/store/classState';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { watch } from '@kovani/class-player/store/watch';
import { Listeners, type Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { steadyNow } from '@kovani/platform/device/steadyNow';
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
import { PreProcessor, SLICE_TIME } from './PreProcessor';
import type { SeekPosition } from './seekPosition';
import type { Slide } from './slides';

const FPS = 30;
/** Two events may lie this much further apart than their arrivals. */
const MAX_LEAD = 60_000;
/** Two events in quick succession may come in the wrong order. */
const SWAP_TIME = 1000;
const EVENTS_PER_TICK = { live: 501, replay: 500, doubt: 500 } as const;

/** Applies a class's events: on arrival at the live edge, otherwise as the video reaches them. */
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
  readonly #seeks = new Listeners<[position: SeekPosition]>();
  readonly #advances = new Listeners<[isJump: boolean]>();
  #mode: 'following' | 'holding' | 'clocked';
  #playIndex = 0;
  /** The time up to which events have been applied. */
  #reached = Number.NEGATIVE_INFINITY;
  #hasRunOut = false;
  /** When the last event came, on the steady clock and on the phone's. */
  #receivedAt = { steady: 0, phone: 0 };
  /** What the educator's clock said then. */
  #sentAt = Number.NaN;
  /** It came as it was sent, not with the history. */
  #wasLive = false;
  /** The last leap ahead, in timeline time: the educator was silent, or their clock wrong. */
  #leap: { readonly from: number; readonly to: number } | undefined;
  #stopLoop: Stop | undefined;

  constructor(store: ClassStore, kind: TimelineKind) {
    const { lessonId, isDownloaded, basePath } = store.getState().classData;
    this.store = store;
    this.kind = kind;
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
    return this.isAtLiveEdge ? this.classClock.now() : this.clock.time;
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
    if (this.#mode === 'following') {
      this.classClock.observe(event.time);
      this.#apply(event);
      this.#advances.emit(false);
    } else if (this.#mode === 'clocked' && event.data.e === EVENTS.ADD_SLIDE) {
      this.#showSlide();
    }
  }

  /**
   * The educator's clock can be wrong, and be set during a class. An event keeps its own time unless the one before it
   * contradicts it: it claims to be older, or both came live, but much closer to each other. It is then dated by what
   * has passed since that one.
   */
  #place(sentAt: number): number {
    const previous = this.timeline.lastEventTime;
    const now = { steady: steadyNow(), phone: Date.now() };
    // The steady clock stands still while the phone sleeps.
    const waited = Math.max(now.steady - this.#receivedAt.steady, now.phone - this.#receivedAt.phone);
    const step = sentAt - this.#sentAt;
    const isLive = this.#mode === 'following';
    const isPaceKnown = isLive && this.#wasLive;
    this.#receivedAt = now;
    this.#sentAt = sentAt;
    this.#wasLive = isLive;
    if (previous === undefined) return Number.isNaN(sentAt) ? this.classClock.now() : sentAt;

    const isLeap = sentAt > previous + waited + MAX_LEAD;
    if (isLeap && !isPaceKnown) this.#leap = { from: previous, to: sentAt };
    else if (isLeap || !(sentAt >= previous)) {
      const isInStep = step >= 0 && step <= waited + MAX_LEAD;
      return this.#takeBackLeap(sentAt) ?? previous + (isInStep ? step : waited);
    }
    return sentAt;
  }

  /** An event from before the last leap shows that the clock was wrong since then, and is right again. */
  #takeBackLeap(sentAt: number): number | undefined {
    const { from, to } = this.#leap ?? { from: 0, to: 0 };
    if (!(sentAt >= from && sentAt < to - SWAP_TIME)) return undefined;
    this.timeline.moveBack(to, to - from);
    this.#leap = undefined;
    return Math.max(sentAt, this.timeline.lastEventTime ?? 0);
  }

  /** Files live events without applying them, while the history arrives. `follow` or `seek` ends it. */
  hold(): void {
    if (this.#mode === 'following') this.#mode = 'holding';
    this.store.dispatch(updateScreen({ bulkUpdate: true }));
  }

  /** Jumps to the live edge and applies events as they arrive. */
  follow(): void {
    this.run(false);
    this.#mode = 'following';
    this.#jump(Math.max(this.timeline.lastEventTime ?? 0, this.classClock.now()));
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
  onEvent(listener: (event: ClassEvent) => void): Stop {
    return this.#events.add(listener);
  }

  /** Called after `seek` and `follow`, with the state that the skipped events produce. */
  onSeek(listener: (position: SeekPosition) => void): Stop {
    return this.#seeks.add(listener);
  }

  /** Called once after each run of applied events, and after each jump. */
  onAdvance(listener: (isJump: boolean) => void): Stop {
    return this.#advances.add(listener);
  }

  dispose(): void {
    this.#scope.dispose();
    for (const listeners of [this.#events, this.#seeks, this.#advances]) listeners.clear();
    this.hooks = {};
    this.timeline.reset();
  }

  #frameLoop(): void {
    if (this.#mode !== 'clocked') return;
    const now = this.clock.time;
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
    this.#hasRunOut = false;
    restoreControls(this, position);
    this.store.dispatch(updateScreen({ activeSlide: position.activeSlide, bulkUpdate: false }));
    this.orderIdHelper.reach(time);
    this.#advances.emit(true);
    this.#seeks.emit(position);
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
