import type { DrawingObject, Point } from '@kovani/class-player/timeline/drawingObjects';
import type { PasteTransform } from '@kovani/class-player/timeline/slides';

/** The board is drawn this many units wide, whatever its size on the screen. */
export const BOARD_WIDTH = 1000;

export const WIDE_BOARD_HEIGHT = 562;

export type Matrix = readonly [a: number, b: number, c: number, d: number, e: number, f: number];

export interface Box {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** An object in board units. */
export interface Outline {
  readonly d: string;
  readonly box: Box;
  readonly points: readonly Point[];
}

export const IDENTITY: Matrix = [1, 0, 0, 1, 0, 0];

const ARROW_HEAD = { length: 14, angle: 0.45 } as const;

/** The matrix that applies `inner` first. */
export function multiply([a, b, c, d, e, f]: Matrix, inner: Matrix): Matrix {
  const [g, h, i, j, k, l] = inner;
  return [a * g + c * h, b * g + d * h, a * i + c * j, b * i + d * j, a * k + c * l + e, b * k + d * l + f];
}

export function invert([a, b, c, d, e, f]: Matrix): Matrix {
  const size = a * d - b * c;
  if (size === 0) return IDENTITY;
  return [d / size, -b / size, -c / size, a / size, (c * f - d * e) / size, (b * e - a * f) / size];
}

export const transform = ([a, b, c, d, e, f]: Matrix, { x, y }: Point): Point => ({
  x: a * x + c * y + e,
  y: b * x + d * y + f,
});

export const toBoard = ({ x, y }: Point, height: number): Point => ({
  x: Math.round(x * BOARD_WIDTH * 10) / 10,
  y: Math.round(y * height * 10) / 10,
});

export const shift = ({ x, y }: Point): Matrix => [1, 0, 0, 1, x, y];

export const about = ({ x, y }: Point, matrix: Matrix): Matrix =>
  multiply(shift({ x, y }), multiply(matrix, shift({ x: -x, y: -y })));

export function pasteMatrix(paste: PasteTransform, height: number): Matrix {
  const { x, y } = toBoard({ x: paste.dx, y: paste.dy }, height);
  const angle = (paste.totalAngle * Math.PI) / 180;
  const turn: Matrix = [Math.cos(angle), Math.sin(angle), -Math.sin(angle), Math.cos(angle), 0, 0];
  const centre = toBoard({ x: paste.rcx, y: paste.rcy }, height);
  return multiply(about(centre, turn), [paste.sx, paste.shy, paste.shx, paste.sy, x, y]);
}

export function boxAround(points: readonly Point[]): Box {
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const { x, y } of points) {
    left = Math.min(left, x);
    right = Math.max(right, x);
    top = Math.min(top, y);
    bottom = Math.max(bottom, y);
  }
  return points.length > 0
    ? { x: left, y: top, width: right - left, height: bottom - top }
    : { x: 0, y: 0, width: 0, height: 0 };
}

export const grow = ({ x, y, width, height }: Box, margin: number): Box => ({
  x: x - margin,
  y: y - margin,
  width: width + 2 * margin,
  height: height + 2 * margin,
});

export const overlap = (one: Box, other: Box): boolean =>
  one.x <= other.x + other.width &&
  other.x <= one.x + one.width &&
  one.y <= other.y + other.height &&
  other.y <= one.y + one.height;

const at = ({ x, y }: Point) => `${x} ${y}`;

const polyline = (points: readonly Point[]) => (points.length > 0 ? `M${points.map(at).join('L')}` : '');

/** Curves through the midpoints of the samples. A single sample becomes a dot. */
function freehand(points: readonly Point[]): string {
  let [previous] = points;
  if (!previous) return '';
  let d = `M${at(previous)}`;
  for (const point of points.slice(1)) {
    d += `Q${at(previous)} ${Math.round((previous.x + point.x) * 5) / 10} ${Math.round((previous.y + point.y) * 5) / 10}`;
    previous = point;
  }
  return `${d}L${at(previous)}`;
}

/** With Shift held, a line snaps to 45° and any other shape gets equal sides. */
function constrain(kind: DrawingObject['kind'], from: Point, to: Point): Point {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  if (kind === 'Line' || kind === 'Arrow') {
    const angle = (Math.round((Math.atan2(dy, dx) * 4) / Math.PI) * Math.PI) / 4;
    const length = Math.hypot(dx, dy);
    return { x: from.x + length * Math.cos(angle), y: from.y + length * Math.sin(angle) };
  }
  const side = Math.max(Math.abs(dx), Math.abs(dy));
  return { x: from.x + Math.sign(dx) * side, y: from.y + Math.sign(dy) * side };
}

function shape({ kind, strokeSize }: DrawingObject, from: Point, to: Point): string {
  const { x, y, width, height } = boxAround([from, to]);
  if (kind === 'Rectangle') return `M${x} ${y}h${width}v${height}h${-width}Z`;
  if (kind === 'Circle') {
    const half = `a${width / 2} ${height / 2} 0 1 0`;
    return `M${x} ${y + height / 2}${half} ${width} 0${half} ${-width} 0`;
  }
  if (kind === 'Line') return polyline([from, to]);
  if (kind !== 'Arrow') return '';
  const back = Math.atan2(from.y - to.y, from.x - to.x);
  const length = ARROW_HEAD.length + strokeSize;
  const barb = (turn: number) => ({
    x: to.x + length * Math.cos(back + turn),
    y: to.y + length * Math.sin(back + turn),
  });
  return polyline([from, to]) + polyline([barb(ARROW_HEAD.angle), to, barb(-ARROW_HEAD.angle)]);
}

function trace(object: DrawingObject, count: number, height: number): Outline {
  const { kind, ppts, collectedShapeData = [] } = object;
  const inUnits = (samples: readonly Point[]) => samples.map((point) => toBoard(point, height));
  const points = inUnits(ppts.slice(0, count));
  const [from] = points;
  const end = points.at(-1);
  if (kind === 'Pen' || kind === 'PartialEraser' || !from || !end) {
    return { d: freehand(points), box: boxAround(points), points };
  }
  const to = ppts[0]?.s ? constrain(kind, from, end) : end;
  const corrected = collectedShapeData.map(inUnits);
  return {
    d: corrected.map(polyline).join('') || shape(object, from, to),
    box: boxAround([from, to, ...corrected.flat()]),
    points,
  };
}

/** Keeps a redraw of one slide from tracing anything twice. */
export class OutlineCache {
  readonly #known = new Map<DrawingObject, { count: number; height: number; outline: Outline }>();

  outlineOf(object: DrawingObject, count: number, height: number): Outline {
    const known = this.#known.get(object);
    if (known?.count === count && known.height === height) return known.outline;
    const outline = trace(object, count, height);
    this.#known.set(object, { count, height, outline });
    return outline;
  }
}
