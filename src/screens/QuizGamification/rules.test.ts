/*
 * Checks the rules of the live quiz with tables of inputs and expected results, some from this
 * folder and some from the shared models and utilities. Most cases are plain calls, while the last
 * test drives a stored counter through awaited calls whose order matters. Strings often stand for
 * lists here: they are spread so that each character is one uid or name.
 */
import { contentIn, readScreenPoll, readSolution, sectionToOpen } from '@kovani/app/models/liveQuiz';
import { clockOffset } from '@kovani/app/utils/serverTime';
import { expect, it, vi } from 'vitest';
import { sendLocalUpdateEvent, updateQuestionAttempCount } from './answerCounts';
import { neededChange, toggleConcepts, topicLine } from './hosting/hostingRules';
import { answerBars, answerLine } from './reveal/revealRules';
import { accuracyText, shareMessage } from './summary/summaryValues';

// The middle of the request is 1000. Server times of 1499 and 501 are 499 ms away from it and
// count as no offset, while 1500 and 500 are 500 ms away and count in full.
it.each([
  [1499, 0],
  [501, 0],
  [1500, 500],
  [500, -500],
])('reads the server time %i, requested from 900 to 1100, as an offset of %i', (serverTime, offset) => {
  expect(clockOffset(serverTime, 900, 1100)).toBe(offset);
});

// Without a minimum, 1501 ms left keeps the question open and 1500 ms opens the next section after
// that time. A minimum of 3000 raises the limit, so 2500 ms left is already too short. The summary
// stays although a next section is given.
it.each([
  ['QUESTION', 1501, undefined, 'QUESTION', 0],
  ['QUESTION', 1500, undefined, 'ANSWER', 1500],
  ['QUESTION', 2500, 3000, 'ANSWER', 2500],
  ['SUMMARY', 0, undefined, 'SUMMARY', 0],
])(
  'in %s with %i ms left and a minimum of %s, opens %s after %i ms',
  (section, timeRemaining, minTimeForSectionView, opened, after) => {
    // The clock stands still between reading the poll and asking for the section, so the delay is
    // exact to the millisecond.
    vi.useFakeTimers();
    const poll = readScreenPoll({
      currentSection: { section, timeRemaining },
      nextSection: { section: 'ANSWER' },
      minTimeForSectionView,
    });
    expect(sectionToOpen(poll)).toMatchObject({ section: { section: opened }, delay: after });
  },
);

it('takes a poll without a section for one of an ended quiz, but no other response', () => {
  // One known field is enough for a poll to be accepted, and its section is then undefined. An
  // object with only an unknown field throws.
  expect(readScreenPoll({ numberOfQuestions: 5 }).currentSection.section).toBeUndefined();
  expect(() => readScreenPoll({ captive: true })).toThrow();
});

// An empty choice is a learner who did not answer, and an undefined one is a host. In the expected
// bars "!" marks a selected option.
it.each([
  ['b', 'c', 'You chose option B', 'default wrong! correct default'],
  ['abd', 'abd', 'You chose option A,B and D', 'correct! correct! default correct!'],
  ['', 'c', 'Option C is the correct answer', 'default default missing! default'],
  ['', 'ac', 'Options A and C are correct', 'missing! default missing! default'],
  [undefined, 'c', '', 'default default default default'],
])('reveals the choice "%s" where "%s" is right', (chosen, correct, line, bars) => {
  const room = {
    submissionCounts: [...'abcd'].map((uid) => ({ uid, percentage: 25 })),
    correctAnswer: [...correct],
    isNumeric: false,
  };
  // The two strings are compared whole, so a table row must list the uids of both in the same
  // order to count as correct.
  const own =
    chosen === undefined
      ? undefined
      : { attempted: chosen !== '', answerUids: [...chosen], isCorrectChoice: chosen === correct };
  expect(answerLine(room, own)).toBe(line);
  expect(
    answerBars(room, own)
      .map(({ type, isSelected }) => type + (isSelected ? '!' : ''))
      .join(' '),
  ).toBe(bars);
});

it('prefers the plain text of a solution to one in another language', () => {
  // Code 1 has no entry in `solution_with_language` and gets the plain text, while code 2 has one
  // and gets that.
  const { solution } = readSolution({ solution: 'Two', solution_with_language: { 2: 'दो' } });
  expect([1, 2].map((code) => contentIn(solution, code))).toEqual(['Two', 'दो']);
});

it('formats the summary, with a hyphen for missing values', () => {
  // A missing `wrong` gives a hyphen, not 100 percent. Zero of zero gives 0.00 instead of a
  // division by zero, and 3 of 4 gives 75.00.
  const answers = [{}, { correct: 3 }, { correct: 0, wrong: 0 }, { correct: 3, wrong: 1 }];
  expect(answers.map(accuracyText)).toEqual(['-', '-', '0.00', '75.00']);
  const goal = { name: 'Bank Exams' };
  // A rank of -1 counts as missing, and a single credit takes the singular.
  expect(shareMessage({ rank: -1, learners: 9, credits: 1 }, goal, false)).toContain(
    'secured -/9 rank and earned 1 credit in the Bank Exams quiz',
  );
  expect(shareMessage({ learners: 1500 }, goal, true)).toContain(
    'Hey, 1.5k learners joined the Bank Exams quiz I just hosted',
  );
});

it('describes the topics of a new quiz, toggles its concepts, and finds the needed request', () => {
  // Two names are written out, but of four only the first is, with the other three counted.
  expect(['A', 'AB', 'ABCD'].map((names) => topicLine('T', [...names]))).toEqual([
    'T - A',
    'T - A and B',
    'T - A and 3 more',
  ]);
  // With only "a" of the two present, the first call adds "b". With both present, the second
  // removes both. "x" is not in the list and survives each call.
  const all = toggleConcepts(new Set(['a', 'x']), ['a', 'b']);
  expect([[...all], [...toggleConcepts(all, ['a', 'b'])]]).toEqual([['a', 'x', 'b'], ['x']]);
  const form = { title: 'Mine', no_of_questions: 10, question_duration: 30 };
  // In order: nothing pending, another number of questions, another title only, and an equal quiz.
  // Only the title can be changed without creating the quiz anew.
  const pendings = [undefined, { ...form, no_of_questions: 20 }, { ...form, title: 'Old' }, form];
  expect(pendings.map((pending) => neededChange(form, pending))).toEqual([
    'create',
    'create',
    'retitle',
    'none',
  ]);
});

it('reports once per learner and goal that five questions were answered', async () => {
  const reports = [];
  // Eleven answers pass both five and ten, which shows that the report does not come a second
  // time. The answers for other goals would bring it too early if goals shared one count.
  for (let answers = 0; answers < 11; answers++) {
    await updateQuestionAttempCount('ASHA', 'GOAL');
    await updateQuestionAttempCount('ASHA', `OTHER${answers}`);
    reports.push(await sendLocalUpdateEvent('ASHA', 'GOAL'));
  }
  expect(reports.flatMap((isDue, index) => (isDue ? index + 1 : []))).toEqual([5]);
});
