import type { DrawingObject, Point } from './drawingObjects';

/** Scale and shear about the canvas's corner, then a shift, then a turn about (`rcx`, `rcy`). */
export interface PasteTransform {
  readonly dx: number;
  readonly dy: number;
  readonly sx: number;
  readonly sy: number;
  readonly shx: number;
  readonly shy: number;
  /** In degrees. */
  readonly totalAngle: number;
  readonly rcx: number;
  readonly rcy: number;
}

export interface PastedObject {
  readonly object: DrawingObject;
  readonly transform: PasteTransform;
  readonly eraserPaths: readonly DrawingObject[];
}

/** What a canvas event does to its slide. */
export type BoardAction =
  /** `count` is how many of the object's points have been drawn with this event. */
  | { readonly type: 'move' | 'up'; readonly object: DrawingObject; readonly count: number }
  /** `penChosenAt` is the place on the timeline where the pen's width was last set. */
  | { readonly type: 'down'; readonly object: DrawingObject; readonly penChosenAt: number }
  | { readonly type: 'place'; readonly object: DrawingObject }
  | { readonly type: 'correct'; readonly replacedId: string; readonly object: DrawingObject }
  | { readonly type: 'paste'; readonly copies: readonly PastedObject[] }
  | { readonly type: 'delete' | 'select'; readonly ids: readonly string[] }
  | { readonly type: 'translate'; readonly dx: number; readonly dy: number }
  | { readonly type: 'scale'; readonly sx: number; readonly sy: number; readonly origin: Point }
  | { readonly type: 'pointer'; readonly point: Point }
  | { readonly type: 'background'; readonly color: string }
  | { readonly type: 'rotate'; readonly degrees: number }
  | { readonly type: 'zoom'; readonly scale: number }
  /** `isFinal` marks where a drag ended. */
  | { readonly type: 'pan'; readonly point: Point; readonly isFinal: boolean }
  /** A press that drew nothing, as with the selection tool. An undo can take it back like any other. */
  | { readonly type: 'blank' }
  | { readonly type: 'deselect' | 'eraseAll' | 'playGif' | 'undo' };

export interface SlideEvent {
  readonly action: BoardAction;
  /** Its place among all the timeline's events. Unlike its time, no other event shares it. */
  readonly index: number;
  readonly time: number;
  readonly aId: unknown;
  /** The place of the undo that took it back. */
  undoneAt: number | undefined;
}

export interface Slide {
  readonly uid: string;
  readonly events: SlideEvent[];
  readonly image: string | null;
  readonly bgImage: string | null;
  readonly bgColor: string;
  readonly slideType: string;
  /** The blank board that every timeline starts with. */
  readonly isStartingBoard?: true;
  /** The handout that the slide presents; empty for an ordinary one. */
  readonly hId: string;
  /** In timeline milliseconds, like `startTime`. */
  readonly addedAt: number;
  /** When it was first shown. */
  startTime: number | null;
}

/** A slide change or an added slide: `slide` is an index in the list as it stood at that time. */
export interface SlideMark {
  readonly slide: number;
  readonly time: number;
}

/** The current index of the slide that had this index at that time, after later insertions. */
export function getSlideChangeIndex(slide: number, time: number, added: readonly SlideMark[]): number {
  return added.reduce((index, mark) => (mark.time > time && mark.slide <= index ? index + 1 : index), slide);
}
