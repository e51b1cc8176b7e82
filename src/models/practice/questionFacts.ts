import { readOptionalNumber, type UnknownRecord } from '@kovani/platform/read';

export const QUESTION_STATUS_CORRECT_ATTEMPT = 1;
export const QUESTION_STATUS_INCORRECT_ATTEMPT = 2;
export const QUESTION_STATUS_SKIPPED = 3;

export const VERY_EASY = 1;
export const EASY = 2;
export const MODERATE = 3;
export const HARD = 4;
export const VERY_HARD = 5;

const DIFFICULTY_TEXTS: Readonly<Record<number, string>> = {
  [VERY_EASY]: 'Very Easy',
  [EASY]: 'Easy',
  [MODERATE]: 'Moderate',
  [HARD]: 'Hard',
};

export const getDifficultLevelText = (level = VERY_HARD) => DIFFICULTY_TEXTS[level] ?? 'Very Hard';

/** The share of learners who answered correctly; null if a count is missing or nobody has seen the question. */
export function getCorrectPercentFromAnalyticsData(counts: UnknownRecord): number | null {
  const correct = readOptionalNumber(counts.total_correct_count);
  const skipped = readOptionalNumber(counts.total_skipped_count);
  const incorrect = readOptionalNumber(counts.total_incorrect_count);
  if (correct === undefined || skipped === undefined || incorrect === undefined) return null;
  const total = correct + skipped + incorrect;
  return total > 0 ? Math.floor((100 * correct) / total) : null;
}
