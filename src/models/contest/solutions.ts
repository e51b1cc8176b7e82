/*
 * Maps the response with the solutions of an ended contest to questions, the learner's answers and
 * languages, and leaves most of the reading to the live quiz's readers, so that both use the same
 * shapes.
 */
import type { TestLanguage } from '@kovani/app/utils/pickLanguage';
import { readOptionalNumber, readRecord, readRecords } from '@kovani/platform/read';
import {
  type QuizSolution,
  readQuizLanguages,
  readSolution,
  readUserAnswers,
  type UserAnswers,
} from '../liveQuiz';

export interface ContestSolutions {
  readonly questions: readonly QuizSolution[];
  readonly userAnswers: UserAnswers;
  readonly availableLanguages: readonly TestLanguage[];
  /** The language in which the learner played. */
  readonly selectedLanguage?: number;
}

/**
 * The learner's language is passed on without a check against the available ones, and is undefined
 * if missing.
 */
export function readEndedSolutions(response: unknown): ContestSolutions {
  const record = readRecord(response);
  return {
    questions: readRecords(record.questions_data).map(readSolution),
    userAnswers: readUserAnswers(record.user_attempted_solutions_data),
    availableLanguages: readQuizLanguages(record.available_languages),
    selectedLanguage: readOptionalNumber(record.user_language),
  };
}
