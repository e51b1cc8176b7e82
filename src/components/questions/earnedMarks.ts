import { MULTIPLE_CHOICE, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { marksWithUnit } from '@kovani/app/models/quiz/testReport';

const marks = (count: number) => marksWithUnit(count).toUpperCase();

/** What the question earned and, for partial marks, out of how many; empty if nothing tells whether it earned any. */
export function earnedMarks(question: QuizQuestion): readonly [string?, string?] {
  const { type, positiveScore, negativeScore, questionScore, userAttemptList, isCorrectAnswer } = question;
  if (userAttemptList.length === 0) return ["YOU DIDN'T ATTEMPT"];
  if (isCorrectAnswer === undefined) return [];
  if (!isCorrectAnswer) return [`${negativeScore > 0 ? '-' : ''}${marks(negativeScore)}`];
  const earned = type === MULTIPLE_CHOICE ? (questionScore ?? positiveScore) : positiveScore;
  return earned > 0 && earned < positiveScore
    ? [`+${marks(earned)}`, `OF ${marks(positiveScore)}`]
    : [`+${marks(earned)}`];
}
