/*
 * Runs leaderTexts over leaders built by readLeader and compares the strings it gives for the row
 * and card layouts.
 */
import { readLeader } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { expect, it } from 'vitest';
import { leaderTexts } from './TestLeaderboardCard';

// The two spaces in '45  /100 marks' belong to the card's separator; the plain row has one space.
it.each([
  [{ score: 1, rank: 4 }, {}, '#4', '1 mark'],
  [{ score: -1234.5 }, {}, 'N/A', '-1,234.50 marks'],
  [{ score: 45, rank: 9 }, { newDesign: true, totalScore: 100 }, '#9', '45  /100 marks'],
  [{ score: 45, rank: 9 }, { isMyRank: true, shouldLockTestResult: true }, '-', '-'],
])('formats the score of leader %j as %j', (row, flags, rank, score) => {
  expect(leaderTexts({ leader: readLeader(row), ...flags })).toEqual({ rank, score });
});
