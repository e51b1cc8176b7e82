import { readOptionalNumber, type UnknownRecord } from '@kovani/platform/read';

export const QUESTION_STATUS_CORRECT_ATTEMPT = 1;
export const QUESTION_STATUS_INCORRECT_ATTEMPT = 2;
export const QUESTION_STATUS_SKIPPED = 3;

/** The server's difficulty levels count from 1. */
export const getDifficultLevelText = (level = 0) =>
  ['Very Easy', 'Easy', 'Moderate', 'Hard'][level - 1] ?? 'Very Hard';

/** The share of learners who answered correctly; null if a count is missing or nobody has seen the question. */
export function getCorrectPercentFromAnalyticsData(counts: UnknownRecord): number | null {
  const correct = readOptionalNumber(counts.total_correct_count);
  const skipped = readOptionalNumber(counts.total_skipped_count);
  const incorrect = readOptionalNumber(counts.total_incorrect_count);
  if (correct === undefined || skipped === undefined || incorrect === undefined) return null;
  const total = correct + skipped + incorrect;
  return total > 0 ? Math.floor((100 * correct) / total) : null;
}
