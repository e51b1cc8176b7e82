import { readRatingLevels } from '@kovani/app/models/contest/contestLevels';
import { expect, it } from 'vitest';
import { enrolMethod } from './enrolViews';
import { ratingBands } from './ratingBands';

it.each([
  [[0, 1000, 2000, 3000], [900, 1500], [1000, 1000, 1000, 2000], 1],
  [[0, 1000, 2000, 3000], [7000], [1000, 1000, 1000, 4000], 3],
  [[0, 1000, 2000], [1000], [1000, 1000, 2000], 1],
  [[500, 1000, 2000], [300], [700, 1000, 2000], -1],
])('levels %j with ratings %j get bands of %j', (thresholds, values, sizes, marked) => {
  const { levels } = readRatingLevels({ levels: thresholds.map((threshold_value) => ({ threshold_value })) });
  const { bands } = ratingBands(levels, values);
  expect(bands.map(({ from, to }) => to - from)).toEqual(sizes);
  expect(bands.findIndex(({ isCurrent }) => isCurrent)).toBe(marked);
});

it.each([
  [true, 90, 0, 'code'],
  [false, 0, 0, 'free'],
  [false, 50, 50, 'credits'],
  [false, 49, 50, 'tooFewCredits'],
  [false, 0, undefined, 'credits'],
])('first contest: %s, %i credits, price %s: %s', (isFirstContest, credits, price, way) => {
  expect(enrolMethod({ isFirstContest, credits, price })).toBe(way);
});
