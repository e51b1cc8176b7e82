import { readLanguages, type TestLanguage } from '@kovani/app/utils/pickLanguage';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import User from '../User';
import { UPLOAD_STATUS_PENDING } from './subjective';

export const NORMAL_CALC = 1;
export const SCIENTIFIC_CALC = 2;
export const NO_CALC = -1;

/** The `quizType` of a test that is answered on paper. */
export const SUBJECTIVE_TEST = 3;

export interface QuizSection {
  readonly uid: string;
  readonly title: string;
  readonly rank: number;
  readonly calculatorType: number;
  /** How many of its questions may be answered; 0 for no limit. */
  readonly maxAnswerable: number;
  readonly maxQuestionCount: number;
  readonly questionsCount: number | undefined;
  readonly allowedMinutes: number;
}

/** Only the sections of a timed test have limits of their own. */
export const readSection = (section: UnknownRecord, isTimed = true): QuizSection => ({
  uid: readText(section.uid),
  title: readText(section.title),
  rank: readNumber(optional(section).rank),
  calculatorType: readNumber(optional(section).calculator_type, NO_CALC),
  maxAnswerable: readNumber(section.max_answerable_question),
  maxQuestionCount: readNumber(optional(section).max_question_count),
  questionsCount: readOptionalNumber(section.questions_count),
  allowedMinutes: readNumber(isTimed ? section.allowed_time : optional(section).allowed_time),
});

export interface PreviousSession {
  readonly uid: string;
  readonly quiz_uid: string;
  readonly start_time: string;
  /** Missing until the attempt is marked. */
  readonly score: number | undefined;
  readonly total_marks: number;
  /** Its results are kept by the newer analytics service. */
  readonly is_es_analytics: boolean;
  /** Both only for a test that is answered on paper. */
  readonly expired?: boolean;
  readonly upload_state?: number;
}

const readPreviousSession = (session: UnknownRecord, quizUid: string): PreviousSession => ({
  uid: readText(session.uid),
  quiz_uid: readText(optional(session).quiz_uid, quizUid),
  start_time: readText(session.start_time),
  score: readOptionalNumber(optional(session).score),
  total_marks: readNumber(optional(session).total_marks),
  is_es_analytics: readFlag(optional(session).is_es_analytics),
  expired: readFlag(optional(session).expired),
  upload_state: readOptionalNumber(optional(session).upload_state),
});

function readCollection(value: unknown) {
  const collection = readRecord(value);
  const programme = readRecord(collection.programme);
  const extras = optional(programme);
  const goal = readRecord(programme.goal);
  return {
    uid: readOptionalText(collection.uid),
    name: readOptionalText(collection.name),
    for_zelra: readFlag(collection.for_zelra),
    programme: {
      uid: readText(programme.uid),
      name: readText(programme.name),
      cover_photo: readOptionalText(extras.cover_photo),
      item_count: readNumber(programme.item_count),
      starts_at: readText(programme.starts_at),
      ends_at: readText(programme.ends_at),
      programme_type: readOptionalNumber(programme.programme_type),
      /** A free programme. */
      is_special: readFlag(programme.is_special),
      is_sorvex: readFlag(extras.is_sorvex),
      is_enrolled: readFlag(extras.is_enrolled),
      goal: { uid: readText(goal.uid), name: readText(goal.name) },
    },
  };
}

const readEducator = (educator: UnknownRecord) => ({
  name: `${readText(educator.first_name)} ${readText(educator.last_name)}`.trim(),
  avatar: readOptionalText(educator.avatar),
  isVerified: readFlag(educator.is_verified_educator),
});

/** The fields that an invite-only test sends in a separate response. */
const ATTEMPT_FIELDS = [
  'allowed',
  'is_enrolled',
  'previous_sessions',
  'latest_session',
  'quiz_over_in',
  'time_remaining',
  'user_active_session',
];

/** A quiz or test; the servers use one record for both. */
export class Quiz {
  readonly id: string;
  readonly uid: string;
  readonly title: string;
  readonly user: User | undefined;
  readonly activeSessionsQuiz: number;
  readonly isActive: boolean;
  readonly isEnrolled: boolean;
  /** 0 until there are any. */
  readonly numberOfQuestions: number | undefined;
  readonly startTime: string;
  readonly createdAt: string;
  /** Empty for a quiz that has only its default section. */
  readonly sections: readonly QuizSection[];
  readonly defaultSection: QuizSection | undefined;
  readonly calculatorType: number | undefined;
  readonly maxAttemptLimit: number | undefined;
  /** Seconds until the quiz opens. */
  readonly timeRemaining: number;
  /** Seconds until the live window closes. */
  readonly quizOverIn: number;
  /** The uid of the learner's running attempt, or empty. */
  readonly activeSession: string;
  readonly durationSeconds: number;
  readonly allowedToTake: boolean;
  /** Newest first. */
  readonly previousSessions: readonly PreviousSession[];
  readonly previousSessionsCount: number;
  readonly latestSession: PreviousSession | undefined;
  readonly slug: string;
  readonly relativeLink: string;
  readonly permaLink: string;
  readonly collection: ReturnType<typeof readCollection>;
  readonly totalScore: number;
  readonly instructions: string;
  readonly state: number | undefined;
  readonly isCancelled: boolean;
  /** The attempt runs section by section, each with its own time. */
  readonly isTimed: boolean;
  readonly isLive: boolean;
  readonly available_language: readonly TestLanguage[];
  readonly goalUid: string;
  readonly goalName: string;
  readonly quizType: number | undefined;
  readonly educators: readonly ReturnType<typeof readEducator>[];
  readonly syllabus: readonly { readonly name: string; readonly concepts: readonly string[] }[];
  readonly questionPaper: string;
  /** Answer sheets can no longer be uploaded. */
  readonly expired: boolean;
  readonly isWhiteListed: boolean;
  readonly minRankApiDelay: number;
  readonly isEnabledForTesk: boolean;

  constructor(
    readonly record: UnknownRecord = {},
    /** False for an invite-only test until `setAttemptsData`. */
    readonly hasAttemptsData = !readFlag(record.is_whitelisted),
    /** When the server gave `timeRemaining` and `quizOverIn`, on the clock of `steadyNow`. */
    readonly servedAt = steadyNow(),
  ) {
    this.uid = readText(record.uid);
    this.id = this.uid;
    this.title = readText(record.title);
    this.user = isRecord(record.author) ? new User(record.author) : undefined;
    this.activeSessionsQuiz = readNumber(optional(record).active_sessions_count);
    this.isActive = readFlag(record.is_active);
    this.isEnrolled = readFlag(record.is_enrolled);
    this.numberOfQuestions = readOptionalNumber(record.num_questions);
    this.startTime = readText(record.start_time);
    this.createdAt = readText(record.created_at);
    const sections = readRecords(record.sections);
    const isDefault = sections.length === 1 && readFlag(sections[0]?.is_default);
    this.isTimed = readFlag(record.is_timed);
    const allSections = sections.map((section) => readSection(section, this.isTimed));
    this.sections = isDefault ? [] : allSections;
    this.defaultSection = isDefault ? allSections[0] : undefined;
    this.calculatorType = this.defaultSection?.calculatorType;
    this.maxAttemptLimit = this.defaultSection?.maxAnswerable;
    this.timeRemaining = readNumber(record.time_remaining);
    this.quizOverIn = readNumber(record.quiz_over_in);
    this.activeSession = readText(optional(record).user_active_session);
    this.durationSeconds = readNumber(record.duration);
    this.allowedToTake = readFlag(record.allowed);
    this.previousSessions = readRecords(optional(record).previous_sessions).map((session) =>
      readPreviousSession(session, this.uid),
    );
    this.previousSessionsCount = this.previousSessions.length;
    const latest = readRecord(optional(record).latest_session);
    this.latestSession = latest.uid
      ? readPreviousSession(latest, this.uid)
      : this.previousSessions.find(({ uid }) => uid !== this.activeSession);
    this.slug = readText(record.slug);
    this.relativeLink = readText(record.relative_link);
    this.permaLink = readText(record.permalink);
    this.collection = readCollection(record.collection);
    this.totalScore = readNumber(record.total_score);
    this.instructions = readText(record.instructions);
    this.state = readOptionalNumber(optional(record).state);
    this.isCancelled = readFlag(optional(record).is_cancelled);
    this.isLive = readFlag(record.is_live);
    this.available_language = readLanguages(record.available_language);
    this.goalUid = readText(record.goal_uid);
    this.goalName = readText(record.goal_name);
    this.quizType = readOptionalNumber(record.quiz_type);
    this.educators = readRecords(record.educators).map(readEducator);
    this.syllabus = readRecords(record.syllabus).map(({ name, concepts }) => ({
      name: readText(name),
      concepts: readTexts(concepts),
    }));
    this.questionPaper = readText(record.question_paper);
    this.expired = record.allow_answer_upload === false;
    this.isWhiteListed = readFlag(record.is_whitelisted);
    this.minRankApiDelay = readNumber(optional(record).min_rank_api_delay, 2);
    this.isEnabledForTesk = readFlag(record.is_allowed_for_tesk ?? true);
  }

  /** The live window hasn't closed yet. */
  get isWindowOpen(): boolean {
    return this.timeRemaining > 0 || this.quizOverIn > 0;
  }

  /** The attempt on paper whose answers the server still awaits. */
  get sessionToUpload(): string | undefined {
    if (this.quizType !== SUBJECTIVE_TEST || this.expired) return undefined;
    return this.previousSessions.find(({ upload_state }) => upload_state === UPLOAD_STATUS_PENDING)?.uid;
  }

  /** A copy with the learner's attempts of an invite-only test. */
  setAttemptsData(attempts: UnknownRecord, servedAt?: number): Quiz {
    const fields = Object.fromEntries(ATTEMPT_FIELDS.map((name) => [name, attempts[name]]));
    return new Quiz({ ...this.record, ...fields }, true, servedAt);
  }

  /** A copy in which this attempt is running. */
  withActiveSession(activeSession: string): Quiz {
    return Object.assign(new Quiz(), this, { activeSession });
  }

  getGenericAnalyticsData() {
    return {
      'Quiz Name': this.title,
      'Quiz Uid': this.uid,
      'Lesson Collection': this.collection.name,
      'Educator Name': this.user?.fullName,
    };
  }
}

/** Throws for a response that isn't a quiz, so that the request fails instead of storing an empty one. */
export function readQuiz(response: unknown, _params?: unknown, servedAt?: number): Quiz {
  const quiz = new Quiz(readRecord(response), undefined, servedAt);
  if (!quiz.uid) throw new Error('The response is not a quiz');
  return quiz;
}

/** The details of one quiz, which need not repeat its uid. */
export function readQuizDetails(response: unknown, uid: string, servedAt?: number): Quiz {
  const record = readRecord(response);
  return readQuiz(record.title ? { uid, ...record } : record, undefined, servedAt);
}
