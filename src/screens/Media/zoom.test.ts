/*
 * Checks moveGrip through grips built by gripOf, with finger positions measured from the frame's
 * centre.
 */
import { expect, it } from 'vitest';
import { gripOf, moveGrip, NO_ZOOM } from './zoom';

/**
 * At scale 2 the centre can move 300 × (2 − 1) / 2 = 150 sideways and 100 up or down, which are
 * the limits one case below reaches.
 */
const frame = { width: 300, height: 200 };
const finger = (x: number, y = 0) => gripOf([{ x, y }]);
const pinch = (left: number, right: number) =>
  gripOf([
    { x: left, y: 0 },
    { x: right, y: 0 },
  ]);

it.each([
  ['what two fingers hold stays below them', NO_ZOOM, pinch(0, 50), pinch(-25, 75), { scale: 2, x: -25 }],
  ['one finger moves an enlarged picture', { scale: 2, x: 0, y: 0 }, finger(0), finger(40), { x: 40 }],
  [
    'the picture stays in its frame',
    { scale: 2, x: 0, y: 0 },
    finger(0),
    finger(500, -500),
    { x: 150, y: -100 },
  ],
  ['it is never made smaller', NO_ZOOM, pinch(-100, 100), pinch(-10, 10), { scale: 1 }],
  ['a picture at its own size stays where it is', NO_ZOOM, finger(0), finger(90), { scale: 1 }],
])('%s', (_rule, zoom, from, to, after) => {
  expect(moveGrip(zoom, from, to, frame)).toMatchObject(after);
});
