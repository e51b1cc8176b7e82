/*
 * Turns text and simple marks into strokes, which are lists of points in slide coordinates with y
 * growing downwards. Text goes through a glyph lookup, decoding, curve smoothing and then scaling,
 * slanting and placing, with small variations drawn from the random source passed in. The other
 * shapes use no randomness, so equal arguments give equal points.
 */
import type { Choices } from '../../world/random';

/** A place on a slide of 1600 × 900. */
export type Spot = readonly [x: number, y: number];
export type Stroke = readonly Spot[];

/**
 * Letters as pen strokes. A point is two characters, x and y (in base 36): y runs from 0 at the top of a
 * capital over 4 and the baseline 9 to c. The pen turns sharply at a repeated point.
 */
const GLYPHS: Readonly<Record<string, string>> = {
  a: '452406081937444859',
  b: '000909062445472908',
  c: '452406082948',
  d: '45240608193740404859',
  e: '0736452406082948',
  f: '41301219 0535',
  g: '45240608193744444a2c0b',
  h: '00090906244549',
  i: '040819 0102',
  j: '242b1c0b 2122',
  k: '0009 34070749',
  l: '000819',
  m: '040909062435393936546569',
  n: '04090906244549',
  o: '2406082947452414',
  p: '040c 062445472908',
  q: '45240608193744444c4c5a',
  r: '040909062435',
  s: '34140527382909',
  t: '11182938 0434',
  u: '04081937444449',
  v: '04292944',
  w: '0419193535595964',
  x: '0449 4409',
  y: '0429 441b0c',
  z: '044444090949',
  A: '09303069 1656',
  C: '51301205183958',
  D: '0009 0031543809',
  E: '400000090949 0434',
  F: '0009 0040 0434',
  G: '5130120518395855 3565',
  H: '0009 5059 0555',
  I: '1019 0020 0929',
  J: '30381907',
  L: '00090949',
  M: '0900003636606069',
  N: '090000595950',
  P: '0009 0030423405',
  Q: '301205183958545230 376a',
  R: '000900304234050559',
  S: '41200224462908',
  T: '0060 3039',
  V: '00393960',
  W: '0029294343696980',
  0: '2002072947422010',
  1: '02202029',
  2: '02204235090949',
  3: '0120422424462908',
  4: '30060656 4249',
  5: '401010040424462908',
  6: '40120629472517',
  7: '00404019',
  8: '412002244729072441',
  9: '41200214414139',
  '=': '0545 0747',
  '+': '0646 2428',
  '-': '0636',
  '%': '5009 1102132211 4738495847',
  '(': '2003072a',
  ')': '0023270a',
  '!': '0006 0809',
  '?': '0220422526 2829',
  ':': '0405 0809',
  ',': '180b',
  '.': '0809',
  '→': '0676 54767658',
};

const SLANT = 0.14;

/**
 * Reads pairs of base-36 digits: "2c" becomes [2, 12], three units below the baseline at 9.
 */
const readStroke = (text: string): Stroke =>
  (text.match(/../g) ?? []).map(([x = '0', y = '0']) => [Number.parseInt(x, 36), Number.parseInt(y, 36)]);

/** Adds a point on the curve between each two points. */
function smooth(stroke: Stroke): Stroke {
  return stroke.flatMap((from, at): Stroke => {
    const to = stroke[at + 1];
    // The last point has no successor, and a repeated point marks a corner, so neither gets an
    // extra point. The repeat also stands in as the neighbour of the segments on both sides, which
    // keeps the curve from rounding the corner.
    if (!to || (to[0] === from[0] && to[1] === from[1])) return [from];
    const [before, after] = [stroke[at - 1] ?? from, stroke[at + 2] ?? to];
    // The weights 9, 9, -1 and -1 add up to 16, so evenly spaced points stay even: 0, 4, 8, 12
    // give (9 × 12 - 0 - 12) / 16 = 6 between 4 and 8.
    const between = (axis: 0 | 1) => (9 * (from[axis] + to[axis]) - before[axis] - after[axis]) / 16;
    return [from, [between(0), between(1)]];
  });
}

const wobble = (random: Choices, reach: number) => (random.integer(-100, 100) / 100) * reach;

/** Writes from a spot on the baseline; `size` is a capital's height. No two letters come out alike. */
export function handwrite(text: string, [left, baseline]: Spot, size: number, random: Choices): Stroke[] {
  const unit = size / 9;
  // Drawn once for the whole text, so its letters share one slope. It lies between 0 and 0.024, so
  // writing runs level or slightly uphill.
  const rise = 0.012 + wobble(random, 0.012);
  let x = left;
  return [...text].flatMap((letter) => {
    // A space has an empty glyph, which moves the pen on without strokes; only characters missing
    // from the table are undefined and throw.
    const glyph = letter === ' ' ? '' : GLYPHS[letter];
    if (glyph === undefined) throw new Error(`The sample's educator can't write "${letter}"`);
    const strokes = glyph ? glyph.split(' ').map(readStroke) : [];
    const start = x;
    const line = baseline - (x - left) * rise + wobble(random, unit * 0.3);
    const height = unit * (1 + wobble(random, 0.07));
    const slant = SLANT + wobble(random, 0.05);
    // Advances by the letter's widest point plus a gap: at size 45 a unit is 5, so "l", one unit
    // wide, takes (1 + 1.7) × 5 = 13.5. The 0 keeps a space, which has no points, from yielding
    // -Infinity.
    x += (Math.max(0, ...strokes.flat().map(([across]) => across)) + (glyph ? 1.7 : 3.6)) * unit;
    return strokes.map((stroke) =>
      smooth(stroke).map(([across, down]): Spot => {
        // Flips the glyph's downward y into a height over the baseline. A descender at 12 gives -3
        // units, so it lands below the line and the slant shifts it left.
        const up = (9 - down) * height;
        return [start + across * unit + up * slant, line - up];
      }),
    );
  });
}

/** A slightly bowed line. */
export function line([x1, y1]: Spot, [x2, y2]: Spot, bow = 0.02): Stroke {
  return Array.from({ length: 11 }, (_, step) => {
    const along = step / 10;
    // Zero at both ends and largest halfway, where it equals `bow`. From [0, 0] to [100, 0] a bow
    // of 0.02 puts the middle at [50, -2]; a negative bow bends the other way.
    const aside = bow * 4 * along * (1 - along);
    return [x1 + (x2 - x1) * along + (y2 - y1) * aside, y1 + (y2 - y1) * along - (x2 - x1) * aside];
  });
}

export function arrow(from: Spot, to: Spot, bow = 0.12): Stroke[] {
  const shaft = line(from, to, bow);
  // Takes the direction from the shaft's last section rather than from its start, so the head
  // follows the bow.
  const [x, y] = shaft.at(-2) ?? from;
  const angle = Math.atan2(y - to[1], x - to[0]);
  const barb = (turn: number): Spot => [
    to[0] + 24 * Math.cos(angle + turn),
    to[1] + 24 * Math.sin(angle + turn),
  ];
  // The tip is given twice, as in the glyphs, to mark a sharp turn.
  return [shaft, [barb(0.5), to, to, barb(-0.5)]];
}

/** A loop that overshoots its start, as a quick hand draws it. */
export function ring([x, y]: Spot, width: number, height: number): Stroke {
  return Array.from({ length: 27 }, (_, step) => {
    // 24 steps make a full turn and the 27 points span 26, so the end passes the start by 30
    // degrees. `width` and `height` are measured from the centre, as radii.
    const angle = -2 - (step / 24) * 2 * Math.PI;
    // Grows from 0.95 to 1.08, which carries the overlapping end outside the start.
    const growth = 0.95 + step * 0.005;
    return [x + width * growth * Math.cos(angle), y + height * growth * Math.sin(angle)];
  });
}

/**
 * The spot is the left tip; the mark reaches 58 to the right, 20 down and 34 up.
 */
export const tick = ([x, y]: Spot): Stroke => [
  [x, y],
  [x + 16, y + 20],
  [x + 16, y + 20],
  [x + 34, y - 10],
  [x + 58, y - 34],
];
