import { DRAWING_MODE } from '@kovani/class-player/constants/wire';
import { generateUUID } from '@kovani/platform/device/idUtils';
import { readFlag, readList, readNumber, readRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** Fractions of the canvas's width and height. */
export interface Point {
  readonly x: number;
  readonly y: number;
  /** The educator held Shift: lines snap, and boxes and ellipses keep equal sides. */
  readonly s?: boolean;
}

type DrawingKind = 'Pen' | 'PartialEraser' | 'Circle' | 'Line' | 'Arrow' | 'Rectangle' | 'ImageObject';

/** A stroke, shape or image as it was first drawn. Moves, resizes and erasures belong to the board. */
export interface DrawingObject {
  readonly id: string;
  readonly kind: DrawingKind;
  readonly mode: string;
  readonly strokeColor: string;
  /** In thousandths of the canvas width. */
  readonly strokeSize: number;
  /** Grows while the stroke is drawn; copies share it. */
  readonly ppts: Point[];
  readonly dashConfig?: readonly number[];
  readonly imgSrc?: string;
  /** The outlines of an auto-corrected shape. */
  readonly collectedShapeData?: readonly (readonly Point[])[];
}

/** The educator's current choice of tool. */
export interface Tool {
  readonly mode: string;
  readonly color: string;
  readonly penWidth: number;
  readonly eraserWidth: number;
  readonly imgSrc?: string;
  readonly dashConfig?: readonly number[];
}

const HALF_TRANSPARENT = '80';

const KINDS: ReadonlyMap<string, DrawingKind> = new Map([
  [DRAWING_MODE.MARKER, 'Pen'],
  [DRAWING_MODE.HIGHLIGHTER, 'Pen'],
  [DRAWING_MODE.MARKER_HIGHLIGHTER, 'Pen'],
  [DRAWING_MODE.ERASER, 'PartialEraser'],
  [DRAWING_MODE.CIRCLE, 'Circle'],
  [DRAWING_MODE.RECTANGLE, 'Rectangle'],
  [DRAWING_MODE.LINE, 'Line'],
  [DRAWING_MODE.DASHED_LINE, 'Line'],
  [DRAWING_MODE.ARROW, 'Arrow'],
  [DRAWING_MODE.SHAPE, 'ImageObject'],
]);

/** Far beyond any board. A larger number could overflow to "Infinity", which no path can hold. */
const MAX_COORDINATE = 1e6;

const readCoordinate = (value: unknown) =>
  Math.max(-MAX_COORDINATE, Math.min(MAX_COORDINATE, readNumber(value)));

export function readPoint(value: unknown): Point {
  if (Array.isArray(value)) return { x: readCoordinate(value[0]), y: readCoordinate(value[1]) };
  const point = readRecord(value);
  return { x: readCoordinate(point.x), y: readCoordinate(point.y), s: readFlag(optional(point).s) };
}

export const readPoints = (value: unknown): Point[] => readList(value).map(readPoint);

/** The object that a tool draws; none for a tool that doesn't draw by hand. */
export function createDrawingObject(tool: Tool, id: string, ppts: Point[]): DrawingObject | undefined {
  const { mode, color, penWidth, eraserWidth, imgSrc, dashConfig = [] } = tool;
  const kind = KINDS.get(mode);
  if (!kind) return undefined;
  const isTranslucent = mode === DRAWING_MODE.HIGHLIGHTER || mode === DRAWING_MODE.MARKER_HIGHLIGHTER;
  return {
    id: id || generateUUID(),
    kind,
    mode,
    strokeColor: isTranslucent ? color + HALF_TRANSPARENT : color,
    strokeSize: kind === 'PartialEraser' ? eraserWidth : penWidth,
    ppts,
    dashConfig: mode === DRAWING_MODE.DASHED_LINE ? dashConfig : undefined,
    imgSrc: kind === 'ImageObject' ? imgSrc : undefined,
  };
}
