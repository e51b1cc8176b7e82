import {
  type QuizSolution,
  readQuizLanguages,
  readSolution,
  readUserAnswers,
  type UserAnswer,
} from '@kovani/app/models/liveQuiz';
import { type LocalText, readLocalText, type TestLanguage } from '@kovani/app/utils/pickLanguage';
import { readFlag, readOptionalNumber, readRecord, readRecords, readText } from '@kovani/platform/read';

interface Link {
  readonly plain: string;
  readonly translations: LocalText;
}

export interface ContestSolution extends QuizSolution {
  readonly answer?: UserAnswer;
  readonly isSaved: boolean;
  readonly video: Link;
  readonly thumbnail: Link;
}

export interface ContestSolutions {
  readonly questions: readonly ContestSolution[];
  readonly availableLanguages: readonly TestLanguage[];
  /** The language in which the learner played. */
  readonly selectedLanguage?: number;
}

export function withAnswers(
  solutions: readonly QuizSolution[],
  answers: ReturnType<typeof readUserAnswers>,
): readonly ContestSolution[] {
  return solutions.map((question) => {
    const solution = readRecord(question.record.solution);
    const link = (name: string) => ({
      plain: readText(solution[name]),
      translations: readLocalText(solution[`${name}_with_language`]),
    });
    return {
      ...question,
      answer: answers[question.uid],
      isSaved: readFlag(question.record.is_saved),
      video: link('videoLink'),
      thumbnail: link('videoThumbnailLink'),
    };
  });
}

export function readEndedSolutions(response: unknown): ContestSolutions {
  const record = readRecord(response);
  return {
    questions: withAnswers(
      readRecords(record.questions_data).map(readSolution),
      readUserAnswers(record.user_attempted_solutions_data),
    ),
    availableLanguages: readQuizLanguages(record.available_languages),
    selectedLanguage: readOptionalNumber(record.user_language),
  };
}

export const linkIn = ({ plain, translations }: Link, language: number) => translations[language] ?? plain;

export function resultBanner(answer?: UserAnswer): string {
  if (!answer?.answer.length) return "YOU DIDN'T ATTEMPT";
  return answer.isCorrect ? 'YOU GOT IT RIGHT' : 'YOU GOT IT WRONG';
}
