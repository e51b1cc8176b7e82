/*
 * Builds the result summary of a past contest from the server's response. `readPastResults` reads
 * the score before the rank, because `rankOrNone` needs both to tell a learner who answered
 * nothing from one whose rank is unknown.
 */
import { readOptionalNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import { type QuizLeader, readLeaders } from '../liveQuiz';
import { type ContestBadge, readBadges } from './contest';

/** The rank of a learner who answered nothing. */
export const NO_RANK = -1;

/** Whoever has a score has answered something, even if the rank didn't come. */
export const rankOrNone = (rank?: number, score?: number) => rank || (score ? undefined : NO_RANK);

/** A number is undefined until it has arrived. */
export interface ContestResults {
  readonly userRank?: number;
  readonly userScore?: number;
  readonly accuracy?: number;
  readonly userRoundStat: ReturnType<typeof readRounds>;
  readonly leaderboard: readonly QuizLeader[];
  readonly leaderBoardCount?: number;
  readonly userRating?: number;
  readonly badgesEarned: readonly ContestBadge[];
}

/**
 * A round without a name is numbered by its place, from 1: the second becomes "Round 2".
 */
export const readRounds = (value: unknown) =>
  readRecords(value).map(({ name, correctSubmissionCount, totalQuestions }, index) => ({
    name: readText(name) || `Round ${index + 1}`,
    correctSubmissionCount: readOptionalNumber(correctSubmissionCount),
    totalQuestions: readOptionalNumber(totalQuestions),
  }));

export function readPastResults(response: unknown): ContestResults {
  const summary = readRecord(response);
  const { rank, score, accuracy } = readRecord(summary.user_summary);
  // A rank of 12 stays 12. A score of 40 without a rank leaves the rank undefined, while no rank
  // with a score of 0, or with none, gives `NO_RANK`. A rank of 0 counts as missing.
  const userScore = readOptionalNumber(score);
  return {
    userRank: rankOrNone(readOptionalNumber(rank), userScore),
    userScore,
    accuracy: readOptionalNumber(accuracy),
    userRoundStat: readRounds(summary.sectional_data),
    leaderboard: readLeaders(summary.leaderboard),
    leaderBoardCount: readOptionalNumber(summary.total_learners),
    badgesEarned: readBadges(summary.badges),
  };
}
