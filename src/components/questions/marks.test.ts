/*
 * Checks the wording of earned marks and the states of options, each with a table of cases. The
 * questions are built from raw record fields, so the way the model reaches its verdict is tested
 * as well.
 */
import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { expect, it } from 'vitest';
import { earnedMarks } from './earnedMarks';
import { stateOfOption } from './optionState';

// Each row lists only what differs from a question worth 4 marks whose option a was chosen. The
// rows that expect an empty list are those without a usable verdict.
it.each([
  [{ is_correct_attempt: true }, ['+4 MARKS']],
  [{ is_correct_attempt: true, type: 2, question_score: 2 }, ['+2 MARKS', 'OF 4 MARKS']],
  [{ is_correct_attempt: false, negative_score: 1 }, ['-1 MARK']],
  [{ is_correct_attempt: false, negative_score: 0 }, ['0 MARKS']],
  // Without the verdict, the correct answers tell.
  [{ correct_answers_list: ['a'] }, ['+4 MARKS']],
  [{ correct_answers_list: ['b'], negative_score: 1 }, ['-1 MARK']],
  [{ correct_answers_list: ['a', 'b'], type: 2, negative_score: 1 }, []],
  [{ negative_score: 1 }, []],
  [{ is_correct_attempt: null, negative_score: 1 }, []],
  [{ user_attempt_list: [] }, ["YOU DIDN'T ATTEMPT"]],
])('formats the marks of %j', (fields, texts) => {
  expect(
    earnedMarks(new QuizQuestion({ type: 1, positive_score: 4, user_attempt_list: ['a'], ...fields })),
  ).toEqual(texts);
});

// Option a is chosen and b isn't, and each pair gives their states in that order. If b is correct,
// a is wrong and b is missed.
it.each([
  [{ correct_answers_list: ['b'] }, ['wrong', 'missed']],
  // Without the correct answers, the verdict tells.
  [{ is_correct_attempt: true }, ['right', 'plain']],
  [{ is_correct_attempt: false }, ['wrong', 'plain']],
  [{ is_correct_attempt: false, type: 2 }, ['chosen', 'plain']],
  [{}, ['chosen', 'plain']],
])('judges the options of %j', (fields, states) => {
  const question = new QuizQuestion({ type: 1, user_attempt_list: ['a'], ...fields });
  expect(['a', 'b'].map((uid) => stateOfOption(question, uid))).toEqual(states);
});
