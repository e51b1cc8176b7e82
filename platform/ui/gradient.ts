interface GradientPoint {
  /** 0 is the view's left edge, 1 its right edge. */
  readonly x: number;
  /** 0 is the view's top edge, 1 its bottom edge. */
  readonly y: number;
}

export interface Gradient {
  readonly colors: readonly string[];
  /** Colour stops from 0 to 1; evenly spaced by default. */
  readonly locations?: readonly number[];
  readonly start?: GradientPoint;
  readonly end?: GradientPoint;
  /** In degrees, clockwise, where 0 runs from bottom to top. Overrides `start` and `end`. */
  readonly angle?: number;
}

const TOP: GradientPoint = { x: 0.5, y: 0 };
const BOTTOM: GradientPoint = { x: 0.5, y: 1 };

/** The gradient as a CSS value. */
export function gradientText({ colors, locations, start = TOP, end = BOTTOM, angle }: Gradient): string {
  const { direction, along } =
    angle === undefined ? lineOf(start, end) : { direction: `${angle}deg`, along: (share: number) => share };
  // A gradient needs two stops even for a single colour.
  const shades = colors.length === 1 ? [...colors, ...colors] : colors;
  const stops = shades.map((color, index) => {
    const position = along(locations?.[index] ?? index / (shades.length - 1));
    return `${color} ${Number((position * 100).toFixed(2))}%`;
  });
  return `linear-gradient(${direction}, ${stops.join(', ')})`;
}

/**
 * A CSS gradient line runs from edge to edge or corner to corner, so other start and end points are emulated
 * by shifting the colour stops.
 */
function lineOf(start: GradientPoint, end: GradientPoint) {
  const across = Math.sign(end.x - start.x);
  const down = Math.sign(end.y - start.y);
  const sides = [
    ...(down ? [down > 0 ? 'bottom' : 'top'] : []),
    ...(across ? [across > 0 ? 'right' : 'left'] : []),
  ];
  const place = ({ x, y }: GradientPoint) => {
    const shares = [...(down ? [down > 0 ? y : 1 - y] : []), ...(across ? [across > 0 ? x : 1 - x] : [])];
    return shares.reduce((sum, share) => sum + share, 0) / Math.max(1, shares.length);
  };
  const from = place(start);
  const length = place(end) - from;
  return {
    direction: `to ${sides.join(' ') || 'bottom'}`,
    along: (share: number) => from + share * length,
  };
}
