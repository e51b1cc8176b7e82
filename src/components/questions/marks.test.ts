import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { expect, it } from 'vitest';
import { earnedMarks } from './earnedMarks';

it.each([
  [{ is_correct_attempt: true }, ['+4 MARKS']],
  [{ is_correct_attempt: true, type: 2, question_score: 2 }, ['+2 MARKS', 'OF 4 MARKS']],
  [{ negative_score: 1 }, ['-1 MARK']],
  [{ negative_score: 0 }, ['0 MARKS']],
  [{ user_attempt_list: [] }, ["YOU DIDN'T ATTEMPT"]],
])('formats the marks of %j', (fields, texts) => {
  expect(
    earnedMarks(new QuizQuestion({ type: 1, positive_score: 4, user_attempt_list: ['a'], ...fields })),
  ).toEqual(texts);
});
