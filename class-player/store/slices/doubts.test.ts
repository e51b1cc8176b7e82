/*
 * Checks the doubts reducer and the doubt helpers by their results, without a store. The reducer
 * cases fold actions over the initial state through `after` or `ids`, with doubts built from a
 * single score, so an expected list can be traced back to its pages.
 */
import { expect, it } from 'vitest';
import { type DoubtModel, readDoubt, rotateImage, setHasNudity } from '../models/doubt';
import {
  addNewQuestion,
  addQuestions,
  doubtsInitialState,
  doubtsReducer,
  markDoubtAsSolved,
  setIsFetchingDoubts,
  skipQuestion,
  upVoteQuestion,
} from './doubts';

/**
 * The score doubles as the id: 9 gives a doubt with `intId` 9, `id` 'M9' and `questionId` 'Q9'.
 * The nested JSON strings are the form that `readDoubt` has to unpack.
 */
const question = (score: number, fields = {}) => ({
  id: score,
  score,
  question: JSON.stringify({
    id: `M${score}`,
    sender: { uid: 'A' },
    text: JSON.stringify({ question_id: `Q${score}` }),
  }),
  ...fields,
});
const doubt = (score: number, fields = {}) => readDoubt(question(score, fields)) as DoubtModel;
/**
 * Scores run from 100 down to 81.
 */
const FULL_PAGE = Array.from({ length: 20 }, (_, index) => question(100 - index));

const after = (...actions: Parameters<typeof doubtsReducer>[1][]) =>
  actions.reduce(doubtsReducer, doubtsInitialState);
const ids = (...actions: Parameters<typeof after>) => after(...actions).questions.map(({ intId }) => intId);

it('appends later pages, and replaces the list with a first page', () => {
  const first = addQuestions([question(9), question(8), { question: '{' }]);
  // The second page repeats 9, so the old 9 goes and the page's copy lands behind 8. The entry
  // with broken JSON yields no doubt.
  expect(ids(first, addQuestions([question(9), question(7)]))).toEqual([8, 9, 7]);
  expect(ids(first, setIsFetchingDoubts(true, true), addQuestions([question(10)]))).toEqual([10]);
});

it('takes null as the last page', () => {
  const state = after(setIsFetchingDoubts(true), addQuestions(null));
  expect(state).toMatchObject({ isFetching: false, hasAllQuestions: true });
});

it('leaves a new doubt that ranks below the loaded pages to a later page', () => {
  const state = after(addQuestions(FULL_PAGE), addNewQuestion(doubt(5), 'A'));
  expect([state.questions.length, state.autoScrollToDoubt]).toEqual([20, 'M5']);
  // A page with one entry is the last one, so 5 goes to the front; announcing it again changes
  // nothing.
  expect(ids(addQuestions([question(9)]), addNewQuestion(doubt(5)), addNewQuestion(doubt(5)))).toEqual([
    5, 9,
  ]);
});

it('keeps the score and the learner’s own vote when somebody else votes', () => {
  // Differs from the loaded doubt in score, count and vote flag, to show that only the count is
  // taken over.
  const voted = doubt(9, { score: 50, vote_count: 4, is_voted: true });
  const [result] = after(addQuestions([question(9)]), upVoteQuestion(voted, false)).questions;
  expect(result).toMatchObject({ score: 9, voteCount: 4, isUpVoted: false });
});

it('never skips a solved doubt', () => {
  const page = addQuestions([question(9), question(8)]);
  expect(ids(page, markDoubtAsSolved('M9'), skipQuestion('Q9'), skipQuestion('Q8'))).toEqual([9]);
});

it('rotates a doubt’s image by 90°, and marks it as checked', () => {
  const angles = [doubt(1)];
  for (let turn = 0; turn < 4; turn++) angles.push(rotateImage(angles[turn] as DoubtModel));
  expect(angles.map(({ imageAngle }) => imageAngle)).toEqual([0, 90, 180, 270, 0]);
  expect(setHasNudity(doubt(1), false)).toMatchObject({ hasNudity: false, isNudityChecked: true });
});
