/*
 * Compares gradients with the exact CSS text that `gradientText` returns for them.
 */
import { expect, it } from 'vitest';
import { gradientText } from './gradient';

// With `start` at -0.5 and `end` at 1, the line is 1.5 long, so the stop at 0.5 lands at -0.5 +
// 0.75, or 25%.
it.each([
  [{ colors: ['red', 'blue'] }, 'linear-gradient(to bottom, red 0%, blue 100%)'],
  [{ colors: ['red'] }, 'linear-gradient(to bottom, red 0%, red 100%)'],
  [{ colors: ['red', 'blue'], angle: 166.26 }, 'linear-gradient(166.26deg, red 0%, blue 100%)'],
  [
    {
      colors: ['red', 'white', 'blue'],
      locations: [0, 0.5, 1],
      start: { x: -0.5, y: 0.5 },
      end: { x: 1, y: 0.5 },
    },
    'linear-gradient(to right, red -50%, white 25%, blue 100%)',
  ],
  [
    { colors: ['red', 'blue'], start: { x: 1, y: 0.5 }, end: { x: 0, y: 0.5 } },
    'linear-gradient(to left, red 0%, blue 100%)',
  ],
])('converts %j to CSS', (gradient, expected) => {
  expect(gradientText(gradient)).toBe(expected);
});
