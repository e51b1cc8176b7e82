/*
 * Marks answer sheets and ranks the attempts at a test. A sheet is judged question by question,
 * the verdicts are counted, and the counts become marks with a penalty for wrong answers.
 * Classmates' sheets are simulated from keys made of the test and the person and then marked in
 * this way, and the learner's own standing, if given, is sorted in among them.
 */
import { classmates, type Person } from './people';
import { PENALTY, POINTS_PER_QUESTION, type Question, questionsOf, sectionsOf } from './questions';
import { choices } from './random';
import type { ScheduleItem } from './schedule';

/** Answers by question uid: option uids, or the typed number. */
export type Sheet = ReadonlyMap<string, readonly string[]>;

export function verdictOf({ uid, type, correct }: Question, sheet: Sheet) {
  const given = sheet.get(uid) ?? [];
  if (given.length === 0) return 'skipped';
  // A typed number is compared by value, so 2.50 matches 2.5. Options must match as a set:
  // choosing one of two correct ones is incorrect, with no part marks.
  const isRight =
    type === 3
      ? Number(given[0]) === Number(correct[0])
      : given.length === correct.length && correct.every((option) => given.includes(option));
  return isRight ? 'correct' : 'incorrect';
}

/** How many of these questions count: a limited section counts up to its limit. */
function answerableCount(questions: readonly Question[]): number {
  const sections = new Set(questions.map(({ section }) => section));
  return [...sections].reduce((sum, section) => {
    const count = questions.filter((question) => question.section === section).length;
    // A section of ten questions with a limit of five adds 5; without a limit it adds 10.
    return sum + Math.min(count, section?.limit ?? count);
  }, 0);
}

export const totalMarksOf = (test: ScheduleItem) =>
  POINTS_PER_QUESTION * sectionsOf(test).reduce((sum, { limit, questions }) => sum + (limit ?? questions), 0);

export function mark(questions: readonly Question[], sheet: Sheet) {
  const verdicts = questions.map((question) => verdictOf(question, sheet));
  const correct = verdicts.filter((verdict) => verdict === 'correct').length;
  const incorrect = verdicts.filter((verdict) => verdict === 'incorrect').length;
  const answerable = answerableCount(questions);
  // Skipped follows from the limit, not from the verdicts: with ten questions, a limit of five,
  // three correct and one incorrect, it is 1, not 6. The floor of zero covers a sheet with more
  // answers than count.
  const skipped = Math.max(0, answerable - correct - incorrect);
  // With nothing answered the divisor becomes 1, so the accuracy is 0 instead of NaN.
  return {
    correct,
    incorrect,
    skipped,
    gained: correct * POINTS_PER_QUESTION,
    lost: incorrect * PENALTY,
    missed: skipped * POINTS_PER_QUESTION,
    score: correct * POINTS_PER_QUESTION - incorrect * PENALTY,
    total: answerable * POINTS_PER_QUESTION,
    accuracy: correct / (correct + incorrect || 1),
  };
}

export type Marks = ReturnType<typeof mark>;

/** The answers of somebody who gets this share of them right, the same for the same key. */
export function simulatedAnswers(questions: readonly Question[], key: string, skill: number) {
  const chosen = choices(key);
  const sheet = new Map<string, readonly string[]>();
  const answered = new Map<unknown, number>();
  for (const { uid, correct, answers, section } of questions) {
    const count = answered.get(section) ?? 0;
    if (chosen.likely(0.15) || count === section?.limit) continue;
    // Where there is no wrong option to pick, the correct number plus 2 serves: 7 becomes 9.
    const wrong =
      answers.find((answer) => !correct.includes(answer.uid))?.uid ?? String(Number(correct[0]) + 2);
    sheet.set(uid, chosen.likely(skill) ? correct : [wrong]);
    answered.set(section, count + 1);
  }
  return sheet;
}

export interface Standing {
  readonly person: Person;
  readonly marks: Marks;
  readonly seconds: number;
}

/** The other learners' attempts and, if given, the learner's own, best first. Fewer took the test live. */
export function standingsOf(test: ScheduleItem, isLive: boolean, own?: Standing): readonly Standing[] {
  const questions = questionsOf(test);
  const others = classmates.slice(0, isLive ? 31 : undefined).map((person) => {
    // The key fixes a person's skill, sheet and time across calls. A drawn 500 on a test of 3,600
    // seconds gives 1,800 seconds.
    const key = `${test.uid} ${person.uid}`;
    const chosen = choices(key);
    return {
      person,
      marks: mark(questions, simulatedAnswers(questions, `${key} sheet`, chosen.integer(25, 92) / 100)),
      seconds: Math.round((test.seconds * chosen.integer(450, 990)) / 1000),
    };
  });
  // At equal scores the shorter time ranks higher. The sort is stable, so on a full tie the
  // learner's own attempt comes after the others.
  return [...others, ...(own ? [own] : [])].sort(
    (one, other) => other.marks.score - one.marks.score || one.seconds - other.seconds,
  );
}
