/*
 * Turns raw standings into what the results screen shows: a ContestResults from the live data, a
 * heading and a place on the curve. The functions are pure and work from their arguments alone.
 */
import type { BadgesAndRating } from '@kovani/app/models/contest/contest';
import { type ContestResults, NO_RANK, rankOrNone, readRounds } from '@kovani/app/models/contest/results';
import type { QuizLeader } from '@kovani/app/models/liveQuiz';
import type { QuizResults } from '@kovani/app/store/slices/liveQuiz';
import { inserted } from '@kovani/platform/text/direction';

/**
 * A round whose correct count is unknown adds 0.
 */
export const correctAnswerCount = (rounds: ContestResults['userRoundStat']) =>
  rounds.reduce((sum, round) => sum + (round.correctSubmissionCount ?? 0), 0);

/** The learner's place on the leaderboard. */
function findPlace(leaders: readonly QuizLeader[] = [], userUid = '') {
  // The rank is the position in the list, so the leaders must come best first. If the learner
  // isn't listed, the index is -1, the lookup gives undefined, and `liveResults` tries its next
  // source.
  const index = leaders.findIndex((leader) => leader.userUid === userUid);
  const leader = leaders[index];
  return leader && { rank: index + 1, score: leader.score };
}

/** From what the live screens have loaded; undefined while the learner's rank is unknown. */
export function liveResults(
  results: QuizResults,
  userUid = '',
  earned?: BadgesAndRating,
): ContestResults | undefined {
  const { userRank, userCurrentAnswerStats, leaderboardData, quizSummary } = results;
  // The statistics can be those of an earlier question.
  const standing =
    userRank ?? findPlace(leaderboardData?.leaderboard, userUid) ?? userCurrentAnswerStats?.rankInfo;
  // A missing summary doesn't stop the results: they appear with an undefined accuracy until it
  // arrives.
  if (!standing || !leaderboardData) return undefined;
  return {
    userRank: rankOrNone(standing.rank, standing.score),
    userScore: standing.score,
    accuracy: quizSummary?.accuracy,
    userRoundStat: readRounds(quizSummary?.roundSummary),
    leaderboard: leaderboardData.leaderboard,
    leaderBoardCount: leaderboardData.numberOfLearnersOnLeaderboard,
    userRating: earned?.rating?.rating,
    badgesEarned: earned?.badges ?? [],
  };
}

/**
 * The share of the other learners who were beaten: rank 1 of 100 gives 100, rank 51 of 101 gives
 * 50. A lone learner gets 0, which avoids dividing by zero.
 */
const getUserPercentile = (rank: number, learners: number) =>
  learners > 1 ? Math.round((100 * (learners - rank)) / (learners - 1)) : 0;

/** Guests have no name. */
const addressTo = (firstName: string, sentence: string) =>
  firstName ? `${inserted(firstName)}, ${sentence}` : sentence.charAt(0).toUpperCase() + sentence.slice(1);

export function performanceTitle(firstName: string, rank?: number, learners?: number): string {
  // Must come first: NO_RANK is -1, which is truthy, and would pass below as better than 102% of
  // 100 learners.
  if (rank === NO_RANK) return addressTo(firstName, 'you didn’t attempt any questions.');
  const percentile = rank && learners ? getUserPercentile(rank, learners) : 0;
  return addressTo(
    firstName,
    percentile >= 50
      ? `you performed better than ${percentile}% learners`
      : 'congratulations on successfully completing the contest',
  );
}

export const CURVE_WIDTH = 300;
/**
 * Keeps the marker off both ends, and also places the labels 0 and 100.
 */
export const CURVE_EDGE = 20;

/** The learner's place along the curve; the best rank is at the right. */
export function percentilePlace(rank: number, learners: number): number {
  // Checked before the middle, since rank 1 of 2 is also `Math.round(2 / 2)` and would land at
  // 150.
  if (rank === 1) return CURVE_WIDTH - CURVE_EDGE;
  // Puts the middle rank exactly on the peak: rank 3 of 5 would otherwise come out at 120.
  if (rank === Math.round(learners / 2)) return CURVE_WIDTH / 2;
  const place = CURVE_WIDTH - Math.round((rank / learners) * CURVE_WIDTH);
  return Math.min(CURVE_WIDTH - CURVE_EDGE, Math.max(CURVE_EDGE, place));
}
