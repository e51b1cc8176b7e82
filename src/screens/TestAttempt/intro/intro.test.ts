/*
 * Checks the rules that turn quiz data and remaining times into a start status and into the texts
 * of the intro rows. Each table pairs an input with the exact result, and the cases sit on the
 * limits where one answer gives way to another. Nothing is rendered: the quizzes are built from
 * small raw objects, and the times are passed in, so no clock is involved.
 */
import { Quiz } from '@kovani/app/models/quiz/Quiz';
import { expect, it } from 'vitest';
import { calculatorOf, languageRow, scheduleRow, sizeRow, startsInText } from './introRows';
import { type StartFacts, type StartStatus, startStatus } from './startStatus';

// The pairs 900/901 and 84,600/84,601 fix both limits as inclusive: 15 minutes and 23.5 hours
// still belong to the nearer status. The last two rows fix the priority, with a missing plan
// before a cancellation and a cancellation before the live window.
it.each<[Partial<StartFacts>, StartStatus]>([
  [{}, 'start'],
  [{ attemptedLiveQuiz: true }, 'startAgain'],
  [{ quizOverIn: 60 }, 'startLive'],
  [{ quizOverIn: 60, attemptedLiveQuiz: true }, 'resultAfterLive'],
  [{ remainingTime: 900 }, 'startsSoon'],
  [{ remainingTime: 901 }, 'joinAt'],
  [{ remainingTime: 84_600 }, 'joinAt'],
  [{ remainingTime: 84_601 }, 'joinOn'],
  [{ testCanceled: true, quizOverIn: 60, attemptedLiveQuiz: true }, 'cancelled'],
  [{ isSubscribed: false, testCanceled: true }, 'locked'],
])('%o is %s', (facts, status) => {
  // An open test with a plan, no earlier attempt and no live window; each row changes only what it
  // is about.
  const usual = {
    isSubscribed: true,
    attemptedLiveQuiz: false,
    testCanceled: false,
    remainingTime: 0,
    quizOverIn: 0,
  };
  expect(startStatus({ ...usual, ...facts })).toBe(status);
});

// A limit on answerable questions replaces a section's count, so 4 + 15 gives 19, while a limit of
// 0 is ignored and 10 + 15 gives 25. A section without a count leaves the whole size out, and -1
// is the result when no section names a calculator.
it.each([
  [[{ questions_count: 10, max_answerable_question: 0 }, { questions_count: 15 }], '25 questions', -1],
  [[{ questions_count: 10 }, {}], undefined, -1],
  [
    [
      { questions_count: 10, max_answerable_question: 4, calculator_type: 1 },
      { questions_count: 15, calculator_type: 2 },
    ],
    '19 questions',
    2,
  ],
  [[{ is_default: true, questions_count: 9, max_question_count: 1, calculator_type: 1 }], '1 question', 1],
])('counts the questions of %j', (sections, title, calculator) => {
  const quiz = new Quiz({ sections });
  expect([sizeRow(quiz)?.title, calculatorOf(quiz)]).toEqual([title, calculator]);
});

it('lists three languages and the number of others', () => {
  // Of the five entries, the one with code -1 isn't counted, which leaves three to list and one
  // more.
  const available_language = [-1, 1, 2, 3, 4].map((code) => ({ code, display_name: `L${code}` }));
  expect(languageRow(new Quiz({ available_language }))?.subtitle).toBe('L1, L2, L3 and 1 more');
});

// Three days ahead only the date appears; an hour ahead the countdown joins it, and 3600 s reads
// 01:00:00.
it.each([
  [3 * 86_400, 'Live on 30 Dec, 2026', ''],
  [3600, 'Live on 30 Dec, 2026', 'Scheduled to start in 01:00:00'],
])('shows the date of a test that starts in %i s once', (remainingTime, title, countdown) => {
  const quiz = new Quiz({ start_time: '2026-12-30T10:00:00+05:30', num_questions: 5 });
  const times = { remainingTime, quizOverIn: remainingTime + 1800 };
  expect([scheduleRow(quiz, times)?.title, startsInText(quiz, times)]).toEqual([title, countdown]);
});

it.each([
  [{}, 'Live now ', 'Live quiz ends in 30:00'],
  [{ num_questions: 0 }, 'Scheduled on 30 Dec, 2026', 'Questions will be added soon'],
])('says of a running test with %j that it is "%s"', (fields, title, countdown) => {
  // Without questions, a window that is already running is still announced as scheduled; otherwise
  // its 1800 s read 30:00.
  const quiz = new Quiz({ start_time: '2026-12-30T10:00:00+05:30', ...fields });
  const times = { remainingTime: 0, quizOverIn: 1800 };
  expect([scheduleRow(quiz, times)?.title, startsInText(quiz, times)]).toEqual([title, countdown]);
});
