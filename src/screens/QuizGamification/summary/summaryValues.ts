import type { QuizGoal } from '@kovani/app/analytics/liveQuizEvents';
import type { QuizLeader, ScreenPollResult } from '@kovani/app/models/liveQuiz';
import type { QuizResults } from '@kovani/app/store/slices/liveQuiz';
import { formatUtils } from '@kovani/app/utils/formatUtils';

/** A value is undefined until it has arrived. */
export interface SummaryValues {
  readonly rank?: number;
  readonly score?: number;
  readonly correct?: number;
  readonly wrong?: number;
  readonly credits?: number;
  readonly questions?: number;
  readonly learners?: number;
  readonly avatar?: string;
  readonly leaderboard?: readonly QuizLeader[];
}

export const liveValues = (
  { userRank, quizSummary, leaderboardData }: QuizResults,
  poll?: ScreenPollResult,
): SummaryValues => ({
  ...userRank,
  correct: quizSummary?.correctAnswerCount,
  wrong: quizSummary?.wrongAnswerCount,
  credits: quizSummary?.credits,
  questions: poll?.numberOfQuestions,
  learners: leaderboardData?.numberOfLearnersOnLeaderboard,
  leaderboard: leaderboardData?.leaderboard,
});

export const orHyphen = (value?: number) => String(value ?? '-');

export const rankText = ({ rank = -1 }: SummaryValues) => (rank > 0 ? String(rank) : '-');

export function accuracyText({ correct, wrong }: SummaryValues): string {
  if (correct === undefined || wrong === undefined) return '-';
  return (correct + wrong > 0 ? (100 * correct) / (correct + wrong) : 0).toFixed(2);
}

export function shareMessage(values: SummaryValues, goal: QuizGoal, isHost: boolean): string {
  const { learners, credits } = values;
  const name = goal?.name ?? '';
  const count = (value: number | undefined, word: string) =>
    value === undefined ? `- ${word}s` : formatUtils.pluralize(value, word);
  const news = isHost
    ? `${count(learners, 'learner')} joined the ${name} quiz I just hosted`
    : `I just secured ${rankText(values)}/${orHyphen(learners)} rank and earned ${count(credits, 'credit')} in the ${name} quiz`;
  return `Hey, ${news} on Kovani. Check out the quiz and earn exciting rewards by joining!`;
}
