/*
 * Models one attempt of a quiz as a value that is replaced rather than changed. `readSession`
 * builds it from the raw response, and the seconds left are stored beside `servedAt`, the clock
 * reading they belong to. Later answers come in through `withSubmissions` and `withQuestion`,
 * which rebuild the affected questions from their server records and store them in a copy made by
 * `with`. `partitionAnswers` works from the solution list alone, so questions changed through
 * those copies don't reach it.
 */
import { readLanguages, type TestLanguage } from '@kovani/app/utils/pickLanguage';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import {
  isRecord,
  readFlag,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { type QuizSection, readSection } from './Quiz';
import { type QuizQuestion, readQuestions } from './QuizQuestion';

export interface OngoingSection {
  readonly section: QuizSection;
  /** Seconds that were left at `servedAt`. */
  readonly timeRemaining: number | undefined;
  /** When the server responded, on the clock of `steadyNow`. */
  readonly servedAt: number;
}

/**
 * Gives undefined unless the server sent a section, even if a time came along. The section is read
 * as one of a timed test, by the default of `readSection`.
 */
export function readOngoingSection(value: unknown, servedAt: number): OngoingSection | undefined {
  const { section, time_remaining } = readRecord(value);
  return isRecord(section)
    ? { section: readSection(section), timeRemaining: readOptionalNumber(time_remaining), servedAt }
    : undefined;
}

/** One attempt of a quiz. */
export class QuizSession {
  readonly uid: string;
  readonly userUid: string;
  readonly quizUid: string;
  readonly startTime: string;
  readonly isLive: boolean;
  readonly language: number | undefined;
  readonly availableLanguages: readonly TestLanguage[];
  /** Missing until the attempt is marked. */
  readonly score: number | undefined;
  readonly percentage: number | undefined;
  /** Seconds that were left at `servedAt`. */
  readonly timeRemaining: number | undefined;
  readonly ongoingSection: OngoingSection | undefined;
  readonly questionWithUserChoices: readonly QuizQuestion[];
  readonly questionWithUserChoicesCorrectAns: readonly QuizQuestion[];

  constructor(
    readonly record: UnknownRecord = {},
    /** When the server responded, on the clock of `steadyNow`. */
    readonly servedAt = steadyNow(),
  ) {
    this.uid = readText(record.uid);
    this.userUid = readText(record.user_uid);
    this.quizUid = readText(record.quiz_uid);
    this.startTime = readText(record.start_time);
    this.isLive = readFlag(record.is_live);
    this.language = readOptionalNumber(record.language);
    this.availableLanguages = readLanguages(record.available_language);
    this.score = readOptionalNumber(optional(record).score);
    this.percentage = readOptionalNumber(optional(record).percentage);
    this.timeRemaining = readOptionalNumber(record.time_remaining);
    this.ongoingSection = readOngoingSection(record.ongoing_section_details, servedAt);
    this.questionWithUserChoices = readQuestions(optional(record).question_with_user_choices);
    this.questionWithUserChoicesCorrectAns = readQuestions(
      optional(record).question_with_user_choices_correct_ans,
    );
  }

  /** Whichever of the two lists the server sent. */
  get questions(): readonly QuizQuestion[] {
    // The copies below write their questions to this list, so it has to win for a change to show,
    // whichever list the attempt came with.
    const running = this.questionWithUserChoices;
    return running.length > 0 ? running : this.questionWithUserChoicesCorrectAns;
  }

  /**
   * Copies the parsed fields over a blank session, and `changes` last so that they win. Nothing is
   * parsed again, so `record` keeps the server's values. `questions` is excluded because it is a
   * getter without a setter, and assigning to it would throw.
   */
  with(changes: Partial<Omit<QuizSession, 'questions'>>): QuizSession {
    return Object.assign(new QuizSession(), this, changes);
  }

  /** Merges `submissions` into the questions, which keep their order and sections. */
  withSubmissions(submissions: QuizSession): QuizSession {
    // Holds raw records, not parsed questions, because `QuizQuestion.with` takes server fields.
    const submitted = new Map(submissions.questions.map(({ uid, record }) => [uid, record]));
    // The copy starts from `submissions`, so its score, time left and `servedAt` are the newer
    // ones. A question found only in `submissions` is dropped.
    return submissions.with({
      questionWithUserChoices: this.questions.map((question) => {
        const fields = submitted.get(question.uid);
        return fields ? question.with({ ...fields, section: question.record.section }) : question;
      }),
    });
  }

  /** A copy in which one question has these server fields changed. */
  withQuestion(uid: string, fields: UnknownRecord): QuizSession {
    return this.with({
      questionWithUserChoices: this.questions.map((each) => (each.uid === uid ? each.with(fields) : each)),
    });
  }
}

export const readSession = (response: unknown, _params?: unknown, servedAt?: number) =>
  new QuizSession(readRecord(response), servedAt);

/** Splits a finished session's questions into right, wrong and unattempted. */
export function partitionAnswers(solution: QuizSession) {
  const questions = solution.questionWithUserChoicesCorrectAns;
  const attempted = questions.filter(({ userAttemptList }) => userAttemptList.length > 0);
  // A question whose `isCorrectAnswer` is undefined falls in neither list, so right, wrong and
  // unattempted can add up to fewer than all questions.
  const correctAnswers = attempted.filter(({ isCorrectAnswer }) => isCorrectAnswer);
  // Compared with false because undefined means that nothing tells, not that the answer is wrong.
  // A question without a score adds 0 to the marks below.
  const wrongAnswers = attempted.filter(({ isCorrectAnswer }) => isCorrectAnswer === false);
  return {
    solution,
    correctAnswers,
    wrongAnswers,
    unAttemptedAnswers: questions.filter(({ userAttemptList }) => userAttemptList.length === 0),
    correctMarks: correctAnswers.reduce((sum, { positiveScore = 0 }) => sum + positiveScore, 0),
    incorrectMarks: wrongAnswers.reduce((sum, { negativeScore = 0 }) => sum + negativeScore, 0),
  };
}

export type SectionResults = ReturnType<typeof partitionAnswers>;
