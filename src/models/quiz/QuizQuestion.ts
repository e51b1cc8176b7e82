import { getIsCorrect } from '@kovani/app/utils/generalUtils';
import { type LocalText, readLocalText } from '@kovani/app/utils/pickLanguage';
import {
  isRecord,
  readFlag,
  readList,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

export const SINGLE_CHOICE = 1;
export const MULTIPLE_CHOICE = 2;
export const INTEGER_ANSWER = 3;
const KNOWN_TYPES = [SINGLE_CHOICE, MULTIPLE_CHOICE, INTEGER_ANSWER];

/** A learner's answer to one question, as the server takes it. */
export interface AnswerRecord {
  readonly question_uid: string;
  readonly section_uid: string | null;
  /** The chosen options' uids in the order chosen, or the typed value. Empty once cleared. */
  readonly attempt_list: readonly string[];
  /** The rank of the option tapped last; 0 once cleared. */
  readonly answer_rank?: number;
}

/** By question uid. */
export type Answers = Readonly<Record<string, AnswerRecord | undefined>>;

export const isAnswered = (answer: AnswerRecord | undefined) => Boolean(answer?.attempt_list.length);

export const readAttemptList = (value: unknown) =>
  readList(value)
    .map((entry) => readText(entry))
    .filter(Boolean);

/** Reads an answer that the phone has stored. */
export const readAnswerRecord = (record: UnknownRecord): AnswerRecord => ({
  question_uid: readText(record.question_uid),
  section_uid: readOptionalText(record.section_uid) ?? null,
  attempt_list: readAttemptList(record.attempt_list),
  answer_rank: readOptionalNumber(record.answer_rank),
});

/** One option of a question. */
export class QuizAnswer {
  readonly uid: string;
  readonly rank: number;
  readonly content: LocalText;

  constructor(record: UnknownRecord = {}) {
    this.uid = readText(record.uid);
    this.rank = readNumber(record.rank);
    this.content = readLocalText(record.content);
  }
}

interface Topology {
  readonly uid: string;
  readonly name: string;
  readonly parent?: Topology;
}

const readTopology = (node: unknown): Topology | undefined =>
  isRecord(node)
    ? { uid: readText(node.uid), name: readText(node.name), parent: readTopology(optional(node).parent) }
    : undefined;

/** A question of an attempt. The correct answer and the solution are empty while the attempt runs. */
export class QuizQuestion {
  readonly uid: string;
  readonly type: number;
  readonly questionRank: number;
  readonly section: { readonly uid: string; readonly title: string } | undefined;
  readonly content: LocalText;
  readonly comprehension: LocalText;
  readonly answers: readonly QuizAnswer[];
  readonly positiveScore: number | undefined;
  readonly negativeScore: number | undefined;
  readonly topology: Topology | undefined;
  /** Seconds. */
  readonly timeTaken: number;
  readonly userAttemptList: readonly string[];
  /** The chosen option's rank, or 0. */
  readonly userChoice: number;
  readonly isMarked: boolean;
  readonly correctAnswersList: readonly string[];
  readonly correctAnswer: number | undefined;
  /** Whether the learner's answer is right; undefined if nothing tells. */
  readonly isCorrectAnswer: boolean | undefined;
  readonly solution: LocalText;
  /** The correct value of an integer question. */
  readonly singleSolution: LocalText;
  /** The marks earned, which may be part of `positiveScore` for multiple choice. */
  readonly questionScore: number | undefined;
  /** The picture of the video solution. */
  readonly thumbnail: LocalText;
  readonly videoUrl: LocalText;
  readonly isSaved: boolean;
  readonly dataKey: string;

  /** `place` counts from 1 in the test, for a server that sends no rank. */
  constructor(
    readonly record: UnknownRecord = {},
    private readonly place = 0,
  ) {
    const extras = optional(record);
    const { section } = extras;
    this.uid = readText(record.uid);
    this.questionRank = readNumber(record.question_rank, place);
    this.section = isRecord(section)
      ? { uid: readText(section.uid), title: readText(section.title) }
      : undefined;
    this.content = readLocalText(record.content);
    this.comprehension = readLocalText(extras.comprehension);
    // A question that is answered on paper has neither.
    const isOnPaper = extras.answers === undefined && extras.type === undefined;
    const options = isOnPaper ? undefined : record.answers;
    this.answers = readRecords(options).map((answer) => new QuizAnswer(answer));
    const type = readNumber(isOnPaper ? undefined : record.type);
    // The options of an unknown type can still be read and chosen.
    this.type = this.answers.length > 0 && !KNOWN_TYPES.includes(type) ? SINGLE_CHOICE : type;
    this.positiveScore = readOptionalNumber(record.positive_score);
    this.negativeScore = readOptionalNumber(record.negative_score);
    this.topology = readTopology(extras.topology);
    this.timeTaken = readNumber(extras.time_taken);
    this.userAttemptList = readAttemptList(extras.user_attempt_list);
    this.userChoice = readNumber(extras.user_choice);
    this.isMarked = readFlag(extras.is_marked);
    this.correctAnswersList = readAttemptList(extras.correct_answers_list);
    this.correctAnswer = readOptionalNumber(extras.correct_answer);
    this.isCorrectAnswer = this.judge(extras.is_correct_attempt);
    this.solution = readLocalText(extras.solution_explanation);
    this.singleSolution = readLocalText(extras.single_solution);
    this.questionScore = readOptionalNumber(extras.question_score);
    this.thumbnail = readLocalText(extras.thumbnail);
    this.videoUrl = readLocalText(extras.video_url);
    this.isSaved = readFlag(extras.is_saved);
    this.dataKey = readText(extras.dataKey);
  }

  get title(): string {
    return this.questionRank > 0 ? `Question ${this.questionRank}` : 'Question';
  }

  /** The learner's answer as the server holds it. A quiz may send only the chosen option's rank. */
  get savedAnswer(): AnswerRecord | undefined {
    const chosen = this.answers.filter(({ rank }) => rank === this.userChoice && rank > 0);
    const hasList = Array.isArray(this.record.user_attempt_list);
    const attempt_list = hasList ? this.userAttemptList : chosen.map(({ uid }) => uid);
    return attempt_list.length > 0 ? this.answerWith({ attempt_list }) : undefined;
  }

  /** A copy with these server fields changed. */
  with(fields: UnknownRecord): QuizQuestion {
    return new QuizQuestion({ ...this.record, ...fields }, this.place);
  }

  answerWith(fields: Pick<AnswerRecord, 'attempt_list' | 'answer_rank'>): AnswerRecord {
    return { question_uid: this.uid, section_uid: this.section?.uid ?? null, ...fields };
  }

  private judge(verdict: unknown): boolean | undefined {
    if (verdict != null) return readFlag(verdict);
    const [chosen, correct] = [this.userAttemptList, this.correctAnswersList];
    if (chosen.length === 0 || correct.length === 0) return undefined;
    // Some of several correct options can earn marks, too.
    return this.isCorrect(chosen) || (chosen.every((uid) => correct.includes(uid)) ? undefined : false);
  }

  /** Whether an option is correct; undefined if nothing tells. */
  isCorrectOption(uid: string): boolean | undefined {
    if (this.correctAnswersList.length > 0) return this.correctAnswersList.includes(uid);
    if (!this.userAttemptList.includes(uid)) return undefined;
    return this.type === MULTIPLE_CHOICE ? this.isCorrectAnswer || undefined : this.isCorrectAnswer;
  }

  /** Typed values are compared as numbers, so "5.0" equals 5. */
  isCorrect(attempt: readonly string[]): boolean {
    const values = (list: readonly string[]) =>
      this.type === INTEGER_ANSWER ? list.map((text) => readOptionalNumber(text) ?? text) : list;
    return attempt.length > 0 && getIsCorrect(values(this.correctAnswersList), values(attempt));
  }
}

export const readQuestions = (value: unknown): readonly QuizQuestion[] =>
  readRecords(value).map((question, index) => new QuizQuestion(question, index + 1));
