import { steadyNow } from '@kovani/platform/device/steadyNow';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { type QuizQuestion, readQuestions } from './QuizQuestion';
import { readTestReport } from './testReport';

/** A session's `upload_state`. */
export const UPLOAD_STATUS_PENDING = 1;
export const UPLOAD_STATUS_DONE = 2;
export const UPLOAD_STATUS_DECLINED = 3;
/** A session's evaluation state once its answers are marked. */
export const EVALUATION_STATE_DONE = 50;

/** A running attempt of a test that is answered on paper. */
export interface PaperAttempt {
  readonly quizUid: string;
  readonly uid: string;
  readonly language: number;
  /** On the clock of `steadyNow`. */
  readonly deadline: number;
  readonly questions: readonly QuizQuestion[];
  /** Language codes that the learner chose for single questions, by question uid. */
  readonly chosenLanguages?: Readonly<Record<string, number | undefined>>;
}

/** Throws without a session uid, because nothing could be marked or handed in. */
export function readPaperAttempt(
  response: unknown,
  { quizId }: { readonly quizId: string },
  servedAt = steadyNow(),
): PaperAttempt {
  const session = readRecord(response);
  if (!session.uid) throw new Error('The response is not an attempt');
  return {
    quizUid: quizId,
    uid: readText(session.uid),
    language: readNumber(session.language, -1),
    deadline: servedAt + 1000 * readNumber(session.time_remaining),
    questions: readQuestions(session.question_with_user_choices),
  };
}

export function readPaperSession(response: unknown, _params?: unknown, servedAt = steadyNow()) {
  const session = readRecord(response);
  const minutes = readOptionalNumber(session.upload_time_remaining);
  return {
    quizUid: readText(session.quiz_uid),
    language: readNumber(session.language, -1),
    isLive: readFlag(session.is_live),
    uploadState: readNumber(session.upload_state, UPLOAD_STATUS_PENDING),
    /** On the clock of `steadyNow`. */
    uploadDeadline: minutes === undefined ? undefined : servedAt + 60_000 * minutes,
  };
}

function readOverview(value: unknown) {
  const overview = readRecord(value);
  // The learner's own, or the median.
  const extras = optional(overview);
  const correct = readOptionalNumber(extras.session_correct_count ?? extras.median_correct_count);
  const incorrect = readOptionalNumber(extras.session_incorrect_count ?? extras.median_incorrect_count);
  return {
    attempted: correct === undefined || incorrect === undefined ? undefined : correct + incorrect,
    missed: readOptionalNumber(extras.session_unanswered_score_sum ?? extras.median_unanswered_score),
    seconds: readNumber(overview.session_time_taken),
  };
}

/** `scores` is undefined until the attempt has been evaluated. */
export function readPaperReport(response: unknown) {
  const { user_details, median_details, topper_details, strength_chart_data } = readRecord(response);
  const { evaluation_criteria, remarks } = readRecord(strength_chart_data);
  const criteria = readRecords(evaluation_criteria);
  const own = readOverview(user_details);
  return {
    scores: readTestReport(response),
    own,
    overview:
      user_details && median_details && topper_details
        ? [own, readOverview(median_details), readOverview(topper_details)]
        : [],
    criteria: criteria.map(({ content, score }) => ({
      content: readText(content),
      score: readNumber(score),
    })),
    upperBound: readNumber(criteria[0]?.upper_bound),
    remarks: readText(remarks),
  };
}

export type PaperSession = ReturnType<typeof readPaperSession>;
export type PaperReport = ReturnType<typeof readPaperReport>;
