/*
 * Gives questions their outward form in one or two languages. questionRecord is the form for
 * answering, and solvedQuestionRecord adds the solution and verdict on top of it, so a new field
 * that reveals the answer belongs in the latter. Both read the choices from a sheet keyed by
 * question uid, empty by default.
 */
import { languages } from '../world/languages';
import { type Sheet, verdictOf } from '../world/marking';
import type { Wording } from '../world/questionBank';
import { PENALTY, POINTS_PER_QUESTION, type Question, topicUidOf } from '../world/questions';

/**
 * Order matters: languagesOf keeps just the first entry when no question has a second wording.
 */
export const testLanguages = languages.slice(0, 2).map(({ code, name }) => ({ code, display_name: name }));

/** Some questions exist in English only. */
export const languagesOf = (questions: readonly Question[]) =>
  questions.some(({ text }) => text[1]) ? testLanguages : testLanguages.slice(0, 1);

/** HTML by language code. */
export const inLanguages = ([english, hindi]: Wording) => ({
  1: `<div>${english}</div>`,
  ...(hindi && { 2: `<div>${hindi}</div>` }),
});

/** A question while it is being answered: nothing in it gives the answer away. */
export function questionRecord(question: Question, sheet: Sheet = new Map()) {
  const { uid, type, rank, text, passage, answers, section, subject, topic } = question;
  // A question without an entry has no choices, which gives a user_choice of 0.
  const given = sheet.get(uid) ?? [];
  // An answer gets a second wording only if the question has one, and repeats its first wording
  // where its own is missing.
  return {
    uid,
    type,
    question_rank: rank,
    content: inLanguages(text),
    ...(passage && { comprehension: inLanguages(passage) }),
    answers: answers.map((answer) => ({
      uid: answer.uid,
      rank: answer.rank,
      content: inLanguages([answer.text[0], text[1] && (answer.text[1] ?? answer.text[0])]),
    })),
    positive_score: POINTS_PER_QUESTION,
    negative_score: PENALTY,
    ...(section && { section: { uid: section.uid, title: section.title } }),
    topology: { uid: topicUidOf(question), name: topic, parent: { uid: `SUB-${subject}`, name: subject } },
    user_attempt_list: given,
    user_choice: answers.find((answer) => answer.uid === given[0])?.rank ?? 0,
  };
}

/** A question with its correct answer, its solution and the verdict. */
export function solvedQuestionRecord(question: Question, sheet: Sheet = new Map()) {
  const { type, correct, answers, solution } = question;
  // A rank, or null when the first correct entry is no answer's uid.
  return {
    ...questionRecord(question, sheet),
    correct_answers_list: correct,
    correct_answer: answers.find((answer) => answer.uid === correct[0])?.rank ?? null,
    single_solution: type === 3 ? { 1: correct[0], 2: correct[0] } : null,
    solution_explanation: inLanguages(solution),
    is_correct_attempt: verdictOf(question, sheet) === 'correct',
  };
}
