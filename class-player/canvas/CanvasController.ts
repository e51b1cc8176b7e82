import { EVENTS } from '@kovani/class-player/constants/wire';
import type { ClassState } from '@kovani/class-player/store/classState';
import { watch } from '@kovani/class-player/store/watch';
import { preloadSlides } from '@kovani/class-player/timeline/preloadSlides';
import type { Slide } from '@kovani/class-player/timeline/slides';
import type { TimelinePlayer } from '@kovani/class-player/timeline/TimelinePlayer';
import { Listeners, type Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { Board, type Figure, INITIAL_VIEW, type Pointer } from './Board';
import {
  CANVAS_CONSTANTS,
  forwardCanvasEvents,
  sendRedrawProgress,
  sendRedrawTime,
  slideRenderProfile,
} from './canvasMetrics';
import { OutlineCache } from './geometry';

/** Flicking through the deck: after `count` changes in quick succession, debounce the drawing. */
const FLICK = { within: 100, count: 3, calm: 130 } as const;
const PREFETCH_DELAY = 1000;
/** Live events arrive one by one, twice as often as a cheap phone can render them. */
const LIVE_FRAME_TIME = 40;

/** An outline is several times the size of its stroke, so a whole class's can't be kept. */
const SLIDES_WITH_OUTLINES = 2;

const NO_FIGURES: readonly Figure[] = [];

/** A live class goes on while the learner is away, but nobody sees its board. */
const isInFront = ({ screen }: ClassState): boolean => screen.appState === 'ACTIVE';

/**
 * Keeps a board in step with the timeline player. Each layer of the canvas subscribes to its own value, so a
 * growing stroke renders only the top layer.
 */
export class CanvasController {
  readonly #player: TimelinePlayer;
  readonly #changes = new Listeners();
  #height: number;
  #scope = new Scope();
  #board: Board | undefined;
  #recentSlides: readonly { readonly slide: Slide; readonly outlines: OutlineCache }[] = [];
  #top: { readonly figures: readonly Figure[]; readonly pointer?: Pointer } = { figures: NO_FIGURES };
  #slide: Slide | undefined;
  #changedAt = 0;
  #quickChanges = 0;
  #stopWaiting: Stop | undefined;
  #stopPrefetch: Stop | undefined;
  #isFrameDue = false;
  #redraws = { count: 0, total: 0 };

  /** `height` is in board units. */
  constructor(player: TimelinePlayer, height: number) {
    this.#player = player;
    this.#height = height;
  }

  /** For `useSyncExternalStore`. */
  readonly subscribe = (listener: () => void): Stop => this.#changes.add(listener).remove;
  readonly getSlide = () => this.#board?.slide;
  readonly getView = () => this.#board?.view ?? INITIAL_VIEW;
  readonly getFigures = () => this.#board?.figures ?? NO_FIGURES;
  readonly getTopLayer = () => this.#top;

  start(): Stop {
    const scope = new Scope();
    this.#scope = scope;
    this.#isFrameDue = false;
    this.#stopWaiting = undefined;
    scope.add(this.#player.onAdvance((isJump) => this.#update(isJump)));
    scope.add(
      this.#player.onEvent(({ data }) => {
        if (data.e === EVENTS.MODE_CHANGE) this.#board?.deleteHighlighterPaths();
      }),
    );
    if (CANVAS_CONSTANTS.enableDebug) scope.add(forwardCanvasEvents());
    scope.add(watch(this.#player.store, isInFront, () => this.#update(true)));
    this.#update(true);
    return () => scope.dispose();
  }

  resize(height: number): void {
    if (height === this.#height) return;
    this.#height = height;
    this.#update(true);
  }

  #update(isJump: boolean): void {
    const { slide, playIndex, store } = this.#player;
    if (store.getState().screen.bulkUpdate || !isInFront(store.getState())) return;
    if (slide !== this.#slide) this.#changeSlide(slide, isJump);
    if (this.#stopWaiting) return;
    if (isJump || this.#board?.slide !== slide || !this.#board?.advance(playIndex)) this.#redraw();
    // A jump to the live edge waits for the frame too, so that building and rendering the board are two tasks.
    if (!this.#player.isAtLiveEdge) {
      this.#publish();
    } else if (!this.#isFrameDue) {
      this.#isFrameDue = true;
      this.#scope.after(LIVE_FRAME_TIME, () => {
        this.#isFrameDue = false;
        this.#publish();
      });
    }
  }

  #publish(): void {
    this.#top = { figures: this.#board?.transientFigures ?? NO_FIGURES, pointer: this.#board?.pointer };
    this.#changes.emit();
  }

  #redraw(): void {
    const { slide, playIndex } = this.#player;
    const began = Date.now();
    const pointer = this.#board?.pointer;
    this.#board = slide && new Board(slide, this.#height, playIndex, this.#outlinesOf(slide));
    // The pointer keeps its position until the slide's own events move it.
    if (this.#board) this.#board.pointer ??= pointer;
    this.#redraws.count++;
    this.#redraws.total += Date.now() - began;
    if (slide && CANVAS_CONSTANTS.enableDebug) sendRedrawProgress(slide.events, playIndex);
  }

  #outlinesOf(slide: Slide): OutlineCache {
    const entry = this.#recentSlides.find((recent) => recent.slide === slide) ?? {
      slide,
      outlines: new OutlineCache(),
    };
    const others = this.#recentSlides.filter((recent) => recent !== entry);
    this.#recentSlides = [entry, ...others].slice(0, SLIDES_WITH_OUTLINES);
    return entry.outlines;
  }

  #changeSlide(slide: Slide | undefined, isJump: boolean): void {
    const { screen, classData } = this.#player.store.getState();
    this.#slide = slide;
    if (this.#redraws.count > 0 && !classData.isLocal) sendRedrawTime(screen.activeSlide, this.#redraws);
    this.#redraws = { count: 0, total: 0 };
    const profile = slideRenderProfile();
    if (!profile.isProfileComplete) profile.start();

    this.#stopPrefetch?.();
    if (!classData.isDownloaded)
      this.#stopPrefetch = this.#scope.after(PREFETCH_DELAY, () => this.#prefetch());

    const isQuick = !isJump && Date.now() - this.#changedAt < FLICK.within;
    this.#quickChanges = isQuick ? this.#quickChanges + 1 : 0;
    this.#changedAt = Date.now();
    this.#stopWaiting?.();
    this.#stopWaiting = undefined;
    if (this.#quickChanges < FLICK.count) return;
    this.#stopWaiting = this.#scope.after(FLICK.calm, () => {
      this.#stopWaiting = undefined;
      this.#update(true);
    });
  }

  #prefetch(): void {
    const { store, timeline, kind } = this.#player;
    const { activeSlide, imageQuality, bulkUpdate } = store.getState().screen;
    // The history is still arriving, and will lead to another slide.
    if (bulkUpdate) return;
    const reach = kind === 'live' ? 1 : 2;
    preloadSlides(timeline.slidesList.slice(activeSlide, activeSlide + reach + 1), imageQuality);
  }
}
