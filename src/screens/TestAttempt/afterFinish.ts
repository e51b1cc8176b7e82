import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';

type Destination = 'scholarship' | 'intro' | 'hostResults' | 'olderResults';

/** Where a finished attempt leads. There is no `result` if the server closed the attempt. */
export function destinationAfter(
  quiz: Quiz,
  result: QuizSession | undefined,
  isScholarship: boolean,
): Destination {
  if (isScholarship) return 'scholarship';
  const isEarly = !result || (result.isLive && (result.timeRemaining ?? 0) > 0);
  if (isEarly && quiz.isWindowOpen) return 'intro';
  const isSeries = quiz.collection.programme.programme_type === T.TEST;
  return isSeries || quiz.previousSessions[0]?.is_es_analytics ? 'hostResults' : 'olderResults';
}
