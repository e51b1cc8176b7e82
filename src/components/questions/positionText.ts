import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';

/** What screen readers say of a test's question, such as "Chemistry, question 7 of 12". */
export function positionText(questions: readonly QuizQuestion[], index: number): string {
  const question = questions[index];
  const place = `${question?.questionRank ?? index + 1} of ${questions.length}`;
  const section = question?.section?.title;
  return section ? `${section}, question ${place}` : `Question ${place}`;
}
