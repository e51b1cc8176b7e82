/*
 * Pins down the edge cases of the marker's place, the heading and the missing rank.
 */
import { readPastResults } from '@kovani/app/models/contest/results';
import { expect, it } from 'vitest';
import { percentilePlace, performanceTitle } from './resultValues';

// Rank 2 of 100 works out at 294 and is held at 280; rank 99 works out at 3 and is raised to 20.
it.each([
  [1, 100, 280],
  [2, 100, 280],
  [50, 100, 150],
  [70, 100, 90],
  [99, 100, 20],
  [100, 100, 20],
  [1, 1, 280],
])('shows rank %i of %i at position %i', (rank, learners, place) => {
  expect(percentilePlace(rank, learners)).toBe(place);
});

// Rank 51 of 101 is exactly 50% and still gets the comparison; rank 52 is 49%.
it.each([
  [1, 100, 'better than 100%'],
  [51, 101, 'better than 50%'],
  [52, 101, 'congratulations'],
  [1, 1, 'congratulations'],
])('describes rank %i of %i as "%s"', (rank, learners, words) => {
  expect(performanceTitle('Asha', rank, learners)).toContain(words);
});

// A score without a rank gives undefined, not -1.
it('takes only a learner without a score for one who answered nothing', () => {
  const rankIn = (user_summary?: object) => readPastResults({ user_summary }).userRank;
  expect([{ rank: 4 }, { score: 12 }, { score: 0 }, undefined].map(rankIn)).toEqual([4, undefined, -1, -1]);
});

it('has a message for a guest without a name', () => {
  expect(performanceTitle('', -1, 100)).toBe('You didn’t attempt any questions.');
});
