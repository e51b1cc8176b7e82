import { type BadgesAndRating, type ContestBadge, readBadges } from '@kovani/app/models/contest/contest';
import { type QuizLeader, readLeaders } from '@kovani/app/models/liveQuiz';
import type { QuizResults } from '@kovani/app/store/slices/liveQuiz';
import { readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';

export const NO_RANK = -1;

export interface ResultValues {
  readonly userRank: number;
  readonly userScore: number;
  /** Undefined until a live contest's summary has arrived. */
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
    totalQuestions: readNumber(totalQuestions),
  }));

export const correctAnswerCount = (rounds: ResultValues['userRoundStat']) =>
  rounds.reduce((sum, round) => sum + round.correctSubmissionCount, 0);

export function readPastResults(response: unknown): ResultValues {
  const summary = readRecord(response);
  const { rank, score, accuracy } = readRecord(summary.user_summary);
  return {
    userRank: readNumber(rank) || NO_RANK,
    userScore: readNumber(score),
    accuracy: readNumber(accuracy),
    userRoundStat: readRounds(summary.sectional_data),
    leaderboard: readLeaders(summary.leaderboard),
    leaderBoardCount: readNumber(summary.total_learners, 1),
    badgesEarned: readBadges(summary.badges),
  };
}

/** From what the live screens have loaded; undefined while the learner's rank is unknown. */
export function liveResults(results: QuizResults, earned?: BadgesAndRating): ResultValues | undefined {
  const { userRank, userCurrentAnswerStats, leaderboardData, quizSummary } = results;
  const standing = userRank ?? userCurrentAnswerStats?.rankInfo;
  if (!standing || !leaderboardData) return undefined;
  return {
    userRank: standing.rank || NO_RANK,
    userScore: standing.score,
    accuracy: quizSummary?.accuracy,
    userRoundStat: readRounds(quizSummary?.roundSummary),
    leaderboard: leaderboardData.leaderboard,
    leaderBoardCount: leaderboardData.numberOfLearnersOnLeaderboard || 1,
    userRating: earned?.rating?.rating,
    badgesEarned: earned?.badges ?? [],
  };
}

const getUserPercentile = (rank: number, learners: number) =>
  learners > 1 ? Math.round((100 * (learners - rank)) / (learners - 1)) : 0;

/** Guests have no name. */
const addressTo = (firstName: string, sentence: string) =>
  firstName ? `${firstName}, ${sentence}` : sentence.charAt(0).toUpperCase() + sentence.slice(1);

export function performanceTitle(firstName: string, rank: number, learners: number): string {
  if (rank === NO_RANK) return addressTo(firstName, 'you didn’t attempt any questions.');
  const percentile = getUserPercentile(rank, learners);
  return addressTo(
    firstName,
    percentile >= 50
      ? `you performed better than ${percentile}% learners`
      : 'congratulations on successfully completing the contest',
  );
}

export const CURVE_WIDTH = 300;
export const CURVE_EDGE = 20;

/** The learner's place along the curve; the best rank is at the right. */
export function percentilePlace(rank: number, learners: number): number {
  if (rank === 1) return CURVE_WIDTH - CURVE_EDGE;
  if (rank === Math.round(learners / 2)) return CURVE_WIDTH / 2;
  const place = CURVE_WIDTH - Math.round((rank / learners) * CURVE_WIDTH);
  return Math.min(CURVE_WIDTH - CURVE_EDGE, Math.max(CURVE_EDGE, place));
}
