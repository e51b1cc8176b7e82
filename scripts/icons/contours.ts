export type Point = readonly [x: number, y: number];

/** A line without a control point, or a curve with one or two. */
interface Segment {
  readonly from: Point;
  readonly controls: readonly Point[];
  readonly to: Point;
}

export type Contour = readonly Segment[];

/** Reads path data of the absolute commands M, L, Q, C and Z. */
export function readContours(pathData: string): Contour[] {
  const contours: Segment[][] = [];
  let at: Point = [0, 0];
  for (const [, command, text = ''] of pathData.matchAll(/([MLQCZ])([^MLQCZ]*)/g)) {
    const points = readPoints(text);
    const to = points.pop();
    if (!to) continue;
    if (command === 'M') contours.push([]);
    else contours.at(-1)?.push({ from: at, controls: points, to });
    at = to;
  }
  return contours.filter((contour) => contour.length > 0);
}

function readPoints(text: string): Point[] {
  const numbers = text.match(/-?[\d.]+(e-?\d+)?/g)?.map(Number) ?? [];
  return numbers.flatMap((x, index) => (index % 2 === 0 ? [[x, numbers[index + 1] ?? 0] as const] : []));
}

/**
 * Fonts use the non-zero fill rule, not even-odd: a hole must wind opposite to the shape around it. The
 * contours must not cross.
 */
export function windForFont(contours: readonly Contour[]): Contour[] {
  const polygons = contours.map(toPolygon);
  return contours.map((contour, index) => {
    const inside = middle(contour[0]);
    const depth = polygons.filter((polygon, other) => other !== index && contains(polygon, inside)).length;
    const isClockwise = area(polygons[index] ?? []) > 0;
    return isClockwise === (depth % 2 === 0) ? contour : reverse(contour);
  });
}

const toPolygon = (contour: Contour): Point[] =>
  contour.flatMap((segment) => [segment.from, middle(segment)]);

function middle(segment: Segment | undefined): Point {
  if (!segment) return [0, 0];
  const { from, controls, to } = segment;
  const weights =
    [
      [1, 1],
      [1, 2, 1],
      [1, 3, 3, 1],
    ][controls.length] ?? [];
  const sum = weights.reduce((total, weight) => total + weight, 0);
  const mix = (axis: 0 | 1) =>
    [from, ...controls, to].reduce((total, point, index) => total + point[axis] * (weights[index] ?? 0), 0) /
    sum;
  return [mix(0), mix(1)];
}

function contains(polygon: readonly Point[], [x, y]: Point): boolean {
  return (
    edges(polygon).filter(
      ([[x1, y1], [x2, y2]]) => y1 > y !== y2 > y && x < x1 + ((y - y1) / (y2 - y1)) * (x2 - x1),
    ).length %
      2 ===
    1
  );
}

/** Positive where the points run clockwise on a y axis that points down. */
const area = (polygon: readonly Point[]): number =>
  edges(polygon).reduce((total, [[x1, y1], [x2, y2]]) => total + x1 * y2 - x2 * y1, 0) / 2;

const edges = (polygon: readonly Point[]): (readonly [Point, Point])[] =>
  polygon.map((point, index) => [point, polygon[(index + 1) % polygon.length] ?? point] as const);

const reverse = (contour: Contour): Contour =>
  contour
    .map(({ from, controls, to }) => ({ from: to, controls: controls.toReversed(), to: from }))
    .toReversed();
