import { DRAWING_MODE } from '@kovani/class-player/constants/wire';
import type { DrawingObject, Point } from '@kovani/class-player/timeline/drawingObjects';
import type { BoardAction, PastedObject, Slide, SlideEvent } from '@kovani/class-player/timeline/slides';
import {
  about,
  type Box,
  boxAround,
  grow,
  IDENTITY,
  invert,
  type Matrix,
  multiply,
  type Outline,
  OutlineCache,
  overlap,
  pasteMatrix,
  shift,
  toBoard,
  transform,
} from './geometry';

/** An eraser's path in the coordinates of the figure it cuts, so that it moves along with it. */
interface Cut {
  readonly id: string;
  readonly d: string;
  readonly width: number;
  readonly matrix: Matrix;
}

/** A drawn object in its current state. */
export interface Figure {
  /** Unique on its board, even if the educator's app repeats an id. */
  readonly key: string;
  readonly object: DrawingObject;
  readonly outline: Outline;
  readonly width: number;
  readonly matrix: Matrix;
  readonly cuts: readonly Cut[];
}

/** How the slide is shown. The translations are fractions of the canvas. */
export interface BoardView {
  readonly backgroundColor: string | null;
  readonly slideRotation: number;
  readonly canvasScale: number;
  readonly translationX: number;
  readonly translationY: number;
  /** When the slide's GIF was last started, in timeline milliseconds. */
  readonly lastGifPlayTime: number | null;
}

export interface Pointer extends Point {
  /** The tip of the pen, as opposed to the educator pointing at something. */
  readonly isPen: boolean;
}

interface Stroke {
  readonly key: string;
  readonly object: DrawingObject;
  readonly width: number;
  count: number;
}

export const INITIAL_VIEW: BoardView = {
  backgroundColor: null,
  slideRotation: 0,
  canvasScale: 1,
  translationX: 0,
  translationY: 0,
  lastGifPlayTime: null,
};

const NONE: readonly never[] = [];

const CLEARS_HIGHLIGHTS: ReadonlySet<BoardAction['type']> = new Set([
  'down',
  'blank',
  'select',
  'delete',
  'place',
  'paste',
  'rotate',
  'eraseAll',
]);

function limit(translation: number, scale: number): number {
  const reach = Math.max(0, (scale - 1) / 2);
  return Math.min(reach, Math.max(-reach, translation)) || 0;
}

function boxOnBoard({ outline, matrix, width }: Figure): Box {
  const box = grow(outline.box, width);
  if (matrix === IDENTITY) return box;
  const corners = [box.x, box.x + box.width].flatMap((x) =>
    [box.y, box.y + box.height].map((y) => ({ x, y })),
  );
  return boxAround(corners.map((corner) => transform(matrix, corner)));
}

/** Only the figures under the eraser get a mask: masking all before it makes painting forty times slower. */
function erase(figures: readonly Figure[], { key, outline, width }: Figure): readonly Figure[] {
  const { points, box, d } = outline;
  const reach = grow(box, width / 2);
  const steps = points.map((point, at) => grow(boxAround([points[at - 1] ?? point, point]), width / 2));
  return figures.map((figure) => {
    const target = boxOnBoard(figure);
    if (!overlap(target, reach) || !steps.some((step) => overlap(target, step))) return figure;
    return { ...figure, cuts: [...figure.cuts, { id: key, d, width, matrix: invert(figure.matrix) }] };
  });
}

/** The drawing engine: the state of one slide at one place on the timeline. It paints nothing itself. */
export class Board {
  view = INITIAL_VIEW;
  pointer: Pointer | undefined;

  readonly slide: Slide;
  /** In board units. */
  readonly height: number;
  readonly #outlines: OutlineCache;
  #cursor = 0;
  #settled: Figure[] = [];
  #shown: readonly Figure[] | undefined;
  #highlights: readonly Figure[] = NONE;
  #stroke: Stroke | undefined;
  /** Where each selected figure stood when it was selected, by key. */
  #selection = new Map<string, Matrix>();
  #zoomedAt = -1;

  /** Draws the slide’s state after the first `playIndex` events of the timeline. */
  constructor(
    slide: Slide,
    height: number,
    playIndex = Number.POSITIVE_INFINITY,
    outlines = new OutlineCache(),
  ) {
    this.slide = slide;
    this.height = height;
    this.#outlines = outlines;
    this.#redraw(playIndex);
  }

  /** The finished drawing. The list stays the same object until the drawing changes. */
  get figures(): readonly Figure[] {
    const stroke = this.#stroke;
    this.#shown ??=
      stroke?.object.kind === 'PartialEraser'
        ? erase(this.#settled, this.#figureOf(stroke))
        : [...this.#settled];
    return this.#shown;
  }

  /** The stroke in progress and the highlighter's traces, which change often and soon disappear. */
  get transientFigures(): readonly Figure[] {
    const stroke = this.#stroke;
    if (!stroke || stroke.object.kind === 'PartialEraser') return this.#highlights;
    return [...this.#highlights, this.#figureOf(stroke)];
  }

  /** Applies the events that have fallen due. Returns false at an undo: the board must then be rebuilt. */
  advance(playIndex: number): boolean {
    for (let event = this.#next(playIndex); event; event = this.#next(playIndex)) {
      if (event.action.type === 'undo') return false;
      this.#apply(event);
    }
    return true;
  }

  deleteHighlighterPaths(): void {
    this.#highlights = NONE;
  }

  #next(playIndex: number): SlideEvent | undefined {
    const event = this.slide.events[this.#cursor];
    if (!event || event.index >= playIndex) return undefined;
    this.#cursor++;
    return event;
  }

  #redraw(playIndex: number): void {
    let pointer: Pointer | undefined;
    for (let event = this.#next(playIndex); event; event = this.#next(playIndex)) {
      const { action, undoneAt } = event;
      // Ignores the remaining events of an undone stroke or transform.
      if (undoneAt !== undefined && undoneAt < playIndex) continue;
      if (action.type === 'pan' && !action.isFinal) continue;
      this.#apply(event);
      if (action.type === 'pointer') pointer = { ...action.point, isPen: true };
    }
    this.pointer = pointer;
    this.deleteHighlighterPaths();
  }

  #apply({ action, index, time }: SlideEvent): void {
    if (CLEARS_HIGHLIGHTS.has(action.type)) this.deleteHighlighterPaths();
    switch (action.type) {
      case 'down': {
        const { object, penChosenAt } = action;
        this.#finishStroke();
        // Zooming thins the pen until the educator picks a width again.
        const isThinned = object.kind !== 'PartialEraser' && penChosenAt < this.#zoomedAt;
        const width = object.strokeSize / (isThinned ? this.view.canvasScale : 1);
        this.#stroke = { key: String(index), object, width, count: 1 };
        this.#drawTo(object, 1);
        break;
      }
      case 'move':
        this.#drawTo(action.object, action.count);
        break;
      case 'up':
        this.#drawTo(action.object, action.count);
        this.#finishStroke();
        break;
      case 'place':
        this.#add(this.#completeFigure(String(index), action.object));
        break;
      case 'correct':
        this.#remove([action.replacedId]);
        this.#add(this.#completeFigure(String(index), action.object));
        break;
      case 'paste':
        for (const [at, copy] of action.copies.entries()) this.#add(this.#copy(`${index}-${at}`, copy));
        break;
      case 'delete':
        this.#remove(action.ids);
        break;
      case 'eraseAll':
        this.#stroke = undefined;
        this.#replace([]);
        break;
      case 'select': {
        const selected = this.#settled.filter(({ object }) => action.ids.includes(object.id));
        this.#selection = new Map(selected.map(({ key, matrix }) => [key, matrix]));
        break;
      }
      case 'translate':
        this.#moveSelection(shift(toBoard({ x: action.dx, y: action.dy }, this.height)));
        break;
      case 'scale':
        this.#moveSelection(about(toBoard(action.origin, this.height), [action.sx, 0, 0, action.sy, 0, 0]));
        break;
      case 'deselect':
        this.#selection.clear();
        break;
      case 'pointer':
        this.pointer = { ...action.point, isPen: false };
        break;
      case 'background':
        this.view = { ...this.view, backgroundColor: action.color };
        break;
      case 'rotate':
        this.view = { ...this.view, slideRotation: action.degrees };
        break;
      case 'playGif':
        this.view = { ...this.view, lastGifPlayTime: time };
        break;
      case 'zoom': {
        const { translationX, translationY, canvasScale } = this.view;
        this.#zoomedAt = index;
        this.#frame(action.scale, { x: translationX / canvasScale, y: translationY / canvasScale });
        break;
      }
      case 'pan':
        this.#frame(this.view.canvasScale, action.point);
        break;
    }
  }

  #frame(canvasScale: number, { x, y }: Point): void {
    this.view = {
      ...this.view,
      canvasScale,
      translationX: limit(x * canvasScale, canvasScale),
      translationY: limit(y * canvasScale, canvasScale),
    };
  }

  #drawTo(object: DrawingObject, count: number): void {
    const tip = object.ppts[count - 1];
    if (this.#stroke?.object !== object || !tip) return;
    this.#stroke.count = count;
    this.pointer = { x: tip.x, y: tip.y, isPen: true };
    if (object.kind === 'PartialEraser') this.#shown = undefined;
  }

  #finishStroke(): void {
    if (!this.#stroke) return;
    const figure = this.#figureOf(this.#stroke);
    this.#stroke = undefined;
    if (figure.object.kind === 'PartialEraser') this.#replace(erase(this.#settled, figure));
    else if (figure.object.mode === DRAWING_MODE.HIGHLIGHTER) this.#highlights = [figure];
    else this.#add(figure);
  }

  #figureOf({ key, object, width, count }: Stroke): Figure {
    return {
      key,
      object,
      width,
      outline: this.#outlines.outlineOf(object, count, this.height),
      matrix: IDENTITY,
      cuts: NONE,
    };
  }

  #completeFigure(key: string, object: DrawingObject): Figure {
    return this.#figureOf({ key, object, width: object.strokeSize, count: object.ppts.length });
  }

  #copy(key: string, { object, transform: paste, eraserPaths }: PastedObject): Figure {
    const cuts = eraserPaths.map((eraser) => {
      const { outline, width } = this.#completeFigure(eraser.id, eraser);
      return { id: eraser.id, d: outline.d, width, matrix: IDENTITY };
    });
    return { ...this.#completeFigure(key, object), matrix: pasteMatrix(paste, this.height), cuts };
  }

  /** A drag reports its total offset since the selection, not a delta. */
  #moveSelection(move: Matrix): void {
    if (this.#selection.size === 0) return;
    this.#replace(
      this.#settled.map((figure) => {
        const start = this.#selection.get(figure.key);
        return start ? { ...figure, matrix: multiply(move, start) } : figure;
      }),
    );
  }

  #add(figure: Figure): void {
    this.#settled.push(figure);
    this.#shown = undefined;
  }

  #remove(ids: readonly string[]): void {
    this.#replace(this.#settled.filter(({ object }) => !ids.includes(object.id)));
  }

  #replace(figures: readonly Figure[]): void {
    this.#settled = [...figures];
    this.#shown = undefined;
  }
}
