/*
 * Checks the marks, rank and comparison figures of the first-week test on five questions worth 4
 * marks, with 1 mark off for a wrong answer.
 */
import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { expect, it } from 'vitest';
import { calculateScoreDetailsAndAccuracy, scoreFirstWeekTest } from './scoring';

/**
 * Both letters are needed for a correct answer, in either order: "ba" is right, while "a" and
 * "abc" are wrong.
 */
const questions = [0, 1, 2, 3, 4].map(
  (uid) =>
    new QuizQuestion({
      uid,
      type: 2,
      positive_score: 4,
      negative_score: 1,
      correct_answers_list: ['a', 'b'],
    }),
);
const test = {
  questions,
  numberOfQuestions: 5,
  totalScore: 20,
  durationMinutes: 10,
  languages: [],
  instructions: '',
};

// Words are answers in question order, and the trailing space in the last row makes an empty one.
// There, two right and one wrong give 8 - 1 = 7, and the blank costs nothing.
it.each([
  ['ab ba ab ab ab', 20, 1, 20, 20],
  ['ab ab ab ab', 16, 1, 16, 16],
  ['ab', 4, 10, 16, 0],
  ['a a b abc c', -5, 50, 20, 0],
  ['ab ab a ', 7, 25, 20, 3],
])('marks the answers "%s"', (given, score, rank, topper, others) => {
  const answers = given
    .split(' ')
    .map((letters, uid) => [uid, questions[uid]?.answerWith({ attempt_list: [...letters] })]);
  expect(scoreFirstWeekTest(test, Object.fromEntries(answers)).report).toMatchObject({
    learner: { score },
    rank,
    topper: { score: topper },
    median: { score: others },
  });
});

// In the first row 50 / 4 = 12.5 rounds to 13 correct answers. That makes 52 positive marks, and
// the other 12 questions count as wrong.
it.each([
  [50, { gain: 4, loss: 1, count: 25 }, [52, 12, 0, 0.52]],
  [6, { gain: 4, loss: 0, count: 5 }, [8, 0, 12, 0.4]],
  [-2, { gain: 4, loss: 2, count: 5 }, [0, 10, 0, 0]],
  [0, { gain: 0, loss: 0, count: 5 }, [0, 0, 0, 0]],
])('divides %i marks on the scale %o', (score, scale, parts) => {
  const { positive, negative, unanswered, accuracy } = calculateScoreDetailsAndAccuracy(score, scale);
  expect([positive, negative, unanswered, accuracy]).toEqual(parts);
});
