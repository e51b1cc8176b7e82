import { readLanguages, readLocalText, textIn } from '@kovani/app/utils/pickLanguage';
import {
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { INTEGER_ANSWER, QuizQuestion, readAttemptList } from '../quiz/QuizQuestion';
import { PRACTICE_COLOR } from './level';

/** A practice question. Its `correct_answer` is an option's uid, a list of them, or a number. */
export class PracticeQuestion extends QuizQuestion {
  readonly hint;
  /** The range in which a typed answer counts, if it has one. */
  readonly lowerLimit;
  readonly upperLimit;

  constructor(record: UnknownRecord) {
    const extras = optional(record);
    const correct = extras.correct_answers_list ?? readAttemptList([extras.correct_answer].flat());
    super({ ...record, correct_answers_list: correct });
    this.hint = readLocalText(extras.hint);
    this.lowerLimit = readLocalText(extras.lower_limit);
    this.upperLimit = readLocalText(extras.upper_limit);
  }

  limitsIn(language?: number): { readonly lower: string; readonly upper: string } | undefined {
    const [lower, upper] = [textIn(this.lowerLimit, language), textIn(this.upperLimit, language)];
    return lower && Number(upper) > Number(lower) ? { lower, upper } : undefined;
  }
}

/** Null where the server has no further question. */
export function readPracticeQuestion(value: unknown): PracticeQuestion | null {
  const record = readRecord(value);
  return record.content ? new PracticeQuestion(record) : null;
}

/** The whole selection must match; a typed number is compared by value, and can have a range. */
export function isSelectionCorrect(question: PracticeQuestion, selection: readonly string[]): boolean {
  const limits = question.type === INTEGER_ANSWER ? question.limitsIn() : undefined;
  const typed = readOptionalNumber(selection[0]);
  if (limits && typed !== undefined) return typed >= Number(limits.lower) && typed <= Number(limits.upper);
  return question.isCorrect(selection.map((entry) => entry.trim()));
}

export function readSession(response: unknown) {
  const session = readRecord(response);
  const topology = readRecord(session.topology);
  return {
    uid: readText(session.uid),
    no_of_questions: readNumber(session.no_of_questions),
    no_of_questions_attempted: readOptionalNumber(session.no_of_questions_attempted),
    available_language: readLanguages(session.available_language),
    topology: { uid: readText(topology.uid), name: readText(topology.name) },
    topologyNames: readRecords(session.topologies).map(({ name }) => readText(name)),
    color:
      readText(optional(session).bg_color) || readText(topology.practice_session_color) || PRACTICE_COLOR,
    iconUrl:
      readOptionalText(optional(session).icon_url) ?? readOptionalText(topology.practice_session_icon_url),
  };
}

export function readSessionReport(value: unknown) {
  const report = readRecord(value);
  return {
    name: readText(report.name),
    correct: readOptionalNumber(report.total_correct_count),
    incorrect: readOptionalNumber(report.total_incorrect_count),
    /** Seconds. */
    timeTaken: readOptionalNumber(report.time_taken),
    xp: readNumber(report.xp),
  };
}

export type PracticeSession = ReturnType<typeof readSession>;
export type SessionReport = ReturnType<typeof readSessionReport>;
