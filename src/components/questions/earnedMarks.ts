/*
 * Words the marks of one question in capitals, checking first for a missing attempt, then for a
 * wrong answer, then for a right one.
 */
import { MULTIPLE_CHOICE, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { marksWithUnit } from '@kovani/app/models/quiz/testReport';

const marks = (count: number) => marksWithUnit(count).toUpperCase();

/** What the question earned and, for partial marks, out of how many; empty if nothing tells. */
export function earnedMarks(question: QuizQuestion): readonly [string?, string?] {
  const { type, positiveScore, negativeScore, questionScore, userAttemptList, isCorrectAnswer } = question;
  // An empty list has two meanings, which only the raw record tells apart: no list was sent, or an
  // empty one was.
  if (userAttemptList.length === 0)
    return question.record.user_attempt_list === undefined ? [] : ["YOU DIDN'T ATTEMPT"];
  // A penalty of 0 gets no minus sign and reads "0 MARKS".
  if (isCorrectAnswer === false && negativeScore !== undefined)
    return [`${negativeScore > 0 ? '-' : ''}${marks(negativeScore)}`];
  // A multiple choice score of 2 out of 4 gives "+2 MARKS" and "OF 4 MARKS".
  const earned = type === MULTIPLE_CHOICE ? (questionScore ?? positiveScore) : positiveScore;
  if (!isCorrectAnswer || earned === undefined) return [];
  return positiveScore !== undefined && earned > 0 && earned < positiveScore
    ? [`+${marks(earned)}`, `OF ${marks(positiveScore)}`]
    : [`+${marks(earned)}`];
}
