/*
 * Works out what the reveal of a question shows: a result type, a sentence that names options by
 * letter, and the look of the bars. These are plain functions of their arguments. Leaving out
 * `own` asks for the host's view, which has an empty line and neutral bars. A letter comes from an
 * option's position in `submissionCounts`, so the sentence and the bars agree only if both are
 * given the options in the same order.
 */
import type { QuizAnswerStats, UserAnswerStats } from '@kovani/app/models/liveQuiz';

export type ResultType = 'correct' | 'wrong' | 'missing';
export type AnswerType = ResultType | 'default';

type Own = Pick<UserAnswerStats, 'attempted' | 'answerUids' | 'isCorrectChoice'>;
type Room = Pick<QuizAnswerStats, 'submissionCounts' | 'correctAnswer' | 'isNumeric'>;

export const RESULT_TEXTS: Readonly<Record<ResultType, readonly string[]>> = {
  correct: ['Good job, you got it correct!', 'Awesome! You are good at this', 'Yayy! You have nailed it'],
  wrong: [
    'Oops, you got it wrong!',
    'Okay, let’s try for the next one!',
    'Sorry! You will have to try again',
    "C'mon you will get it right, keep going!",
  ],
  missing: ['Oops, you missed this one!'],
};

/** For a learner who did answer. */
export const LATE_TEXT = 'Sorry, your answer didn’t reach us in time';

export function resultTypeOf({ attempted, isCorrectChoice }: Own): ResultType {
  // Tested first, so `isCorrectChoice` counts only for a learner who answered.
  if (!attempted) return 'missing';
  return isCorrectChoice ? 'correct' : 'wrong';
}

const letterAt = (index: number) => String.fromCharCode(65 + index);

/** The line above the options. A host has none. */
export function answerLine({ submissionCounts, correctAnswer }: Room, own?: Own): string {
  if (!own) return '';
  const uids = own.attempted ? own.answerUids : correctAnswer;
  // Walks the options, not the uids, so the letters come out in display order whatever the order
  // of `answerUids`. A uid that matches no option adds nothing.
  const letters = submissionCounts.flatMap(({ uid }, index) => (uids.includes(uid) ? letterAt(index) : []));
  // Replaces only the last comma: "A,B,D" becomes "A,B and D", while a single "C" has no comma and
  // stays.
  const named = letters.join(',').replace(/,(\w)$/, ' and $1');
  if (letters.length === 0) return '';
  if (own.attempted) return `You chose option ${named}`;
  return letters.length > 1 ? `Options ${named} are correct` : `Option ${named} is the correct answer`;
}

function lookOf(isCorrect: boolean, isChosen: boolean, own?: Own): { type: AnswerType; isSelected: boolean } {
  // An option that is neither right nor chosen stays neutral, even for a learner.
  if (!own || !(isCorrect || isChosen)) return { type: 'default', isSelected: false };
  // Nothing was chosen here, yet the right options count as selected so that they stand out.
  if (!own.attempted) return { type: 'missing', isSelected: true };
  return { type: isCorrect ? 'correct' : 'wrong', isSelected: isChosen };
}

/** One bar per option. A host's bars are all neutral. */
export const answerBars = ({ submissionCounts, correctAnswer, isNumeric }: Room, own?: Own) =>
  submissionCounts.map(({ uid, percentage }, index) => ({
    name: isNumeric ? uid : letterAt(index),
    percentage,
    ...lookOf(correctAnswer.includes(uid), own?.answerUids.includes(uid) ?? false, own),
  }));
