import { readNumber, readOptionalNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import { type QuizLeader, readLeaders } from '../liveQuiz';
import { type ContestBadge, readBadges } from './contest';

/** The rank of a learner who answered nothing. */
export const NO_RANK = -1;

export interface ContestResults {
  readonly userRank: number;
  readonly userScore: number;
  /** Undefined until it has arrived. */
  readonly accuracy?: number;
  readonly userRoundStat: ReturnType<typeof readRounds>;
  readonly leaderboard: readonly QuizLeader[];
  readonly leaderBoardCount: number;
  readonly userRating?: number;
  readonly badgesEarned: readonly ContestBadge[];
}

export const readRounds = (value: unknown) =>
  readRecords(value).map(({ name, correctSubmissionCount, totalQuestions }, index) => ({
    name: readText(name) || `Round ${index + 1}`,
    correctSubmissionCount: readNumber(correctSubmissionCount),
    totalQuestions: readOptionalNumber(totalQuestions),
  }));

export function readPastResults(response: unknown): ContestResults {
  const summary = readRecord(response);
  const { rank, score, accuracy } = readRecord(summary.user_summary);
  return {
    userRank: readNumber(rank) || NO_RANK,
    userScore: readNumber(score),
    accuracy: readOptionalNumber(accuracy),
    userRoundStat: readRounds(summary.sectional_data),
    leaderboard: readLeaders(summary.leaderboard),
    leaderBoardCount: readNumber(summary.total_learners, 1),
    badgesEarned: readBadges(summary.badges),
  };
}
